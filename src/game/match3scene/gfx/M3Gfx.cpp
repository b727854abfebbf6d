#include "game/match3scene/gfx/M3Gfx.h"

namespace game::match3scene {

BoardGfx::BoardGfx() {
    for (size_t i = 0; i < _boardCornerPartsPools.size(); ++i)
        _boardCornerPartsPools[i] =
            std::make_unique<M3GfxImagePool>(GetPrefab("Board_BgBorderElem" + std::to_string(i + 1)));
}

}  // namespace game::match3scene

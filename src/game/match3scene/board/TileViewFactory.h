#pragma once
#include <memory>

#include "base/Ordered.h"
#include "game/match3scene/board/TileView.h"

namespace game::match3scene {

// Gives the view that shows tiles of a mech, from a pool for each of their classes.
class TileViewFactory {
public:
    TileViewFactory();
    ~TileViewFactory();
    TileView& GetTileViewInstanceForMechId(int mechId, engine::Object& parent);

private:
    OrderedMap<int, std::unique_ptr<M3GoPool<TileView>>> _pools;
};

}  // namespace game::match3scene

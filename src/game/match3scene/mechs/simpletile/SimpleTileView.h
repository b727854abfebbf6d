#pragma once
#include "game/match3scene/board/ElementTileView.h"

namespace game::match3scene {

class SimpleTileView final : public ElementTileView {
public:
    using ElementTileView::ElementTileView;
    void ShowBlow() override;
    void ShowAppear() override { _mainAnim->PlayOnce("appear"); }

private:
    M3GfxAnimation& TakeElement() override;
    void UpdateColorSprites() override;
};

// The burst of a coloured tile, in the middle of the cell that it is nearest to.
void PlayColorBurst(const match3::Tile& tile);

}  // namespace game::match3scene

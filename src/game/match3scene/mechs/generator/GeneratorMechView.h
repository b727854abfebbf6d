#pragma once
#include "game/match3scene/board/TileView.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/generator/GeneratorMech.h"

namespace game::match3scene {

class GeneratorMechGfx : M3GfxBlock {
public:
    M3GfxImage& GetElement(engine::Object& parent) { return _elementPool.GetInstance(parent); }

private:
    M3GfxImagePool _elementPool{GetPrefab("Generator_Element")};
};

// Marks the cells into which new tiles fall, and has new tiles appear.
class GeneratorMechView final : public MechView<match3::GeneratorMech>, public match3::IGeneratorMechListener {
public:
    void PerformLoad() override;
    void PerformClear() override;

private:
    void OnGeneratorAddedTileOnBoard(match3::Tile* addedTile) override;
    void Update();

    struct Coming : SeenTile {
        float firstRow;
    };
    std::vector<Coming> _coming;  // tiles that fall in and aren't seen before they are past the board's rim
    Subscription _update;
    std::vector<M3GfxImage*> _elementViews;
};

}  // namespace game::match3scene

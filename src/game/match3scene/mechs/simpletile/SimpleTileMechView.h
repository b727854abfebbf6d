#pragma once
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/mechs/goal/IGoalFlyingTileMechView.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/simpletile/SimpleTileMech.h"

namespace game::match3scene {

class SimpleTileMechGfx : M3GfxBlock {
public:
    SimpleTileMechGfx();
    M3GfxAnimation& GetElement(int colorId, engine::Object& parent);
    void UpdateElementColor(M3GfxAnimation& element, int colorId);
    // The element's picture in a goal's counter, on a canvas.
    M3GfxImage& GetGoalElement(int colorId, engine::Object& parent);
    M3GfxAnimation& GetBlow(int colorId, engine::Object& parent);

private:
    M3ColorSprites _elementSprites = GetColorSprites("simpleTile-");
    ByAnimatorM3GfxAnimationPool _elementPool{GetPrefab("SimpleTile_Element")};
    M3GfxImagePool _goalElementPool{GetPrefab("SimpleTile_GoalElement")};
    M3ColorItemSet<std::unique_ptr<M3GfxAnimationPool>> _blowPoolByColorId;
};

bool IsGoalOfPlainTiles(const match3::Goal& goal);

// What coloured tiles of all mechs have in common: they fly to a goal of their colour as a plain tile's icon.
class ColorTileFlights : public IGoalFlyingTileMechView {
public:
    bool AllowsFlight(const match3::Tile*, const match3::Goal& goal) override { return IsGoalOfPlainTiles(goal); }
    M3GfxObject& GetGoalFlyingGfxObjectForOwnTile(const match3::Tile* tile, engine::Object& parent) override;

protected:
    ~ColorTileFlights() = default;
};

class SimpleTileMechView final : public MechView<match3::SimpleTileMech>, public ColorTileFlights {
public:
    void PerformLoad() override {}
    void PerformClear() override {}
    const match3::BaseMech* FlyingMech() const override { return Mech(); }
    bool AllowsFlight(const match3::Tile*, const match3::Goal&) override { return true; }
};

}  // namespace game::match3scene

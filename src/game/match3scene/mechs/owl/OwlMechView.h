/*
 * Splits the display of owls into three roles. The gfx class owns the sprites and pools and hands
 * out painted elements; the tile view shows an owl on the board through its base class; the mech
 * view supplies the picture that flies to a goal. The colour id of the tile picks the sprites in
 * both cases.
 */
#pragma once
#include "engine/scene/Component.h"
#include "game/match3scene/board/ElementTileView.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/mechs/goal/IGoalFlyingTileMechView.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/owl/OwlMech.h"

namespace game::match3scene {

// The coloured parts of an owl, on the board or on a canvas.
struct OwlParts final : engine::Component {
    void Fields(engine::FieldList& list) override;
    // Set for both prefabs, so the same painting code can reach the parts of either one.
    engine::Ref<engine::Object> body, lWing, rWing, lFoot, rFoot;
};

class OwlMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetElement(int colorId, engine::Object& parent);
    // The element's picture in a goal's counter, on a canvas.
    M3GfxAnimation& GetGoalElement(int colorId, engine::Object& parent);
    // For elements from GetElement, whose parts have sprite renderers.
    void UpdateElementColor(M3GfxAnimation& element, int colorId);
    // For elements from GetGoalElement, whose parts are canvas pictures; the two kinds can't be
    // swapped.
    void UpdateElementImageColor(M3GfxAnimation& element, int colorId);

private:
    // Defined in the .cpp file, so it can be used just there, where both of its instances are
    // made.
    template <class Shown>
    void Paint(M3GfxAnimation& element, int colorId) const;

    // These sets are indexed by colour id, so an id must have a sprite in all four.
    M3ColorSprites _bodyElementSprites = GetColorSprites("Owl-Body-");
    M3ColorSprites _footElementSprites = GetColorSprites("Owl-Foot-");
    M3ColorSprites _lWingElementSprites = GetColorSprites("Owl-LWing-");
    M3ColorSprites _rWingElementSprites = GetColorSprites("Owl-RWing-");
    ByAnimatorM3GfxAnimationPool _elementPool{GetPrefab("Owl_Element")};
    ByAnimatorM3GfxAnimationPool _goalElementPool{GetPrefab("Owl_GoalElement")};
};

class OwlMechView final : public MechView<match3::OwlMech>, public IGoalFlyingTileMechView {
public:
    // Loading and clearing have nothing to do here, because this view keeps no pictures of its
    // own.
    void PerformLoad() override {}
    void PerformClear() override {}
    const match3::BaseMech* FlyingMech() const override { return Mech(); }
    // No owl is held back, whatever its tile or the goal.
    bool AllowsFlight(const match3::Tile*, const match3::Goal&) override { return true; }
    M3GfxObject& GetGoalFlyingGfxObjectForOwnTile(const match3::Tile* tile, engine::Object& parent) override;
};

class OwlTileView final : public ElementTileView {
public:
    using ElementTileView::ElementTileView;
    void ShowBlow() override;
    // Needs the element from TakeElement to be in place already.
    void ShowAppear() override { _mainAnim->PlayOnce("appear"); }

private:
    M3GfxAnimation& TakeElement() override;
    void Rest() override { _mainAnim->PlayLoop("idle", 1, true); }
    void UpdateColorSprites() override;
};

}  // namespace game::match3scene

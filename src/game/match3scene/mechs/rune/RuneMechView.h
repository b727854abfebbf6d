/*
 * Covers runes in their three forms: the element on the board, the receiver in a collecting cell
 * and the picture that flies to a goal. The tile view shows the first through its base class, and
 * the mech view looks after the other two. Runes have no colour, so nothing here asks for a colour
 * id.
 */
#pragma once
#include "game/match3scene/board/ElementTileView.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/mechs/goal/IGoalFlyingTileMechView.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/rune/RuneMech.h"

namespace game::match3scene {

class RuneMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetElement(engine::Object& parent) { return _elementPool.GetInstance(parent); }
    M3GfxImage& GetReceiver(engine::Object& parent) { return _receiverPool.GetInstance(parent); }
    // The element's picture in a goal's counter, on a canvas.
    M3GfxImage& GetGoalElement(engine::Object& parent) { return _goalElementPool.GetInstance(parent); }

private:
    ByAnimatorM3GfxAnimationPool _elementPool{GetPrefab("Rune_Element")};
    M3GfxImagePool _receiverPool{GetPrefab("Rune_Receiver")};
    M3GfxImagePool _goalElementPool{GetPrefab("Rune_GoalElement")};
};

// Marks the cells in which runes are collected.
class RuneMechView final : public MechView<match3::RuneMech>, public IGoalFlyingTileMechView {
public:
    void PerformLoad() override;
    void PerformClear() override;
    const match3::BaseMech* FlyingMech() const override { return Mech(); }
    // The view sets no condition of its own on a flight.
    bool AllowsFlight(const match3::Tile*, const match3::Goal&) override { return true; }
    M3GfxObject& GetGoalFlyingGfxObjectForOwnTile(const match3::Tile* tile, engine::Object& parent) override;

private:
    // Borrowed from the receiver pool between PerformLoad and PerformClear.
    std::vector<M3GfxImage*> _receiverViews;
};

class RuneTileView final : public ElementTileView {
public:
    using ElementTileView::ElementTileView;
    void ShowBlow() override {}  // nothing: a rune leaves the board only by flying to its goal
    void ShowAppear() override { _mainAnim->PlayOnce("appear"); }
    // Overridden to do nothing, so a rune stays still when a hint is shown.
    void PerformHintAnimation() override {}

private:
    M3GfxAnimation& TakeElement() override;
    // Empty because the element has no variants to change between.
    void PlayColorChangeAnimation() override {}
};

}  // namespace game::match3scene

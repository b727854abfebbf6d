/*
 * Lends out bubbles and their bursts from two pools, and declares the view that ties bubbles to
 * tiles. The view is the mechanic's listener from loading to clearing. It is responsible for a
 * bubble until it releases it or starts the clip that does so.
 */
#pragma once
#include "base/Event.h"
#include "base/Ordered.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/bubble/BubbleMech.h"

namespace game::match3scene {

class BubbleMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetElement(engine::Object& parent) { return _bubbleViewPool.GetInstance(parent); }
    M3GfxAnimation& GetExplotion(engine::Object& parent) { return _bubbleExplosinPool.GetInstance(parent); }

private:
    ByAnimatorM3GfxAnimationPool _bubbleViewPool{GetPrefab("Bubble_Element")};
    ByActivationM3GfxAnimationPool _bubbleExplosinPool{GetPrefab("Bubble_Explosion"), 1};
};

// A bubble hangs on the view of its tile, and leaves it before that goes back to its pool.
class BubbleMechView final : public MechView<match3::BubbleMech>, public match3::IBubbleMechListener {
public:
    void PerformLoad() override;
    void PerformClear() override;
    void OnRevertTurnIsAboutToApply() override;
    void OnRevertTurnApplied() override;

private:
    void OnBubbleLevelChanged(match3::Tile* parentTile, int bubbleLevel) override;
    void OnBubbleDestroyed(match3::Tile* parentTile) override;
    M3GfxAnimation& CreateBubbleOnTile(const match3::Tile* tile, int level);

    // Keyed by tile and not by cell, so a bubble is still found after its tile has moved. Bubbles
    // that burst or fade are no longer in it.
    OrderedMap<const match3::Tile*, M3GfxAnimation*> _bubbles;
    // Held from PerformLoad to PerformClear; it reports the tiles added to the board in between.
    Subscription _newTiles;
};

}  // namespace game::match3scene

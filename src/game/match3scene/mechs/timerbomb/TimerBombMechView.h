/*
 * Declares the pools for bomb graphics, the view that listens to the mech, and the view of a
 * single bomb tile. The mech view finds the tile views through TilesView and calls their two
 * public show methods; a tile view takes its element from the pools and reads the number straight
 * from its model. The colour sprites are shared between the elements on the board and the pictures
 * for goals.
 */
#pragma once
#include "engine/draw/Renderer.h"
#include "game/match3scene/board/ElementTileView.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/mechs/goal/IGoalFlyingTileMechView.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/timerbomb/TimerBombMech.h"

namespace game::match3scene {

class TimerBombMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetElement(int colorId, engine::Object& parent);
    // Swaps the sprite on an element already in use, so a tile that changes colour keeps its
    // animation and label.
    void UpdateElementColor(M3GfxAnimation& element, int colorId);
    // The element's picture in a goal's counter, on a canvas.
    M3GfxImage& GetGoalElement(int colorId, engine::Object& parent);
    M3GfxAnimation& GetBlow(engine::Object& parent) { return _blowPool.GetInstance(parent); }
    M3GfxAnimation& GetCounterEffect(engine::Object& parent) { return _counterEffectPool.GetInstance(parent); }

private:
    // Indexed by colour id without a range check, so a tile must have a colour that is in this set
    // before its element is asked for.
    M3ColorSprites _colorSprites = GetColorSprites("simpleTile-");
    ByAnimatorM3GfxAnimationPool _elementPool{GetPrefab("TimerBomb_Element")};
    ByActivationM3GfxAnimationPool _blowPool{GetPrefab("TimerBomb_Explosion"), 1};
    ByActivationM3GfxAnimationPool _counterEffectPool{GetPrefab("TimerBomb_CounterEffect"), 0.5f};
    M3GfxImagePool _goalElementPool{GetPrefab("TimerBomb_GoalElement")};
};

// Besides listening to the mech, it supplies the picture that flies to a goal when a bomb is
// collected.
class TimerBombMechView final : public MechView<match3::TimerBombMech>,
                                public match3::ITimerBombMechListener,
                                public IGoalFlyingTileMechView {
public:
    void PerformLoad() override { Mech()->listener = this; }
    void PerformClear() override;
    const match3::BaseMech* FlyingMech() const override { return Mech(); }
    // Neither the tile nor the goal is looked at: no flight is refused here.
    bool AllowsFlight(const match3::Tile*, const match3::Goal&) override { return true; }
    M3GfxObject& GetGoalFlyingGfxObjectForOwnTile(const match3::Tile* tile, engine::Object& parent) override;

private:
    void OnBombTimersChanged() override;
    void OnTimerBombFailAnswerStarted() override;
    void OnTimerBombFailAnswerFinished() override;
};

class TimerBombTileView final : public ElementTileView {
public:
    using ElementTileView::ElementTileView;
    // Needs an element in _mainAnim, as do Rest and ShowBombExplosion; only UpdateColorSprites
    // checks for one.
    void ShowAppear() override { _mainAnim->PlayOnce("appear"); }
    void PlayChangeTimer();
    void ShowBombExplosion();  // the bomb goes off

private:
    M3GfxAnimation& TakeElement() override;
    void Rest() override { _mainAnim->PlayOnce("idle"); }
    void UpdateColorSprites() override;
    // The cast is unchecked, so this view may only be made for a TimerBombTile. The value is read
    // anew at each call, which is how a change is noticed against _lastTimerCounter.
    int Timer() const { return static_cast<match3::TimerBombTile*>(Tile())->timer; }
    void ShowTimer();
    void ShowReloadTimer();  // lets the timer count up to its new value, step by step

    // Points into the current element and isn't owned; TakeElement sets it anew with each element.
    engine::TextRenderer* _timer = nullptr;
    int _lastTimerCounter = 0;  // the number that the label shows, or is counting to
};

}  // namespace game::match3scene

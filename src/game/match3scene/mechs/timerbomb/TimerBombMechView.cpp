/*
 * Shows bombs with a countdown label, and the question that comes up when one of them would end
 * the round. The mech view gets the mech's notices and passes a timer change on to the tile view
 * of each bomb, which then explodes, rewrites its label or counts up to the new number. Elements,
 * blows and effects come from the pools of TimerBombMechGfx, which also sets the sprite for the
 * tile's colour.
 */
#include "game/match3scene/mechs/timerbomb/TimerBombMechView.h"

#include "engine/canvas/Picture.h"
#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "game/match3scene/round/FailQuestion.h"
#include "match3/mechs/input/InputActions.h"

namespace game::match3scene {

static TimerBombMechGfx& TimerBombGfx() { return *M3Gfx::Instance().mechs.timerBomb; }

M3GfxAnimation& TimerBombMechGfx::GetElement(int colorId, engine::Object& parent) {
    M3GfxAnimation& element = _elementPool.GetInstance(parent);
    // The colour is set at each fetch, so what the pooled element showed before doesn't matter.
    UpdateElementColor(element, colorId);
    return element;
}

void TimerBombMechGfx::UpdateElementColor(M3GfxAnimation& element, int colorId) {
    element.Display().GetInChildren<engine::SpriteRenderer>()->SetSprite(_colorSprites[colorId]);
}

M3GfxImage& TimerBombMechGfx::GetGoalElement(int colorId, engine::Object& parent) {
    M3GfxImage& element = _goalElementPool.GetInstance(parent);
    element.Display().GetInChildren<engine::Picture>()->SetSprite(_colorSprites[colorId]);
    return element;
}

// Also runs before an undo, as this view keeps the default undo handling, so an open question is
// closed then too.
void TimerBombMechView::PerformClear() {
    Mech()->listener = nullptr;
    ILevelHud::Instance()->CloseLevelFailByMechWindow();
}

M3GfxObject& TimerBombMechView::GetGoalFlyingGfxObjectForOwnTile(const match3::Tile* tile, engine::Object& parent) {
    return TimerBombGfx().GetGoalElement(tile->ColorId, parent);
}

void TimerBombMechView::OnBombTimersChanged() {
    for (const match3::TimerBombTile* bomb : Mech()->Tiles()) {
        // The cast is to a reference, so a bomb whose tile view is of another class throws
        // std::bad_cast.
        auto& view = dynamic_cast<TimerBombTileView&>(*TilesView::Instance()->GetTileViewByModel(bomb));
        // The notice names no bomb, so all are visited; those whose number is unchanged return
        // early in PlayChangeTimer.
        bomb->timer == 0 ? view.ShowBombExplosion() : view.PlayChangeTimer();
    }
}

void TimerBombMechView::OnTimerBombFailAnswerStarted() {
    OpenFailQuestion(*this, match3::InputActionId::AnswerTimerBombFail);
}

void TimerBombMechView::OnTimerBombFailAnswerFinished() { ILevelHud::Instance()->CloseLevelFailByMechWindow(); }

// ---- One bomb

M3GfxAnimation& TimerBombTileView::TakeElement() {
    M3GfxAnimation& element = TimerBombGfx().GetElement(Tile()->ColorId, ContentDisplay());
    // ShowTimer writes through _timer, so the label of the new element has to be found first.
    _timer = element.Display().GetInChildren<engine::TextRenderer>();
    ShowTimer();
    return element;
}

void TimerBombTileView::UpdateColorSprites() {
    // Without an element there is nothing to recolour, and TakeElement reads the tile's colour
    // itself.
    if (_mainAnim) TimerBombGfx().UpdateElementColor(*_mainAnim, Tile()->ColorId);
}

void TimerBombTileView::ShowTimer() {
    _lastTimerCounter = Timer();
    _timer->SetText(std::to_string(_lastTimerCounter));
}

void TimerBombTileView::PlayChangeTimer() {
    // While a count is running, _lastTimerCounter already holds its target, so a repeated notice
    // of the same value doesn't interrupt it.
    if (Timer() == _lastTimerCounter) return;
    SetM3ManualAnimation({});  // no counting goes on over the new number
    // Only a rise is counted out; a fall, such as 5 to 4, is written at once.
    Timer() > _lastTimerCounter ? ShowReloadTimer() : ShowTimer();
}

void TimerBombTileView::ShowBombExplosion() {
    SetM3ManualAnimation({});
    M3GfxAnimation& blow = TimerBombGfx().GetBlow(*Match3Scene::Instance()->boardLayers.cover);
    blow.MoveTo(Display().transform.Position());
    blow.PlayOnceAndRelease();
    ShowTimer();
    _mainAnim->PlayOnce("explosion");
}

void TimerBombTileView::ShowReloadTimer() {
    constexpr float Start = 0.6f, Step = 0.2f;
    Rest();
    engine::Sequence counting;
    // The effect is fetched only when the sequence reaches Start, so both callbacks share this
    // holder: the first fills it, the last releases what it points to.
    auto effect = std::make_shared<M3GfxAnimation*>(nullptr);
    counting.InsertCall(Start, [this, effect] {
        *effect = &TimerBombGfx().GetCounterEffect(*Match3Scene::Instance()->boardLayers.cover);
        (*effect)->MoveTo(Display().transform.Position() - engine::Vec3{0, 0.07f, 0});
        (*effect)->PlayLoop();
    });
    // The target is stored before the counting begins. From 3 to 6, from is 3 and the label
    // changes to 4 at 0.8 s, to 5 at 1.0 s and to 6 at 1.2 s.
    const int from = std::exchange(_lastTimerCounter, Timer());
    for (int count = from + 1; count <= _lastTimerCounter; ++count)
        counting.InsertCall(Start + Step * static_cast<float>(count - from),
                            [this, count] { _timer->SetText(std::to_string(count)); });
    counting.OnComplete([effect] { (*effect)->Release(); });
    SetM3ManualAnimation(counting);
}

}  // namespace game::match3scene

/*
 * Carries one object from the board to a goal's counter. Start places it on the screen and, after
 * the delay, either sends it along a curve of its own or has it chase another flight. Both ways
 * end in Land, which calls onLanded, then onFinished, at once or after a hold. The owner must set
 * both callbacks before Start, and ClearForPool makes the process ready for the next use.
 */
#include "game/match3scene/mechs/goal/GoalFlyProcess.h"

#include <utility>

#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"

namespace game::match3scene {
namespace {

// The way goes back a little and out to the side before it turns to the goal.
std::vector<engine::Vec2> PathTo(engine::Vec2 start, engine::Vec2 goal) {
    const engine::Vec2 way = goal - start;
    auto sign = [](float value) { return value > 0 ? 1.f : value < 0 ? -1.f : 0.f; };
    const engine::Vec2 along = {sign(way.x), 0}, upward = {0, sign(way.y)};
    const bool isFlat = way.x * way.x > way.y * way.y;
    const engine::Vec2 main = isFlat ? along : upward, side = isFlat ? upward : along;
    // From (0, 0) to (300, 400) the way is mainly vertical, so main is (0, 1) and side is (1, 0).
    // The points are then (-40, -100), (150, -40), about (208, 129) and the goal.
    const engine::Vec2 first = start - main * 100 - side * 40;
    const engine::Vec2 second = start - main * 40 + side * 150;
    const engine::Vec2 third = second + side * 0.4f + (goal - second) * (1 / 2.6f);
    return {first, second, third, goal};
}

}  // namespace

void GoalFlyProcess::Start(float delay, GoalFlyProcess* targetToFollow, float holdFinalPositionDelay, float destScale) {
    _holdFinalPositionDelay = holdFinalPositionDelay;
    engine::Object& display = FlyingObject->Display();
    const engine::Vec2 pixel = Match3Scene::Instance()->boardCamera->WorldToScreen(FromWorldPosition);
    display.transform.SetWorldPosition(pixel);
    // The aim is the other one's display, not its process. If the reference is empty once the
    // delay is over, this one flies its own way.
    engine::Ref<engine::Object> aim = targetToFollow ? &targetToFollow->FlyingObject->Display() : nullptr;
    auto begin = [this, aim, destScale] {
        if (aim)
            Follow(aim, destScale);
        else
            Fly(destScale);
    };
    if (delay > 0)
        _tween = engine::DelayedCall(delay, While(this, begin));
    else
        begin();
}

void GoalFlyProcess::Fly(float destScale) {
    engine::Object& display = FlyingObject->Display();
    const engine::Vec2 start = display.transform.Position().xy();
    // Taken once, in the space of the display's parent, so the flight doesn't notice if the
    // counter moves later.
    const engine::Vec2 goal =
        display.Parent()->transform.WorldToLocal(ILevelHud::Instance()->GoalPosition(*DestGoal).xy());
    engine::Sequence flight;
    flight.Insert(0, MoveAlong(display, PathTo(start, goal), ANIM_DURATION).SetEase(engine::Ease::InOutSine));
    flight.Insert(0, ScaleTo(display, {destScale, destScale, 1}, ANIM_DURATION));
    flight.OnComplete(While(this, [this] { Land(); }));
    _tween = flight;
}

// In every frame it sets out anew to where the other one is by then, in the time that is left. So it soon flies right
// behind it.
void GoalFlyProcess::Follow(engine::Ref<engine::Object> aim, float destScale) {
    auto chase = [this, aim, destScale, before = 0.f](float part) mutable {
        if (!aim) return;
        // The share of the remaining way. Going from 0.5 to 0.6 of the time covers 0.1 / 0.5 = 0.2
        // of the rest, before easing. The last step is 1 and ends exactly on the aim. The tween
        // itself must stay linear, as the easing is done here.
        const float step = Eased(engine::Ease::OutBack, (part - before) / (1 - before));
        before = part;
        engine::Transform& place = FlyingObject->Display().transform;
        place.SetWorldPosition(Lerp(place.WorldPosition().xy(), aim->transform.WorldPosition().xy(), step));
        const float scale = engine::Lerp(1.f, destScale, Eased(engine::Ease::OutQuad, part));
        place.SetScale({scale, scale, 1});
    };
    _tween =
        engine::Animate(ANIM_DURATION, While(this, chase)).SetEase(engine::Ease::Linear).OnComplete(While(this, [this] {
            Land();
        }));
}

void GoalFlyProcess::ReportLanding() {
    if (!std::exchange(_hasLanded, true)) onLanded(*this);
}

void GoalFlyProcess::Land() {
    ReportLanding();
    // onFinished may hand this process back to the pool, so nothing may touch it afterwards.
    if (_holdFinalPositionDelay == 0) return onFinished(*this);
    // Hidden by scale only, so that its position stays valid for one that follows it.
    FlyingObject->Display().transform.SetScale({0, 0, 1});
    _tween = engine::DelayedCall(_holdFinalPositionDelay, While(this, [this] { onFinished(*this); }));
}

void GoalFlyProcess::ClearForPool() {
    // Killed first, so that no callback of the old flight reaches the next one. SourceTileId must
    // return to 0, or a later flight of something else would count as this tile.
    _tween.Kill();
    if (FlyingObject) std::exchange(FlyingObject, nullptr)->Release();
    DestGoal = nullptr;
    SourceTileId = 0;
    _hasLanded = false;
}

}  // namespace game::match3scene

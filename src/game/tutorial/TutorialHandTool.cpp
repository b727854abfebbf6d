/*
 * Puts the tutorial's hand and arrows on the screen. A board cell, a canvas object or a map point
 * is first turned into a screen point; PutAt then places a copy of a template there, on the
 * tutorial's content layer. TutorialHandTool keeps one hand at a time and replays its animation
 * from a frame handler, while TutorialArrowTool gathers arrows until all of them are removed
 * together.
 */
#include "game/tutorial/TutorialHandTool.h"

#include "core/Juggler.h"
#include "engine/Clock.h"
#include "engine/Screen.h"
#include "engine/canvas/Rectangle.h"
#include "engine/scene/Fields.h"
#include "game/assets/GameAssetsController.h"
#include "game/map/MapScene.h"
#include "game/match3scene/Match3Scene.h"
#include "ui/framework/TutorialLayers.h"
#include "ui/framework/UiCanvas.h"

namespace game::tutorial {

using engine::Vec2;

Vec2 ScreenPointOf(const match3::GridPoint& boardPoint) {
    return match3scene::Match3Scene::Instance()->boardCamera->WorldToScreen(
        match3scene::BoardView::GetLocalPosition(boardPoint).xy());
}
Vec2 ScreenPointOf(const engine::Object& guiObject) {
    const engine::Rectangle& rectangle = *engine::Rectangle::Of(guiObject);
    return rectangle.LocalToScreen(rectangle.Area().Center());
}
Vec2 ScreenPointOfMap(Vec2 mapPoint) { return map::MapScene::Instance()->MainCamera().WorldToScreen(mapPoint); }

// A copy of the template, which is tied to the upper left corner, there.
static engine::Object& PutAt(const char* templateName, Vec2 screenPoint) {
    engine::Object& made = *assets::GameAssetsController::Instance()->MainUi()->InstantiateObject(
        templateName, &ui::TutorialLayers::Instance()->ContentLayer());
    // Screen points count upwards from the bottom, but the copy hangs from the top, so its y is
    // negative: on a screen 1920 high, a point at 1500 gives -420.
    const float fromTop = screenPoint.y - engine::Screen::Instance().Size().y;
    // Anchored positions are in canvas units and screen points in pixels, hence the division: at a
    // scale factor of 2, -420 becomes -210.
    engine::Rectangle::Of(made)->SetAnchoredPosition(Vec2{screenPoint.x, fromTop} *
                                                     (1 / ui::UiCanvas::Instance()->ScaleFactor()));
    return made;
}

// ---- The hand

// A hand that taps comes from below and a little from the right, or from the other side where the screen ends there.
static engine::Vec3 SideWithRoomFor(Vec2 screenPoint) {
    constexpr Vec2 REACH = {158, 210};  // of the lifted hand without its sleeve, from the finger's tip
    const float unit = ui::UiCanvas::Instance()->ScaleFactor();
    // With a unit of 2 the hand needs 316 pixels to the right; on a screen 1080 wide a tap at x =
    // 800 would reach 1116, so the hand is mirrored by a scale of -1.
    const bool fromRight = screenPoint.x + REACH.x * unit <= engine::Screen::Instance().Size().x;
    const bool fromBelow = screenPoint.y >= REACH.y * unit;
    return {fromRight ? 1.f : -1.f, fromBelow ? 1.f : -1.f, 1};
}

void TutorialHandTool::ShowHand(const Gesture& gesture) {
    // Without this, the reference to an earlier hand would be overwritten and its object left on
    // the screen.
    HideHand();
    _gesture = gesture;
    _hand = PutAt("TutorialHand", gesture.screenPoint).Get<engine::Animator>();
    if (gesture.actionType == ActionType::Tap) _hand->object.transform.SetScale(SideWithRoomFor(gesture.screenPoint));
    _currentAnimationName = gesture.actionType == ActionType::Tap ? "tap" : std::string("swipe-") + gesture.dir.name();
    // Starts with a full period, so that the first frame plays the animation at once and not after
    // two seconds.
    _passedTime = ANIMATION_PERIOD;
    _frames = core::Juggler::AddUpdateHandler([this] { AdvanceTime(engine::Clock::Instance().Delta()); });
}

void TutorialHandTool::AdvanceTime(float seconds) {
    _passedTime += seconds;
    if (_passedTime < ANIMATION_PERIOD) return;
    // What goes beyond the period is dropped, not carried over: at 2.05 seconds the count restarts
    // from 0, so two plays are never closer than a whole period.
    _passedTime = 0;
    _hand->Play(_currentAnimationName);
}

void TutorialHandTool::HideHand() {
    // The handler goes before the hand does, since AdvanceTime uses the hand without a check. With
    // no hand shown this does no harm, which ShowHand and the destructor rely on.
    _frames = nullptr;
    if (_hand) Destroy(&_hand->object);
}

// ---- Arrows

COMPONENT(TutorialArrow, Component, _rotator, _image)

void TutorialArrow::Point(float angle, float distance) {
    _rotator->transform.SetRotation(angle);
    engine::Rectangle::Of(*_image)->SetAnchoredPosition({distance, 0});
}

void TutorialArrowTool::AddArrow(Vec2 screenPoint, float angle, float distance) {
    engine::Object& arrow = PutAt("TutorialArrow", screenPoint);
    arrow.Get<TutorialArrow>()->Point(angle, distance);
    _arrows.emplace_back(&arrow);
}

void TutorialArrowTool::RemoveAllArrows() {
    // The list is emptied before the first arrow is destroyed; a reference that has become empty
    // by then is skipped.
    for (const auto& arrow : std::exchange(_arrows, {}))
        if (arrow) Destroy(arrow.Get());
}

}  // namespace game::tutorial

/*
 * Slides a window in from the left and out again, and passes a request to close on to the window
 * around it. Showing prepares the animated parts first, moves the window, and then starts the
 * parts; hiding moves the window alone, as the parts have a call of their own. Both go through
 * Play, which keeps one sequence at a time.
 */
#include "ui/framework/Window.h"

#include "core/audio/AudioController.h"
#include "core/tween/GuardedTweens.h"
#include "engine/scene/Fields.h"
#include "game/library/LocaleLibrary.h"
#include "ui/framework/UiCanvas.h"

namespace ui {

using engine::Ease;

COMPONENT_FIELDS(Window, BaseWindow, Optional(_closeBtn), Optional(_animatedTexts), Optional(_animatedElements))

const game::library::LocaleLibData& Window::AllTexts() {
    if (!_locale) _locale = game::library::LocaleLibrary::Instance()->Locale();
    return *_locale;
}

BaseWindow& Window::Root() {
    // Only the direct parent is asked, so a window inside another closes that one, but one nested
    // deeper under plain objects closes itself.
    auto* above = object.Parent() ? object.Parent()->Get<BaseWindow>() : nullptr;
    return above ? *above : *this;
}

void Window::Close() {
    // The base class is named for the window's own case, because a plain Close() would come back
    // here without end.
    BaseWindow& root = Root();
    &root == this ? BaseWindow::Close() : root.Close();
}

// The result says whether the window has a cross, not whether it was pressed: with an inactive one
// nothing is clicked and it is still true.
bool Window::PressCross() {
    if (!_closeBtn) return false;
    if (_closeBtn->object.Active()) _closeBtn->ManualClick();
    return true;
}

void Window::Enabled() {
    if (_closeBtn) listeners += _closeBtn->OnClick.Add([this](auto&) { OnCloseClick(); });
    AttachListeners();
}

void Window::ClearOnDestroy() {
    _sequence.Kill();
    BaseWindow::ClearOnDestroy();
}

// ---- Coming and going

void Window::Play(engine::Tween animation) {
    // Coming and going change the same position and opacity, so the former sequence must not run
    // on beside the new one.
    _sequence.Kill();
    _sequence = animation;
}

float Window::LeftOfTheScreen() const {
    // With the pivot in the middle, half the width puts the right edge at the anchor: an anchor at
    // -960 and a width of 800 give -1360.
    return UiCanvas::Instance()->LeftWindowsAnchor().transform.Position().x -
           engine::Rectangle::Of(object)->Size().x / 2;
}

void Window::BeginShow() {
    core::AudioController::PlayClip(*this, "window_open", 1, false, core::AudioController::EType::Sound);
}

void Window::AnimateShow(core::Action onDone) {
    Group().SetOpacity(0);
    object.transform.SetScale({1, 1, 1});
    engine::Vec3 place = object.transform.Position();
    place.x = LeftOfTheScreen();
    object.transform.SetPosition(place);
    AnimateChildren(&BaseUIElementAnimation::Prepare);

    engine::Sequence show;
    show.Insert(0, MoveXTo(object, EndPosition().x, HALF_ANIM_DURATION).SetEase(Ease::OutQuad));
    show.Insert(0, MoveYTo(object, EndPosition().y, HALF_ANIM_DURATION).SetEase(Ease::OutBack));
    show.Insert(0, core::DOFadeDbg(&Group(), "Window::AnimateShow", 1, HALF_ANIM_DURATION));
    // This runs when the slide is over. The sequence doesn't know how long the parts take, so
    // onDone doesn't wait for them.
    show.AppendCall([this] {
        AnimateChildren(&BaseUIElementAnimation::AnimateShow);
        AnimateShowCustomContent();
    });
    Play(show.SetOwner(this).OnComplete(std::move(onDone)));
}

void Window::AnimateHide(core::Action onDone) {
    core::AudioController::PlayClip(*this, "window_close", 1, false, core::AudioController::EType::Sound);
    engine::Sequence hide;
    hide.Insert(0, MoveXTo(object, LeftOfTheScreen(), QUARTER_ANIM_DURATION).SetEase(Ease::OutQuad));
    hide.Insert(0, core::DOFadeDbg(&Group(), "Window::AnimateHide", 0, QUARTER_ANIM_DURATION));
    Play(hide.SetOwner(this).OnComplete(std::move(onDone)));
}

void Window::AnimateHideChildren() {
    AnimateHideCustomContent();
    AnimateChildren(&BaseUIElementAnimation::AnimateHide);
}

// IsRunning is asked at each step, so a part that begins to run between Prepare and AnimateShow
// gets the second without the first.
void Window::AnimateChildren(void (BaseUIElementAnimation::*animate)()) {
    for (const auto* list : {&_animatedTexts, &_animatedElements})
        for (const auto& child : *list)
            if (child->IsRunning()) ((*child).*animate)();
}

}  // namespace ui

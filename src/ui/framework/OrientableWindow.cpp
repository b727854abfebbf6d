/*
 * Keeps two twins of one window, an upright and a lying one, and has the one that fits the screen
 * active. Load prepares both with the same arguments and picks the first; it has to run before the
 * window is shown, as the animations use the current twin. When the screen turns, the current twin
 * hides, and its OnClosed handler switches over, carries typed text along and shows the other.
 * While that lasts _leavingTwin is set, which also tells the show and hide animations to leave the
 * twins alone.
 */
#include "ui/framework/OrientableWindow.h"

#include "core/tween/GuardedTweens.h"
#include "engine/canvas/InputField.h"
#include "engine/scene/Fields.h"
#include "ui/framework/ScreenWatcher.h"

namespace ui {

using engine::InputField;

COMPONENT(OrientableWindow, Window, _verticalWindow, _horizontalWindow, _animatorOn)

// A twin gets its arguments after its first hooks have run.
std::string OrientableWindow::Complaint() const {
    for (const auto& twin : {_verticalWindow, _horizontalWindow})
        if (twin && !twin->object.ActiveSelf()) return "'" + twin->object.name + "' has to be active: it is a twin";
    return {};
}

void OrientableWindow::Created() {
    Window::Created();
    _turns = ScreenWatcher::Instance()->OnOrientationChanged.Add([this](auto) { ChangeOrientation(); });
}

void OrientableWindow::Load(const IWindowArgs& args) {
    for (Window* twin : {&*_verticalWindow, &*_horizontalWindow}) {
        twin->Prepare();
        twin->Load(args);
    }
    // Hangs on the end of the root and not of a twin, since a twin also closes whenever the screen
    // turns.
    if (args.CloseCallback) _closeCallback = OnEnded.Add([call = args.CloseCallback](BaseWindow&) { call(); });
    ActivateWindow();
}

Window& OrientableWindow::FittingWindow() const {
    return ScreenWatcher::Instance()->IsVertical() ? *_verticalWindow : *_horizontalWindow;
}

// Null if there is none of that name, or several: rows of lists see to what was typed there.
static InputField* FieldOf(const Window& window, const std::string& name) {
    auto fields = window.object.GetAllInChildren<InputField>();
    std::erase_if(fields, [&](InputField* field) { return field->object.name != name; });
    return fields.size() == 1 ? fields[0] : nullptr;
}

static void HandOverTyped(const Window& from, const Window& to) {
    for (const InputField* field : from.object.GetAllInChildren<InputField>())
        if (InputField* other = FieldOf(to, field->object.name)) other->SetText(field->Text());
}

void OrientableWindow::ActivateWindow() {
    const auto left = std::exchange(_currentActiveWindow, &FittingWindow());
    // On the first call no twin has been left yet, so there is nothing to hand over.
    if (left && left != _currentActiveWindow) HandOverTyped(*left, *_currentActiveWindow);
    for (const auto& twin : {_verticalWindow, _horizontalWindow}) twin->object.SetActive(twin == _currentActiveWindow);
}

// The twin that is seen hides first. Meanwhile the screen may turn back, or the whole window go.
void OrientableWindow::ChangeOrientation() {
    // Before Load there is no twin to change. During a change the handler below asks for the
    // fitting twin only at its end, so further turns need nothing more.
    if (!_currentActiveWindow || _leavingTwin) return;
    if (!IsShown()) return ActivateWindow();
    if (_currentActiveWindow.Get() == &FittingWindow()) return;
    _leavingTwin = _currentActiveWindow->OnClosed.Add([this](BaseWindow& left) {
        // Emptying _leavingTwin marks the change as over, while the local one keeps this handler
        // subscribed until it returns.
        const Subscription thisCall = std::move(_leavingTwin);
        // Who still types goes on in the other twin, so the editing hasn't ended.
        const InputField* field = InputField::TakesKeys() ? InputField::Selected() : nullptr;
        // The name is copied before ActivateWindow switches off the twin that holds the field.
        const std::string typed = field && field->object.IsBelow(left.object) ? field->object.name : "";
        ActivateWindow();
        // The root may have been closed while the twin was hiding; then the other one must not
        // appear.
        if (!IsShown()) return;
        _currentActiveWindow->Show();
        if (InputField* other = FieldOf(*_currentActiveWindow, typed)) other->Select();
        ShowAfterOrientation();
    });
    // Comes after the subscription, so that even a hide that ends at once is noticed.
    _currentActiveWindow->Hide(true);
}

void OrientableWindow::AnimateShow(core::Action onDone) {
    if (!_leavingTwin) _currentActiveWindow->Show();
    object.transform.SetPosition(EndPosition());
    object.transform.SetScale({1, 1, 1});
    if (_animatorOn) {
        Group().SetOpacity(1);
        return onDone();
    }
    Play(core::DOFadeDbg(&Group(), "OrientableWindow::AnimateShow", 1, HALF_ANIM_DURATION)
             .OnComplete(std::move(onDone)));
}

void OrientableWindow::AnimateHide(core::Action onDone) {
    // Here the twin isn't told to hide, and the root counts as hidden at once.
    if (_animatorOn) return onDone();
    if (!_leavingTwin) _currentActiveWindow->Hide(true);
    Play(core::DOFadeDbg(&Group(), "OrientableWindow::AnimateHide", 0, QUARTER_ANIM_DURATION)
             .OnComplete(std::move(onDone)));
}

void OrientableWindow::ClearOnDestroy() {
    Window::ClearOnDestroy();
    _verticalWindow->Dispose();
    _horizontalWindow->Dispose();
}

}  // namespace ui

#pragma once
#include "engine/Screen.h"
#include "engine/scene/Checked.h"
#include "ui/framework/Window.h"

namespace ui {

// The root of a window that stands twice in its template: both twins get the same arguments, and the one that fits the
// screen is there.
class OrientableWindow : public Window, public engine::Checked {
public:
    Window& VerticalWindow() const { return *_verticalWindow; }
    Window& HorizontalWindow() const { return *_horizontalWindow; }
    // The twin that fits the screen; to be asked once the window is loaded.
    Window& CurrentActiveWindow() const { return *_currentActiveWindow; }

    void Load(const IWindowArgs& args) override;
    void Close() override { BaseWindow::Close(); }
    bool PressCross() override { return _currentActiveWindow->PressCross(); }
    void Fields(engine::FieldList& list) override;
    std::string Complaint() const override;

protected:
    void Created() override;
    virtual void ShowAfterOrientation() {}  // called when the other twin has taken over

    void BeginShow() override {}  // nothing: the twin makes the sound
    void AnimateShow(core::Action onDone) override;
    void AnimateHide(core::Action onDone) override;
    void ClearOnDestroy() override;

private:
    void ActivateWindow();
    void ChangeOrientation();
    Window& FittingWindow() const;

    engine::Ref<Window> _verticalWindow, _horizontalWindow, _currentActiveWindow;
    bool _animatorOn = false;  // whether an animation of the template plays in place of the fade
    Subscription _turns, _leavingTwin, _closeCallback;
};

}  // namespace ui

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
    Window& CurrentActiveWindow() const { return *_currentActiveWindow; }  // once it is loaded

    void Load(const IWindowArgs& args) override;
    void Close() override { BaseWindow::Close(); }
    void Fields(engine::FieldList& list) override;
    std::string Complaint() const override;

protected:
    void Created() override;
    virtual void ShowAfterOrientation() {}  // the other twin has taken over

    void BeginShow() override {}  // the twin is heard
    void AnimateShow(core::Action onDone) override;
    void AnimateHide(core::Action onDone) override;
    void ClearOnDestroy() override;

private:
    void ActivateWindow();
    void ChangeOrientation();
    Window& FittingWindow() const;

    engine::Ref<Window> _verticalWindow, _horizontalWindow, _currentActiveWindow;
    bool _animatorOn = false;  // an animation of the template plays instead of the fade
    Subscription _turns, _leavingTwin, _closeCallback;
};

}  // namespace ui

#pragma once
#include <string>

#include "base/InstanceOf.h"
#include "engine/canvas/Canvas.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Component.h"

namespace ui {

// The canvas of everything that is neither board nor map, with its layers from bottom to top.
class UiCanvas final : public engine::Component {
public:
    static UiCanvas* Instance() { return InstanceOf<UiCanvas>::Current(); }

    engine::Object& UiLowerLayer() const { return *_uiLowerLayer; }  // the layer of the panels around map and level
    engine::Object& WelcomeLayer() const { return *_welcomeLayer; }  // the layer of the first screen
    engine::Object& WindowsLayer() const { return *_windowsLayer; }  // the layer of windows that are shown or covered
    // The layer of windows that wait, where nobody sees them.
    engine::Object& PendingWindowsLayer() const { return *_pendingWindowsLayer; }
    // The layer of overlays, pop-ups, all that flies, and the curtain.
    engine::Object& UiUpperLayer() const { return *_uiUpperLayer; }
    engine::Object& TutorialLayer() const { return *_tutorialLayer; }
    engine::Object& FatalErrorLayer() const { return *_fatalErrorLayer; }
    engine::Object& LeftWindowsAnchor() const { return *_leftWindowsAnchor; }  // where windows come from and go to

    // How many pixels of the screen a unit of the canvas takes.
    float ScaleFactor() const { return _canvas->ScaleFactor(); }

    // What there is one of on the upper layer, such as an overlay: made from its template when it is first asked for.
    engine::Object& UpperPart(const std::string& templateName) const;
    // Moves what hangs over the screen's edge inside. Its scale has to be what the player will see.
    void KeepOnScreen(engine::Rectangle& rectangle) const;

    void Fields(engine::FieldList& list) override;

private:
    void Created() override;
    void FitToScreen();

    InstanceOf<UiCanvas> _instance{this};
    engine::Ref<engine::Object> _uiLowerLayer, _welcomeLayer, _windowsLayer, _pendingWindowsLayer, _uiUpperLayer,
        _tutorialLayer, _fatalErrorLayer, _leftWindowsAnchor;
    engine::Ref<engine::Canvas> _canvas;
    engine::Ref<engine::Camera> _camera;
    Subscription _screen;
};

// How much a canvas's scale follows the screen's height (1) and how much its width (0), by the screen's shape.
namespace CanvasScalerConstants {
float GetClosestCanvasScalerValue(float width, float height);
}

}  // namespace ui

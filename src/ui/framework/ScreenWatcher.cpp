/*
 * Compares the screen at each update with what was noted last, and tells listeners of a turn or
 * another size. The shape comes from the camera, the exact orientation from the screen. Getting
 * the focus or coming back from a pause asks for the device's rotation setting again, which
 * decides both whether updates look for changes and whether the screen may turn.
 */
#include "ui/framework/ScreenWatcher.h"

#include "core/Juggler.h"
#include "core/device/Plugins.h"
#include "engine/draw/Camera.h"
#include "engine/scene/World.h"

namespace ui {

using engine::Orientation;
using engine::Screen;

static bool IsUpright(Orientation orientation) {
    return orientation == Orientation::Portrait || orientation == Orientation::PortraitUpsideDown;
}

bool ScreenWatcher::IsVertical() const { return IsUpright(_currentOrientation); }

// Aspect runs here while _mainCamera is still empty, so the screen's size decides. For that,
// _mainCamera has to stay declared before _currentOrientation.
ScreenWatcher::ScreenWatcher()
    : _currentOrientation(Aspect() >= 1 ? Orientation::LandscapeLeft : Orientation::Portrait),
      _size(Screen::Instance().Size()),
      _deviceRotationOn(DeviceAutoRotationIsOn()) {
    if (engine::Object* camera = engine::World::FindTagged("MainCamera")) _mainCamera = camera->Get<engine::Camera>();
    _device += core::Juggler::AddFocusHandler([this](bool hasFocus) {
        if (hasFocus) UnlockOrientation();
    });
    _device += core::Juggler::AddPauseHandler([this](bool paused) {
        if (!paused) UnlockOrientation();
    });
}

void ScreenWatcher::SetMainCamera(engine::Camera& camera) { _mainCamera = &camera; }

float ScreenWatcher::Aspect() const {
    const engine::Vec2 size = _mainCamera ? _mainCamera->Pixels() : Screen::Instance().Size();
    return size.x / size.y;
}

// Either the other way round, or half a turn.
bool ScreenWatcher::HasTurned() const {
    const bool isVertical = Aspect() <= 1;
    const Orientation reported = Screen::Instance().Orientation();
    // The second half catches a turn from Portrait to PortraitUpsideDown, which leaves the shape
    // as it is. It counts only if the report agrees with the shape, so a report that runs ahead of
    // the picture isn't taken for half a turn.
    return isVertical != IsVertical() || (reported != _currentOrientation && isVertical == IsUpright(reported));
}

// As the player has set it on the phone for all programs. A PC has no such switch, and doesn't answer.
bool ScreenWatcher::DeviceAutoRotationIsOn() {
    const std::string settings = core::AskPlugin("currentActivity", "getContentResolver");
    const std::string isOn =
        core::AskPlugin("android.provider.Settings$System", "getInt", {settings, "accelerometer_rotation"});
    // No answer counts as on; otherwise Update would return at once on a PC and miss a resized
    // window.
    return isOn.empty() || isOn == "1";
}

void ScreenWatcher::Update() {
    // This holds back the size event too: _size keeps its old value, and the difference is
    // reported once updates get past this line.
    if (!_mainCamera || !_deviceRotationOn) return;
    if (HasTurned()) {
        _currentOrientation = Screen::Instance().Orientation();
        // The orientation is read when the call runs, so a further turn within the two frames is
        // already in it. The size event below doesn't wait and comes first.
        core::Juggler::InvokeAfterWaitFrame(
            this, [this] { OnOrientationChanged(_currentOrientation); }, 2);
    }
    if (const engine::Vec2 size = Screen::Instance().Size(); size != _size) {
        _size = size;
        OnRectDimensionsChanged();
    }
}

void ScreenWatcher::LockOrientation() { Screen::Instance().SetOrientation(Screen::Instance().Orientation()); }

void ScreenWatcher::UnlockOrientation() {
    _deviceRotationOn = DeviceAutoRotationIsOn();
    Screen::Instance().SetOrientation(_deviceRotationOn ? Orientation::Auto : _currentOrientation);
}

}  // namespace ui

#pragma once
#include "base/Event.h"
#include "base/InstanceOf.h"
#include "engine/Screen.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

namespace engine {
class Camera;
}

namespace ui {

// Says how the screen is held. Whatever looks different on an upright screen and on one that lies asks here which of
// the two to show, and hears of a change.
class ScreenWatcher final : public engine::Component {
public:
    static ScreenWatcher* Instance() { return InstanceOf<ScreenWatcher>::Current(); }
    ScreenWatcher();

    engine::Orientation CurrentOrientation() const { return _currentOrientation; }
    bool IsVertical() const;  // whether the screen is held upright, either way up
    // Told when the screen was turned, two frames after CurrentOrientation has changed.
    Event<engine::Orientation> OnOrientationChanged;
    Event<> OnRectDimensionsChanged;  // told when the screen has another size

    void SetMainCamera(engine::Camera& camera);  // sets the camera whose shape decides how the screen is held
    // Whether there is such a camera; without one no turn is noticed.
    bool HasMainCamera() const { return static_cast<bool>(_mainCamera); }

    // Keeps the screen from turning while something runs that this would disturb. After a pause of the game it may turn
    // again.
    void LockOrientation();
    void UnlockOrientation();

private:
    void Update() override;
    float Aspect() const;
    bool HasTurned() const;
    static bool DeviceAutoRotationIsOn();

    InstanceOf<ScreenWatcher> _instance{this};
    engine::Ref<engine::Camera> _mainCamera;
    engine::Orientation _currentOrientation;
    engine::Vec2 _size;
    bool _deviceRotationOn;  // whether the device may turn the screen; if not, nothing ever changes
    Subscriptions _device;
};

}  // namespace ui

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
    bool IsVertical() const;                          // held upright, either way up
    Event<engine::Orientation> OnOrientationChanged;  // two frames after CurrentOrientation
    Event<> OnRectDimensionsChanged;                  // the screen has another size

    void SetMainCamera(engine::Camera& camera);                            // its shape decides
    bool HasMainCamera() const { return static_cast<bool>(_mainCamera); }  // without one no turn is noticed

    // While something runs that a turn would disturb. Whoever leaves the game and comes back may turn it again.
    void LockOrientation();
    void UnlockOrientation();

private:
    void Update() override;
    float Aspect() const;
    bool HasTurned() const;

    InstanceOf<ScreenWatcher> _instance{this};
    engine::Ref<engine::Camera> _mainCamera;
    engine::Orientation _currentOrientation;
    engine::Vec2 _size;
    bool _deviceRotationOn;  // without it nothing ever changes
    Subscriptions _device;
};

}  // namespace ui

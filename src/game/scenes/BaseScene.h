#pragma once
#include <string>

#include "base/Event.h"
#include "core/process/Process.h"
#include "engine/scene/Component.h"

namespace game::scenes {

// What stands for a whole scene, on its root object. A scene is made ready once; from then on it is prepared, active
// and put away again as often as it is shown.
class BaseScene : public engine::Component {
public:
    const std::string SceneName;
    Event<> OnActivate;    // the scene has become active
    Event<> OnDeactivate;  // the scene is about to be put away

    bool IsActive() const { return _isActive; }

    std::shared_ptr<core::Process> CreateInitProcess();  // to be run once, after the scene was loaded
    void PrepareToActivate(core::Action onDone) { PerformPrepareToActivate(std::move(onDone)); }
    void Activate();
    void PrepareToDeactivate() { PerformPrepareToDeactivate(); }  // called while the scene is still seen
    void Deactivate();
    void Dispose();  // unloads the scene

protected:
    explicit BaseScene(std::string sceneName) : SceneName(std::move(sceneName)) {}

private:
    virtual std::shared_ptr<core::Process> PerformCreateInitProcess() = 0;
    virtual void PerformPrepareToActivate(core::Action onDone) { onDone(); }
    virtual void PerformActivate() = 0;
    virtual void PerformPrepareToDeactivate() {}
    virtual void PerformDeactivate() = 0;
    virtual void PerformDispose() {}

    bool _isActive = false;
};

}  // namespace game::scenes

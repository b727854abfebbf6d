/*
 * Turns the component's own switch, its creation and its object's state into one running state; on
 * a change Sync queues the component with the world if needed, then calls the hook.
 */
#include "engine/scene/Component.h"

#include <utility>

#include "engine/Guard.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"

namespace engine {

Object* Component::_nextOwner = nullptr;

Component::Component() : object(*_nextOwner) {}

void Component::Fields(FieldList& list) { list.Add("enabled", this, setBy<&Component::SetEnabled>); }

void Component::SetEnabled(bool enabled) {
    _enabled = enabled;
    Sync();
}

void Component::Update() { _updates = false; }
void Component::UpdateMotion() { _updatesMotion = false; }
void Component::LateUpdate() { _updatesLate = false; }

void Component::Create() {
    if (std::exchange(_created, true)) return;
    Guarded([this] { Created(); });
}

void Component::Sync() {
    bool runs = _enabled && _created && object._awake;
    if (runs == _running) return;
    // Set before the hook is called, so that a SetEnabled inside the hook is compared with the new
    // state.
    _running = runs;
    if (runs) {
        World& world = World::Instance();
        if (!_started)
            world._starting.push_back(this);
        else if (!std::exchange(_listed, true))
            world._running.push_back(this);
    }
    Guarded([this, runs] { runs ? Enabled() : Disabled(); });
}

}  // namespace engine

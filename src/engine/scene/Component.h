#pragma once
#include "base/Event.h"
#include "base/Life.h"

namespace engine {

class FieldList;
class Object;

// A part of an object with code of its own. Object::Add makes one; `object` is there from the constructor on.
class Component {
public:
    Component();
    virtual ~Component() = default;
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;

    Object& object;
    Life life;

    bool IsEnabled() const { return _enabled; }  // by itself, whether its object is active or not
    void SetEnabled(bool enabled);
    bool IsRunning() const { return _running; }  // enabled, on an active object

    // What templates and clips can set; see COMPONENT in Fields.h. One of them calls the second when it has.
    virtual void Fields(FieldList& list);
    virtual void FieldsChanged() {}

protected:
    // The hooks. What one throws is logged, and whoever caused it goes on.
    virtual void Created() {}    // once, when the object is first active: parents first, inside the call that did it
    virtual void Enabled() {}    // whenever it begins to run, inside the call
    virtual void Disabled() {}   // whenever it ceases to
    virtual void Start() {}      // once, before the first frame in which it runs is drawn
    virtual void Destroyed() {}  // once, if Created has run; references to the object and to those below still hold

    Subscriptions listening;  // what it hears as long as it isn't destroyed

private:
    // Those of these hooks that nobody overrides aren't called again: so the empty ones can't be called from below.
    virtual void Update();        // every frame
    virtual void UpdateMotion();  // every frame, after tweens and routines
    virtual void LateUpdate();    // every frame, after all motion

    friend class Object;
    friend class World;
    static Object* _nextOwner;  // set by Object::Add for the constructor

    void Create();
    void Sync();  // tells it when it begins or ceases to run

    bool _enabled = true, _running = false, _created = false, _started = false;
    bool _listed = false;  // among those that are called every frame
    // Those of the three frame hooks that do something: until the empty one has been called once.
    bool _updates = true, _updatesMotion = true, _updatesLate = true;
};

}  // namespace engine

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

    bool IsEnabled() const { return _enabled; }  // the component's own switch, whether its object is active or not
    void SetEnabled(bool enabled);
    bool IsRunning() const { return _running; }  // whether it is enabled and its object is active

    // What templates and clips can set; see COMPONENT in Fields.h. Whoever has set some calls FieldsChanged.
    virtual void Fields(FieldList& list);
    virtual void FieldsChanged() {}

protected:
    // The hooks. What one throws is logged, and whoever caused it goes on.
    virtual void Created() {}    // once, when the object is first active: parents first, inside the call that did it
    virtual void Enabled() {}    // whenever it begins to run, inside the call that did it
    virtual void Disabled() {}   // whenever it ceases to run
    virtual void Start() {}      // once, before the first frame with the running component is drawn
    virtual void Destroyed() {}  // once, if Created has run; references to the object and to those below still hold

    Subscriptions listening;  // subscriptions that end when the component is destroyed

private:
    // The hooks of each frame. These here do nothing but note that the component has none of its own, and needn't be
    // called again: so those that override them can't call them.
    virtual void Update();        // every frame
    virtual void UpdateMotion();  // every frame, after tweens and routines
    virtual void LateUpdate();    // every frame, after all motion

    friend class Object;
    friend class World;
    static Object* _nextOwner;  // the object for which Object::Add is making a component

    void Create();
    void Sync();  // calls Enabled or Disabled if the component has begun or ceased to run

    bool _enabled = true, _running = false, _created = false, _started = false;
    bool _listed = false;  // whether the component is in the world's list of those that are called in every frame
    // Which hooks of each frame the component overrides; true until the one here has been called.
    bool _updates = true, _updatesMotion = true, _updatesLate = true;
};

}  // namespace engine

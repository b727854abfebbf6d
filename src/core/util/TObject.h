#pragma once
#include <string>
#include <vector>

#include "engine/scene/Object.h"

namespace core {

// Something that must be disposed of explicitly, once, and after its children. Nobody owns anybody here: a parent only
// knows its children.
class IObject {
public:
    virtual ~IObject() = default;

    IObject* Parent() const { return _parent.Get(); }
    void SetParent(IObject* parent);  // leaves the parent that it had
    bool Disposed() const { return _disposed; }
    virtual std::string Name() const = 0;
    virtual void Dispose() = 0;

protected:
    void DisposeChildren();
    void Finish();  // runs this object's own clean-up, once
    virtual void PerformDispose() = 0;

private:
    engine::Ref<IObject> Self() { return {this, _life.id()}; }

    Life _life;
    engine::Ref<IObject> _parent;
    std::vector<engine::Ref<IObject>> _children;
    bool _disposed = false;
};

// For controllers that live long.
class TObject : public IObject {
public:
    explicit TObject(IObject* parent = nullptr) { SetParent(parent); }
    std::string Name() const override { return {}; }
    void Dispose() override;
};

// For components: however its object ends, the clean-up runs.
class TMonoObject : public engine::Component, public IObject {
public:
    std::string Name() const override { return object.name; }
    void Dispose() override;  // destroys the component's object, too

protected:
    virtual void PerformCreate() = 0;
    virtual void PerformPostCreate() {}  // called before the object's first frame

private:
    void Created() final { PerformCreate(); }
    void Start() final { PerformPostCreate(); }
    void Destroyed() final { Finish(); }
};

}  // namespace core

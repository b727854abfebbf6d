#pragma once
#include <memory>
#include <vector>

#include "engine/scene/Object.h"

namespace game::match3scene {

class BaseM3Pool;

class IM3Poolable {
public:
    virtual ~IM3Poolable() = default;
    virtual void ClearForPool() = 0;  // called when the item has been given back to its pool

    void Release();  // gives the item back; to be called once by whoever took it

private:
    friend class BaseM3Pool;
    BaseM3Pool* _parentPool = nullptr;
};

class IM3PoolableGo : public IM3Poolable {
public:
    virtual engine::Object& Display() = 0;
};

// What the board shows for a moment is taken from pools and given back. A pool makes what it lacks, and owns all it has
// made, also what is lent out.
class BaseM3Pool {
public:
    BaseM3Pool();
    virtual ~BaseM3Pool();
    BaseM3Pool(const BaseM3Pool&) = delete;
    BaseM3Pool& operator=(const BaseM3Pool&) = delete;

    // The parent of all pooled objects; it is inactive, so nobody sees them.
    static inline engine::Ref<engine::Object> pooledGameObjectContainer;
    static void DisposeAllInstancesOfAllPools();  // also takes back what still flies about when a level is over

protected:
    friend class IM3Poolable;
    IM3Poolable& TakeInstance();  // the item that came back last, or a new one
    virtual void PutInstance(IM3Poolable& instance);

private:
    virtual std::unique_ptr<IM3Poolable> CreateNewInstance() = 0;
    static std::vector<BaseM3Pool*>& AllPools();

    std::vector<std::unique_ptr<IM3Poolable>> _instances;
    std::vector<IM3Poolable*> _stored;
};

// Of plain objects.
template <class T>
class M3Pool final : public BaseM3Pool {
public:
    T& GetInstance() { return static_cast<T&>(TakeInstance()); }

private:
    std::unique_ptr<IM3Poolable> CreateNewInstance() override { return std::make_unique<T>(); }
};

// Of things that are seen.
template <class T>
class M3GoPool : public BaseM3Pool {
public:
    // In the middle of the parent, in its natural size; whatever else was changed about it is still so.
    T& GetInstance(engine::Object& parent) {
        _targetParent = &parent;
        T& instance = static_cast<T&>(TakeInstance());
        engine::Object& display = instance.Display();
        if (display.Parent() != &parent) display.SetParent(parent);
        display.transform.SetPosition({0, 0, 0});
        display.transform.SetScale({1, 1, 0});
        return instance;
    }

protected:
    void PutInstance(IM3Poolable& instance) override {
        static_cast<T&>(instance).Display().SetParent(*pooledGameObjectContainer);
        BaseM3Pool::PutInstance(instance);
    }

private:
    std::unique_ptr<IM3Poolable> CreateNewInstance() final { return CreateNewInstance(*_targetParent); }
    virtual std::unique_ptr<T> CreateNewInstance(engine::Object& parent) = 0;

    engine::Object* _targetParent = nullptr;
};

}  // namespace game::match3scene

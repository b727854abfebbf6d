#pragma once
#include <cstddef>
#include <stdexcept>
#include <type_traits>

#include "base/Life.h"

namespace engine {

// What is kept of an object, a component, or an interface of one. It reads as null once that is destroyed; using it
// then throws, and the guard around the game's code logs it.
template <class T>
class Ref {
public:
    Ref(std::nullptr_t = nullptr) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(U* target) : _target(target) {
        if (target) _id = target->life.id();
    }
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : _target(other._target), _id(other._id) {}
    // For an interface: the life is that of the object or component behind it.
    Ref(T* target, Life::Id id) : _target(target), _id(id) {}

    T* Get() const { return Life::Alive(_id) ? _target : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    T* operator->() const {
        if (T* target = Get()) return target;
        throw std::logic_error("reference to nothing");
    }
    T& operator*() const { return *operator->(); }
    bool operator==(const Ref& other) const { return Get() == other.Get(); }

private:
    template <class>
    friend class Ref;
    T* _target = nullptr;
    Life::Id _id;
};

}  // namespace engine

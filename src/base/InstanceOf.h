#pragma once
#include <stdexcept>

// First member of a class that is reached through its static Instance():
//
//     class Player {
//     public:
//         static Player* Instance() { return InstanceOf<Player>::Current(); }
//     private:
//         InstanceOf<Player> _instance{this};
//     };
//
// A second one at the same time throws. `Dispose` may call `_instance.Clear()` before the object goes.
template <class T>
class InstanceOf {
public:
    explicit InstanceOf(T* self) : _self(self) {
        if (_current) throw std::logic_error("singleton error!");
        _current = self;
    }
    ~InstanceOf() { Clear(); }
    InstanceOf(const InstanceOf&) = delete;
    InstanceOf& operator=(const InstanceOf&) = delete;

    void Clear() {
        if (_current == _self) _current = nullptr;
    }
    static T* Current() { return _current; }

private:
    T* _self;
    static inline T* _current = nullptr;
};

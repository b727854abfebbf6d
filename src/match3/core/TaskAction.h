/*
 * Holds one move-only callable of whatever type, without a virtual base class. The constructor
 * puts the callable into the 48 bytes of _storage or, failing that, on the heap with its pointer
 * there, and sets _kind to the matching table of functions. Calls, moves and destruction then go
 * through that table. A null _kind marks an empty object, which may be destroyed or assigned to
 * but not called.
 */
#pragma once
#include <cstddef>
#include <new>
#include <type_traits>
#include <utility>

namespace match3 {

// What a task does when its time comes. Small captures stand inside it, so that scheduling them allocates nothing.
class TaskAction {
public:
    TaskAction() = default;
    // Without the constraint this template would also accept a TaskAction and wrap it in another
    // one.
    template <class F>
    requires(!std::is_same_v<std::decay_t<F>, TaskAction>) TaskAction(F&& action) {
        using Action = std::decay_t<F>;
        // Moving a TaskAction is noexcept, so a callable whose move may throw goes to the heap
        // whatever its size. Six 8-byte captures fill the 48 bytes exactly; a seventh goes to the
        // heap.
        if constexpr (sizeof(Action) <= sizeof _storage && std::is_nothrow_move_constructible_v<Action>) {
            new (_storage) Action(std::forward<F>(action));
            _kind = &inPlace<Action>;
        } else {
            new (_storage) Action*(new Action(std::forward<F>(action)));
            _kind = &onHeap<Action>;
        }
    }
    TaskAction(TaskAction&& other) noexcept { Take(other); }
    TaskAction& operator=(TaskAction&& other) noexcept {
        if (this != &other) {
            Clear();
            Take(other);
        }
        return *this;
    }
    ~TaskAction() { Clear(); }

    void operator()() { _kind->call(_storage); }

private:
    struct Kind {
        void (*call)(void*);
        void (*move)(void* from, void* to);
        void (*destroy)(void*);
    };
    template <class Action>
    static constexpr Kind inPlace{[](void* at) { (*static_cast<Action*>(at))(); },
                                  [](void* from, void* to) {
                                      new (to) Action(std::move(*static_cast<Action*>(from)));
                                      static_cast<Action*>(from)->~Action();
                                  },
                                  [](void* at) { static_cast<Action*>(at)->~Action(); }};
    // A move hands over just the pointer, so the callable stays where it is and the old slot needs
    // no destruction.
    template <class Action>
    static constexpr Kind onHeap{[](void* at) { (**static_cast<Action**>(at))(); },
                                 [](void* from, void* to) { new (to) Action*(*static_cast<Action**>(from)); },
                                 [](void* at) { delete *static_cast<Action**>(at); }};

    // Expects this object to be empty, and leaves the other empty so that its destructor does
    // nothing.
    void Take(TaskAction& other) {
        _kind = std::exchange(other._kind, nullptr);
        if (_kind) _kind->move(other._storage, _storage);
    }
    void Clear() {
        if (_kind) std::exchange(_kind, nullptr)->destroy(_storage);
    }

    alignas(std::max_align_t) std::byte _storage[48];
    const Kind* _kind = nullptr;
};

}  // namespace match3

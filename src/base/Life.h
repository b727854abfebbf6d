#pragma once
#include <cstdint>
#include <utility>

// Says whether its owner is still there. Every engine object, component, view and controller has one as the member
// `life`; whatever others may hold or call later is guarded by it. Main thread only.
class Life {
public:
    struct Id {
        uint32_t slot = 0, turn = 0;  // turn 0: an id that nobody has ever had
        bool operator==(const Id&) const = default;
    };

    Life();
    ~Life() { End(); }
    Life(const Life&) = delete;
    Life& operator=(const Life&) = delete;

    void End();  // the owner counts as gone from now on; its memory may stay for long
    Id id() const { return _id; }
    static bool Alive(Id id);

private:
    Id _id;
};

// A callback that does nothing once its owner has gone: for tweens, delayed calls, requests.
template <class Owner, class F>
auto While(Owner* owner, F f) {
    return [id = owner->life.id(), f = std::move(f)](auto&&... args) mutable {
        if (Life::Alive(id)) f(std::forward<decltype(args)>(args)...);
    };
}

#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "base/InstanceOf.h"
#include "engine/Math.h"
#include "engine/scene/Ref.h"

namespace engine {

class Object;

enum class Ease : uint8_t { Linear, InQuad, OutQuad, InOutQuad, InSine, OutSine, InOutSine, InBack, OutBack };
// The eased part for a part of the time, both from 0 to 1; InBack goes below 0, OutBack above 1.
float Eased(Ease ease, float part, float overshoot = 1.70158f);

// A value on its way to another, or a call at a later time. It begins by itself in the frame in which it was made, and
// reads its start value only when it first runs. This is a handle, copied like a pointer: once the tween has ended it
// answers "completed", and everything else does nothing.
//
//     ScaleTo(button, 1.1f, 0.2f).SetEase(Ease::OutBack).OnComplete(While(this, [this] { Shown(); }));
class Tween {
public:
    using Action = std::function<void()>;
    struct Node;  // the tween itself, to which the handle points
    Tween() = default;

    Tween& SetEase(Ease ease, float overshoot = 1.70158f);  // how the value moves; without this by Ease::OutQuad
    Tween& SetDelay(float seconds);
    Tween& SetLoops(int times, bool backAndForth);  // repeats a single tween, not a sequence; -1: for ever
    Tween& SetUnscaled();  // the tween follows real time, also when the game's time is slower or stands still
    Tween& OnComplete(Action action);  // calls this at the end, in place of the action set before
    template <class Owner>
    Tween& SetOwner(Owner* owner) {  // the tween ends with its owner, without its OnComplete
        return SetOwner(owner->life.id());
    }
    Tween& SetOwner(Life::Id owner);
    Tween& SetTarget(const Object& target);  // names the object that the tween changes, for Tweens::KillThoseOf

    void Pause();  // stops the tween for a while; one inside a sequence stops with the whole
    void Play();
    void Kill();      // ends the tween where it is, without its OnComplete
    void Complete();  // jumps to the end; calls that are still to come run now, in their order
    bool IsCompleted() const { return !_node; }

protected:
    friend class Tweens;
    explicit Tween(Node* node);
    Ref<Node> _node;
};

// Several tweens on one line of time. What is put into it no longer runs by itself.
class Sequence : public Tween {
public:
    Sequence();
    Sequence& Append(Tween tween);  // puts the tween behind all others
    Sequence& Join(Tween tween);    // has the tween begin together with the one that was appended last
    Sequence& Insert(float at, Tween tween);
    Sequence& AppendInterval(float seconds);
    Sequence& AppendCall(Action action);
    Sequence& InsertCall(float at, Action action);
};

// `apply` gets the eased part, in each frame from 0 to 1.
Tween Animate(float seconds, std::function<void(float part)> apply);
Tween DelayedCall(float seconds, Tween::Action action);

// Goes on when what it changes has gone, unless it has an owner: without one `get` should throw then.
template <class T>
Tween Animate(std::function<T()> get, std::function<void(T)> set, T to, float seconds) {
    return Animate(seconds,
                   [get = std::move(get), set = std::move(set), to, from = T(), begun = false](float part) mutable {
                       if (!std::exchange(begun, true)) from = get();
                       set(Lerp(from, to, part));
                   });
}

// These end with their object. Positions, angles and scales are relative to its parent.
Tween MoveTo(Object& object, Vec3 position, float seconds);
Tween MoveXTo(Object& object, float x, float seconds);
Tween MoveYTo(Object& object, float y, float seconds);
Tween RotateTo(Object& object, float degrees, float seconds);
Tween ScaleTo(Object& object, Vec3 scale, float seconds);
Tween ScaleTo(Object& object, float scale, float seconds);
// Moves the object at an even speed on a smooth curve from where it is through all the points.
Tween MoveAlong(Object& object, std::vector<Vec2> points, float seconds);

// Takes all tweens on, once a frame.
class Tweens {
public:
    Tweens();
    ~Tweens();
    void Run();

    // Ends the tweens of this object and of all below it, also inside sequences.
    static void KillThoseOf(const Object& object);

    static Tween Start(std::unique_ptr<Tween::Node> node);
    static std::unique_ptr<Tween::Node> Take(Tween tween);  // gives the tween to a sequence, which runs it from now on

private:
    InstanceOf<Tweens> _instance{this};
    std::vector<std::unique_ptr<Tween::Node>> _running;
};

}  // namespace engine

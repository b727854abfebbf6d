/*
 * Runs tweens as a list of nodes that can hold other nodes. Animate makes a node and Tweens::Start
 * puts it in the list; a sequence takes it out again and owns it as a part. Tweens::Run moves each
 * node on through GoTo, which handles delay, end and completion; Show turns the time into an eased
 * part, and ShowParts passes time on to the parts. Ending a node only ends its Life, and the list
 * frees it after the run, so its functions may kill it while they run.
 */
#include "engine/motion/Tween.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>
#include <optional>
#include <stdexcept>

#include "engine/Clock.h"
#include "engine/Guard.h"
#include "engine/motion/DropEnded.h"
#include "engine/motion/Path.h"
#include "engine/scene/Object.h"

namespace engine {

float Eased(Ease ease, float t, float overshoot) {
    constexpr float quarter = std::numbers::pi_v<float> / 2;
    switch (ease) {
        case Ease::Linear: return t;
        case Ease::InQuad: return t * t;
        case Ease::OutQuad: return t * (2 - t);
        case Ease::InOutQuad: return t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
        case Ease::InSine: return 1 - std::cos(t * quarter);
        case Ease::OutSine: return std::sin(t * quarter);
        case Ease::InOutSine: return (1 - std::cos(t * quarter * 2)) / 2;
        // With an overshoot of 1.7 it is -0.0875 at 0.5: it draws back before it goes.
        case Ease::InBack: return t * t * ((overshoot + 1) * t - overshoot);
        case Ease::OutBack: return 1 - Eased(Ease::InBack, 1 - t, overshoot);
    }
    return t;
}

constexpr double TimeRounding = 1e-5;  // of the sums of many frames

// A tween, a call or a sequence. Its time counts from its own beginning, the delay included.
struct Tween::Node {
    Life life;
    Life::Id owner;
    Ref<const Object> target;
    float delay = 0, seconds = 0;
    int loops = 1;
    bool backAndForth = false, unscaled = false, paused = false;
    Ease ease = Ease::OutQuad;
    float overshoot = 0;
    int madeInFrame = Clock::Instance().Frame();
    double time = 0;
    std::function<void(float)> apply;
    Action onComplete;

    struct Part {
        double begin;
        std::unique_ptr<Node> node;
    };
    std::vector<Part> parts;  // of a sequence, in the order in which they were put in
    // Where the last Append began; Join puts its tween there too.
    double lastAppended = 0;

    bool Alive() const { return Life::Alive(life.id()); }

    double Length() const {  // of one loop
        double length = static_cast<double>(seconds);
        for (auto& part : parts) length = std::max(length, part.begin + part.node->End());
        return length;
    }
    bool IsEndless() const { return loops < 0; }
    double End() const {
        // A delay of 1, a length of 2 and 3 loops end at 7.
        return IsEndless() ? std::numeric_limits<double>::infinity() : static_cast<double>(delay) + Length() * loops;
    }

    // When the next call may come.
    double NextCall() const {
        double next = End();
        // Only in a linear sequence do the parts' times match its own; with another ease only its
        // end is known.
        if (ease == Ease::Linear)
            for (auto& part : parts)
                if (part.node->Alive())
                    next = std::min(next, static_cast<double>(delay) + part.begin + part.node->NextCall());
        return next;
    }

    void GoTo(double to) {
        if (!Alive()) return;
        // An owner that is gone ends the tween without a last value or a call; `turn` 0 stands for
        // no owner.
        if (owner.turn != 0 && !Life::Alive(owner)) return life.End();
        const double end = End();
        const bool ends = to + TimeRounding >= end;
        time = ends ? end : to;
        if (time >= static_cast<double>(delay) && !Guarded([&] { Show(time - static_cast<double>(delay)); }))
            life.End();
        // `apply` may have killed the tween or thrown, and then `onComplete` isn't called.
        if (!ends || !Alive()) return;
        // Ended before the call, so that a Complete from inside it can't run it twice.
        life.End();
        if (onComplete) Guarded(std::exchange(onComplete, {}));
    }

    void Show(double at) {
        const double length = Length();
        // Without a length it is at its end at once, which avoids a division by 0.
        double part = 1;
        if (length > 0) {
            // At 6 with a length of 2 and 3 loops, `done` is 3 but the loop stays 2, so the part
            // is 1 and not 0.
            const double done = std::floor(at / length), loop = IsEndless() ? done : std::min(done, loops - 1.0);
            part = at / length - loop;
            // Loops count from 0, so the odd ones run back.
            if (backAndForth && std::fmod(loop, 2) == 1) part = 1 - part;
        }
        const float eased = Eased(ease, static_cast<float>(part), overshoot);
        if (apply) apply(eased);
        if (!parts.empty()) ShowParts(ease == Ease::Linear ? at : static_cast<double>(eased) * length);
    }

    // From call to call, so that each finds everything as it is at its time.
    void ShowParts(double to) {
        // Each pass stops at the earliest call after `at`. With a call at 1 and `to` at 1.5, the
        // parts go to 1 first, then to 1.5. Starting at -1 lets calls at 0 count, and taking only
        // later ones makes the loop move on.
        for (double at = -1; at < to && Alive();) {
            double next = to;
            for (auto& part : parts) {
                const double call = part.begin + part.node->NextCall();
                if (part.node->Alive() && call > at) next = std::min(next, call);
            }
            at = next;
            // A call may end the sequence, so Alive is asked before each part.
            for (size_t i = 0; i < parts.size() && Alive(); ++i)
                if (parts[i].begin <= at) parts[i].node->GoTo(at - parts[i].begin);
        }
    }
};

Tween::Tween(Node* node) : _node(node) {}

Tween& Tween::SetEase(Ease ease, float overshoot) {
    // Without a node the call does nothing and can still be chained; the other setters work alike.
    if (Node* node = _node.Get()) node->ease = ease, node->overshoot = overshoot;
    return *this;
}
Tween& Tween::SetDelay(float seconds) {
    if (Node* node = _node.Get()) node->delay = seconds;
    return *this;
}
Tween& Tween::SetLoops(int times, bool backAndForth) {
    if (Node* node = _node.Get()) node->loops = times, node->backAndForth = backAndForth;
    return *this;
}
Tween& Tween::SetUnscaled() {
    if (Node* node = _node.Get()) node->unscaled = true;
    return *this;
}
Tween& Tween::SetOwner(Life::Id owner) {
    if (Node* node = _node.Get()) node->owner = owner;
    return *this;
}
Tween& Tween::SetTarget(const Object& target) {
    if (Node* node = _node.Get()) node->target = &target;
    return *this;
}
Tween& Tween::OnComplete(Action action) {
    if (Node* node = _node.Get()) node->onComplete = std::move(action);
    return *this;
}

void Tween::Pause() {
    if (Node* node = _node.Get()) node->paused = true;
}
void Tween::Play() {
    if (Node* node = _node.Get()) node->paused = false;
}
void Tween::Kill() {
    if (Node* node = _node.Get()) node->life.End();
}
void Tween::Complete() {
    Node* node = _node.Get();
    if (!node) return;
    if (node->IsEndless()) node->loops = 1;  // the end of the loop that runs
    // Shows the last value and calls `onComplete` like a normal end, even while paused.
    node->GoTo(node->End());
}

// Linear, so that the parts' times pass evenly and NextCall can look into them.
Sequence::Sequence() : Tween(Tweens::Start(std::make_unique<Node>())) { SetEase(Ease::Linear); }

Sequence& Sequence::Insert(float at, Tween tween) {
    _node->parts.push_back({static_cast<double>(at), Tweens::Take(tween)});
    return *this;
}
Sequence& Sequence::Append(Tween tween) {
    // The length is read before the tween goes in: after 2 seconds of parts, the new one begins at
    // 2.
    _node->lastAppended = _node->Length();
    return Join(tween);
}
Sequence& Sequence::Join(Tween tween) {
    _node->parts.push_back({_node->lastAppended, Tweens::Take(tween)});
    return *this;
}
Sequence& Sequence::AppendInterval(float seconds) { return Append(Animate(seconds, {})); }
Sequence& Sequence::AppendCall(Action action) { return Append(DelayedCall(0, std::move(action))); }
Sequence& Sequence::InsertCall(float at, Action action) { return Insert(at, DelayedCall(0, std::move(action))); }

Tween Animate(float seconds, std::function<void(float part)> apply) {
    auto node = std::make_unique<Tween::Node>();
    node->seconds = seconds;
    node->apply = std::move(apply);
    return Tweens::Start(std::move(node));
}

Tween DelayedCall(float seconds, Tween::Action action) { return Animate(seconds, {}).OnComplete(std::move(action)); }

template <class T>
static Tween AnimateTransform(Object& object, T (*get)(Transform&), void (*set)(Transform&, T), T to, float seconds) {
    // The raw pointer can be kept because the owner set below ends the tween with the object, and
    // GoTo checks that before `apply`.
    Transform* transform = &object.transform;
    return Animate<T>([=] { return get(*transform); }, [=](T value) { set(*transform, value); }, to, seconds)
        .SetOwner(&object)
        .SetTarget(object);
}

Tween MoveTo(Object& object, Vec3 position, float seconds) {
    return AnimateTransform<Vec3>(
        object, [](Transform& t) { return t.Position(); }, [](Transform& t, Vec3 p) { t.SetPosition(p); }, position,
        seconds);
}
Tween MoveXTo(Object& object, float x, float seconds) {
    return AnimateTransform<float>(
        object, [](Transform& t) { return t.Position().x; },
        [](Transform& t, float to) {
            // The other axes are read anew at each step, so a MoveYTo can run beside it.
            t.SetPosition({to, t.Position().y, t.Position().z});
        },
        x, seconds);
}
Tween MoveYTo(Object& object, float y, float seconds) {
    return AnimateTransform<float>(
        object, [](Transform& t) { return t.Position().y; },
        [](Transform& t, float to) {
            t.SetPosition({t.Position().x, to, t.Position().z});
        },
        y, seconds);
}
Tween RotateTo(Object& object, float degrees, float seconds) {
    return AnimateTransform<float>(
        object, [](Transform& t) { return t.Rotation(); }, [](Transform& t, float to) { t.SetRotation(to); }, degrees,
        seconds);
}
Tween ScaleTo(Object& object, Vec3 scale, float seconds) {
    return AnimateTransform<Vec3>(
        object, [](Transform& t) { return t.Scale(); }, [](Transform& t, Vec3 to) { t.SetScale(to); }, scale, seconds);
}
Tween ScaleTo(Object& object, float scale, float seconds) { return ScaleTo(object, {scale, scale, scale}, seconds); }

Tween MoveAlong(Object& object, std::vector<Vec2> points, float seconds) {
    auto move = [transform = &object.transform, points = std::move(points),
                 path = std::optional<Path>()](float part) mutable {
        // Built at the first step, so that the path starts where the object is after any delay.
        if (!path) {
            points.insert(points.begin(), transform->Position().xy());
            path.emplace(points);
        }
        transform->SetPosition({path->At(part), transform->Position().z});
    };
    return Animate(seconds, std::move(move)).SetOwner(&object).SetTarget(object);
}

Tweens::Tweens() = default;
Tweens::~Tweens() = default;

Tween Tweens::Start(std::unique_ptr<Tween::Node> node) {
    Tween tween(node.get());
    InstanceOf<Tweens>::Current()->_running.push_back(std::move(node));
    return tween;
}

std::unique_ptr<Tween::Node> Tweens::Take(Tween tween) {
    auto& running = InstanceOf<Tweens>::Current()->_running;
    // Moving the node out leaves an empty place instead of erasing it, since Run may be going
    // through the list by index.
    for (size_t i = running.size(); i-- > 0;)
        if (running[i] && running[i].get() == tween._node.Get()) return std::move(running[i]);
    throw std::logic_error("this tween has ended, or is part of a sequence already");
}

static void KillThoseOf(const Object& object, Tween::Node& node) {
    if (node.target && node.target->IsBelow(object)) node.life.End();
    // Parts have targets of their own, so one can end while its sequence goes on.
    for (auto& part : node.parts) KillThoseOf(object, *part.node);
}

void Tweens::KillThoseOf(const Object& object) {
    for (auto& node : InstanceOf<Tweens>::Current()->_running)
        if (node) engine::KillThoseOf(object, *node);
}

void Tweens::Run() {
    const Clock& clock = Clock::Instance();
    // Handlers may start tweens, which grow the list; those beyond `n` wait for the next run.
    for (size_t i = 0, n = _running.size(); i < n; ++i) {
        Tween::Node* node = _running[i].get();
        if (!node || node->paused) continue;
        const float delta = node->unscaled ? clock.UnscaledDelta() : clock.Delta();
        // A tween gains no time in the frame that made it, so without a delay it first shows its
        // beginning.
        node->GoTo(node->time + (node->madeInFrame == clock.Frame() ? 0 : static_cast<double>(delta)));
    }
    DropEnded(_running, [](const Tween::Node& node) { return !node.Alive(); });
}

}  // namespace engine

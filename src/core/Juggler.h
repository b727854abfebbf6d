#pragma once
#include "base/Event.h"
#include "core/Action.h"
#include "engine/motion/Routine.h"
#include "engine/scene/Component.h"

namespace core {

struct AppQuitUtil {
    static inline bool isAppQuitting = false;
};

// The one frame hub: per-frame work, routines, delayed calls and hand-offs from other threads all pass through it. An
// object of the world carries it as a component; handlers may be added before that, and are called in the order in
// which they came. One that throws ends that step of the frame.
class Juggler final : public engine::Component {
public:
    using Coroutine = engine::Routines::Handle;

    Juggler();
    ~Juggler() override;
    static void Execute();  // from now on routines and delayed calls may be used

    // A handler is called until its subscription is dropped. In each frame: updates, animations, what other threads
    // have queued; then, after all motion, late updates.
    [[nodiscard]] static Subscription AddUpdateHandler(Action update);
    [[nodiscard]] static Subscription AddAnimateHandler(std::function<void(float seconds)> advanceTime);
    [[nodiscard]] static Subscription AddLateUpdateHandler(Action lateUpdate);
    [[nodiscard]] static Subscription AddPauseHandler(std::function<void(bool paused)> onPause);
    [[nodiscard]] static Subscription AddFocusHandler(std::function<void(bool hasFocus)> onFocus);
    [[nodiscard]] static Subscription AddQuitHandler(Action onQuit);

    // All of these throw before Execute, and do nothing once the hub is gone. With an owner they end when it does.
    static Coroutine StartCoroutine(engine::Routine routine);
    template <class Owner>
    static Coroutine StartCoroutine(Owner* owner, engine::Routine routine) {
        return StartFor(owner->life.id(), std::move(routine));
    }
    static void StopCoroutine(Coroutine coroutine);

    static void Invoke(float delay, Action action);  // in seconds of game time; in a later frame, even for 0
    template <class Owner>
    static void Invoke(Owner* owner, float delay, Action action) {
        StartCoroutine(owner, CallLater(delay, std::move(action)));
    }
    // At the end of this frame for 0, of the next one for 1.
    static void InvokeAfterWaitFrame(Action action, int frameCount);
    template <class Owner>
    static void InvokeAfterWaitFrame(Owner* owner, Action action, int frameCount) {
        StartCoroutine(owner, CallAfterFrames(std::move(action), frameCount));
    }

    // Runs the action on the main thread; may be called from any thread.
    static void EnqueueInMainThread(Action action);
    static void EnqueueInMainThread(engine::Routine routine);  // starts the routine on the main thread; from any thread

private:
    void Update() override;
    void LateUpdate() override;
    static bool CheckIfUsable();
    static Coroutine StartFor(Life::Id owner, engine::Routine routine);
    static engine::Routine CallLater(float delay, Action action);
    static engine::Routine CallAfterFrames(Action action, int frameCount);

    Subscriptions _device;
};

}  // namespace core

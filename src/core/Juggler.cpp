/*
 * Passes the engine's frame, pause, focus and quit events on to handlers, and starts coroutines
 * and queued actions. All state sits in one hub that is never destroyed, so handlers can be added
 * without a component. Coroutines need more: a living Juggler on which Execute has run.
 */
#include "core/Juggler.h"

#include <mutex>
#include <queue>
#include <stdexcept>

#include "engine/motion/Frame.h"

namespace core {

namespace {

// Handlers outlive the hub's component, and may come before it.
struct HubState {
    Event<> update, lateUpdate, quit;
    Event<float> animate;
    Event<bool> pause, focus;

    Juggler* component = nullptr;
    bool isStarted = false, isDestroyed = false;

    std::recursive_mutex lock;  // of the queue; entries run under it, and may add others
    std::queue<Action> mainThreadQueue;
};

HubState& Hub() {
    static auto& state = *new HubState;
    return state;
}

void DrainMainThreadQueue() {
    auto& queue = Hub().mainThreadQueue;
    std::lock_guard lock(Hub().lock);
    while (!queue.empty()) {
        // Taken off the queue before it runs, so an action that throws isn't run again, and the
        // rest wait for the next drain. What an action adds is still run in this one.
        Action action = std::move(queue.front());
        queue.pop();
        action();
    }
}

}  // namespace

Juggler::Juggler() {
    if (Hub().component) throw std::logic_error("There must be only one Juggler!");
    Hub().component = this;
    // A new Juggler may follow a destroyed one, but needs its own Execute.
    Hub().isDestroyed = false;
    auto& frame = engine::Frame::Instance();
    _device += frame.onPause.Add([](bool paused) { Hub().pause(paused); });
    _device += frame.onFocus.Add([](bool hasFocus) { Hub().focus(hasFocus); });
    _device += frame.onQuit.Add([] {
        // Set before the handlers run, so that they already see it.
        AppQuitUtil::isAppQuitting = true;
        Hub().quit();
    });
}

Juggler::~Juggler() {
    Hub().component = nullptr;
    Hub().isStarted = false;
    Hub().isDestroyed = true;
}

void Juggler::Execute() { Hub().isStarted = true; }

Subscription Juggler::AddUpdateHandler(Action update) { return Hub().update.Add(std::move(update)); }
Subscription Juggler::AddAnimateHandler(std::function<void(float)> advanceTime) {
    return Hub().animate.Add(std::move(advanceTime));
}
Subscription Juggler::AddLateUpdateHandler(Action lateUpdate) { return Hub().lateUpdate.Add(std::move(lateUpdate)); }
Subscription Juggler::AddPauseHandler(std::function<void(bool)> onPause) { return Hub().pause.Add(std::move(onPause)); }
Subscription Juggler::AddFocusHandler(std::function<void(bool)> onFocus) { return Hub().focus.Add(std::move(onFocus)); }
Subscription Juggler::AddQuitHandler(Action onQuit) { return Hub().quit.Add(std::move(onQuit)); }

void Juggler::Update() {
    Hub().update();
    Hub().animate(engine::Clock::Instance().Delta());
    // Comes last, so what the handlers above enqueue still runs in this Update.
    DrainMainThreadQueue();
}

void Juggler::LateUpdate() { Hub().lateUpdate(); }

// After the component's end the answer is a quiet false, and late calls do nothing; a call before
// Execute is an error and throws.
bool Juggler::CheckIfUsable() {
    if (Hub().isDestroyed) return false;
    if (!Hub().isStarted || !Hub().component) throw std::logic_error("Juggler is not started yet!");
    return true;
}

Juggler::Coroutine Juggler::StartFor(Life::Id owner, engine::Routine routine) {
    if (!CheckIfUsable()) return {};
    return engine::Frame::Instance().routines.Start(owner, std::move(routine));
}

Juggler::Coroutine Juggler::StartCoroutine(engine::Routine routine) {
    // The check comes first because it proves that `component` isn't null.
    return CheckIfUsable() ? StartFor(Hub().component->life.id(), std::move(routine)) : Coroutine();
}

void Juggler::StopCoroutine(Coroutine coroutine) {
    if (CheckIfUsable()) engine::Frame::Instance().routines.Stop(coroutine);
}

// The action is taken by value, so the coroutine keeps its own while it waits; a reference could
// dangle.
engine::Routine Juggler::CallLater(float delay, Action action) {
    co_await engine::Seconds(delay);
    action();
}

engine::Routine Juggler::CallAfterFrames(Action action, int frameCount) {
    // Counts up to and including frameCount: 0 waits for one frame end, 2 for three.
    for (int counter = 0; counter <= frameCount; ++counter) co_await engine::FrameEnd();
    action();
}

void Juggler::Invoke(float delay, Action action) { StartCoroutine(CallLater(delay, std::move(action))); }
void Juggler::InvokeAfterWaitFrame(Action action, int frameCount) {
    StartCoroutine(CallAfterFrames(std::move(action), frameCount));
}

void Juggler::EnqueueInMainThread(Action action) {
    std::lock_guard lock(Hub().lock);
    Hub().mainThreadQueue.push([action = std::move(action)] {
        // Checked when the entry runs, not when it is added, as the component may go in between.
        if (CheckIfUsable()) action();
    });
}

void Juggler::EnqueueInMainThread(engine::Routine routine) {
    // std::function needs a callable that can be copied, so the routine waits behind a shared
    // pointer. It is moved out on running, so the entry serves once.
    EnqueueInMainThread(
        [waiting = std::make_shared<engine::Routine>(std::move(routine))] { StartCoroutine(std::move(*waiting)); });
}

}  // namespace core

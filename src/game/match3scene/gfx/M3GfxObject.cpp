/*
 * Runs clips on pooled display objects, with a delay before them and a callback after them if
 * wanted. The play methods pack their arguments into a Command; PerformAnimCommand waits out the
 * delay, and Begin starts the clip and watches for its end. Both waits share the subscription in
 * _awaiter, so a new command cancels the pending one together with its callback. The pools below
 * clone a template and wrap the clone.
 */
#include "game/match3scene/gfx/M3GfxObject.h"

#include "core/Juggler.h"
#include "engine/Clock.h"
#include "engine/Random.h"

namespace game::match3scene {

M3GfxObject::~M3GfxObject() {
    // The display may be gone already; the reference then gives null and there is nothing left to
    // destroy.
    if (engine::Object* display = _display.Get()) engine::Destroy(display);
}

void M3GfxImage::ClearForPool() {
    for (engine::Animator* animator : Display().GetAllInChildren<engine::Animator>()) {
        // Starts the current state again and applies it at once, so that the next user doesn't get
        // the image in the middle of a clip.
        animator->Play(std::string(animator->Playing()));
        animator->Evaluate();
    }
}

void M3GfxAnimation::PerformAnimCommand(Command command) {
    _awaiter = nullptr;
    // Without a delay the clip starts within this call. With 0.5, what was shown before stays
    // until the frame times add up to half a second.
    if (command.delay <= 0) return Begin(command);
    _awaiter = core::Juggler::AddUpdateHandler([this, command]() mutable {
        command.delay -= engine::Clock::Instance().Delta();
        if (command.delay <= 0) Begin(command);
    });
}

void M3GfxAnimation::Begin(Command& command) {
    _awaiter = nullptr;
    Play(command);
    if (!WaitsForEnd(command)) return;
    _awaiter = core::Juggler::AddUpdateHandler([this, onDone = std::move(command.onDone), passed = 0.f]() mutable {
        passed += engine::Clock::Instance().Delta();
        if (!HasEnded(passed)) return;
        Stop();
        // Cleared before the callback, which may start another clip on this animation; clearing
        // afterwards would cancel that clip's own wait.
        _awaiter = nullptr;
        if (auto done = std::move(onDone)) done(*this);
    });
}

void M3GfxAnimation::ClearForPool() {
    // Otherwise a waiting clip or callback could still act on the animation after the pool has
    // handed it to somebody else.
    _awaiter = nullptr;
    Stop();
}

void M3GfxAnimation::PlayLoop(std::string stateName, float speedCoef, bool fromRandomPosition,
                              float crossfadeDuration) {
    PlayLoopFromPos(std::move(stateName), fromRandomPosition ? engine::random::Between(0, 1) : 0, speedCoef,
                    crossfadeDuration);
}

void M3GfxAnimation::PlayLoopFromPos(std::string stateName, float normalizedStartTime, float speedCoef,
                                     float crossfadeDuration) {
    PerformAnimCommand({.stateName = std::move(stateName),
                        .mode = PlayMode::Loop,
                        .speedCoef = speedCoef,
                        .normalizedStartTime = normalizedStartTime,
                        .crossfadeDuration = crossfadeDuration});
}

void M3GfxAnimation::PlayLoopWithRandomSpeed(std::string stateName, float maxSpeedRatio, bool fromRandomPosition,
                                             float crossfadeDuration) {
    PlayLoop(std::move(stateName), RandomizeSpeedCoef(maxSpeedRatio), fromRandomPosition, crossfadeDuration);
}

// A ratio of 1.25 gives speeds from 0.8 to 1.25, and 1 leaves the speed as it is. Below 1 the
// bounds would change places, and 0 would divide by zero.
float M3GfxAnimation::RandomizeSpeedCoef(float maxRatio) { return engine::random::Between(1 / maxRatio, maxRatio); }

void M3GfxAnimation::PlayOnce(std::string stateName, Done onDone, float speedCoef, float crossfadeDuration,
                              float delay) {
    PerformAnimCommand({.stateName = std::move(stateName),
                        .speedCoef = speedCoef,
                        .onDone = std::move(onDone),
                        .crossfadeDuration = crossfadeDuration,
                        .delay = delay});
}

// The release hangs on the callback: another command before the end drops it, and whoever gave
// that command then has to see to the release.
void M3GfxAnimation::PlayOnceAndRelease(std::string stateName, float speedCoef, float crossfadeDuration, float delay) {
    PlayOnce(
        std::move(stateName), [](M3GfxAnimation& animation) { animation.Release(); }, speedCoef, crossfadeDuration,
        delay);
}

void M3GfxAnimation::GotoAndStop(std::string stateName, float normalizedTime) {
    PerformAnimCommand(
        {.stateName = std::move(stateName), .mode = PlayMode::Stay, .normalizedStartTime = normalizedTime});
}

// The animator is looked up during construction, so an unfit template throws when the instance is
// made and not when a clip is first played.
ByAnimatorM3GfxAnimation::ByAnimatorM3GfxAnimation(engine::Object& display)
    : M3GfxAnimation(display), _animator([&]() -> engine::Animator& {
          if (auto* animator = display.Get<engine::Animator>()) return *animator;
          throw std::logic_error("template '" + display.name + "' has no Animator on its root");
      }()) {}

void ByAnimatorM3GfxAnimation::Play(const Command& command) {
    _animator.SetEnabled(command.mode != PlayMode::Stay);
    const std::string state = command.stateName.empty() ? "default" : command.stateName;
    // A crossfade doesn't use normalizedStartTime; a start position takes effect only with a
    // duration of 0.
    if (command.crossfadeDuration != 0)
        _animator.CrossFade(state, command.crossfadeDuration);
    else
        _animator.Play(state, command.normalizedStartTime);
    _animator.SetSpeed(command.speedCoef);
    // Applies the pose now, which a still picture depends on, as its animator has just been
    // disabled.
    if (command.mode != PlayMode::Loop) _animator.Evaluate();
}

std::unique_ptr<M3GfxImage> M3GfxImagePool::CreateNewInstance(engine::Object& parent) {
    engine::Object& clone = _source->Instantiate(parent);
    if (_init) _init(clone);
    return std::make_unique<M3GfxImage>(clone);
}

std::unique_ptr<M3GfxAnimation> M3GfxAnimationPool::CreateNewInstance(engine::Object& parent) {
    engine::Object& clone = _source->Instantiate(parent);
    // Runs for a new clone only, before its wrapper is made, so a wrapper that looks for
    // components finds the prepared object.
    if (_init) _init(clone);
    return CreateM3GfxAnimationInstance(clone);
}

}  // namespace game::match3scene

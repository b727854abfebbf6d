#pragma once
#include <functional>
#include <memory>
#include <string>

#include "base/Event.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Template.h"
#include "game/match3scene/gfx/M3Pool.h"

namespace game::match3scene {

using TemplatePtr = std::shared_ptr<const engine::Template>;

// A copy of a template that comes from a pool. Its objects go when the pool's do.
class M3GfxObject : public IM3PoolableGo {
public:
    explicit M3GfxObject(engine::Object& display) : _display(&display) {}
    ~M3GfxObject() override;

    Life life;
    engine::Object& Display() override { return *_display; }
    void MoveTo(engine::Vec3 position) { _display->transform.SetPosition(position); }

private:
    engine::Ref<engine::Object> _display;
};

class M3GfxImage final : public M3GfxObject {
public:
    using M3GfxObject::M3GfxObject;
    void ClearForPool() override;  // what moves in it by itself begins anew with its next use
};

// Something that plays. A new command takes the place of the one before, whose `onDone` isn't called then.
class M3GfxAnimation : public M3GfxObject {
public:
    enum class PlayMode { Loop, Once, Stay };
    using Done = std::function<void(M3GfxAnimation&)>;
    struct Command {
        std::string stateName = {};  // the clip to play; empty: "default"
        PlayMode mode = PlayMode::Once;
        float speedCoef = 1;
        float normalizedStartTime = 0;
        Done onDone = {};
        float crossfadeDuration = 0;  // how long the old pose takes to become the new one, in seconds like the delay
        float delay = 0;
    };
    using M3GfxObject::M3GfxObject;

    void PerformAnimCommand(Command command);

    void PlayLoop(std::string stateName = {}, float speedCoef = 1, bool fromRandomPosition = false,
                  float crossfadeDuration = 0);
    void PlayLoopFromPos(std::string stateName, float normalizedStartTime, float speedCoef = 1,
                         float crossfadeDuration = 0);
    // So that many of a kind don't move in step: from so many times slower to so many times faster.
    void PlayLoopWithRandomSpeed(std::string stateName, float maxSpeedRatio, bool fromRandomPosition = false,
                                 float crossfadeDuration = 0);
    static float RandomizeSpeedCoef(float maxRatio);
    void PlayOnce(std::string stateName, Done onDone = {}, float speedCoef = 1, float crossfadeDuration = 0,
                  float delay = 0);
    void PlayOnceAndRelease(std::string stateName = {}, float speedCoef = 1, float crossfadeDuration = 0,
                            float delay = 0);
    void GotoAndStop(std::string stateName, float normalizedTime = 0);

    void ClearForPool() override;

protected:
    // Begins; afterwards `HasEnded` is asked in each frame if that is wanted.
    virtual void Play(const Command& command) = 0;
    virtual bool WaitsForEnd(const Command& command) const = 0;
    virtual bool HasEnded(float passed) const = 0;
    virtual void Stop() = 0;

private:
    void Begin(Command& command);

    Subscription _awaiter;  // waits for the end of the delay, then for that of the clip
};

// Switched on for a fixed time: for what plays by itself.
class ByActivationM3GfxAnimation final : public M3GfxAnimation {
public:
    ByActivationM3GfxAnimation(engine::Object& display, float duration) : M3GfxAnimation(display), _duration(duration) {
        display.SetActive(false);  // off until it plays: it may have to wait
    }

private:
    void Play(const Command& command) override { Display().SetActive(command.mode != PlayMode::Stay); }
    bool WaitsForEnd(const Command& command) const override { return static_cast<bool>(command.onDone); }
    bool HasEnded(float passed) const override { return passed >= _duration; }
    void Stop() override { Display().SetActive(false); }

    float _duration;
};

// Plays the clips of the animator on its root object, and keeps the last pose.
class ByAnimatorM3GfxAnimation final : public M3GfxAnimation {
public:
    explicit ByAnimatorM3GfxAnimation(engine::Object& display);

private:
    void Play(const Command& command) override;
    bool WaitsForEnd(const Command& command) const override { return command.mode == PlayMode::Once; }
    bool HasEnded(float) const override { return _animator.Time() >= 1; }
    void Stop() override { _animator.SetEnabled(false); }

    engine::Animator& _animator;
};

using CloneInit = std::function<void(engine::Object& clone)>;  // called for every new copy

class M3GfxImagePool final : public M3GoPool<M3GfxImage> {
public:
    explicit M3GfxImagePool(TemplatePtr source, CloneInit init = {})
        : _source(std::move(source)), _init(std::move(init)) {}

private:
    std::unique_ptr<M3GfxImage> CreateNewInstance(engine::Object& parent) override;
    TemplatePtr _source;
    CloneInit _init;
};

class M3GfxAnimationPool : public M3GoPool<M3GfxAnimation> {
public:
    explicit M3GfxAnimationPool(TemplatePtr source, CloneInit init)
        : _source(std::move(source)), _init(std::move(init)) {}

private:
    std::unique_ptr<M3GfxAnimation> CreateNewInstance(engine::Object& parent) final;
    virtual std::unique_ptr<M3GfxAnimation> CreateM3GfxAnimationInstance(engine::Object& clone) = 0;
    TemplatePtr _source;
    CloneInit _init;
};

class ByActivationM3GfxAnimationPool final : public M3GfxAnimationPool {
public:
    ByActivationM3GfxAnimationPool(TemplatePtr source, float duration, CloneInit init = {})
        : M3GfxAnimationPool(std::move(source), std::move(init)), _duration(duration) {}

private:
    std::unique_ptr<M3GfxAnimation> CreateM3GfxAnimationInstance(engine::Object& clone) override {
        return std::make_unique<ByActivationM3GfxAnimation>(clone, _duration);
    }
    float _duration;
};

class ByAnimatorM3GfxAnimationPool final : public M3GfxAnimationPool {
public:
    explicit ByAnimatorM3GfxAnimationPool(TemplatePtr source, CloneInit init = {})
        : M3GfxAnimationPool(std::move(source), std::move(init)) {}

private:
    std::unique_ptr<M3GfxAnimation> CreateM3GfxAnimationInstance(engine::Object& clone) override {
        return std::make_unique<ByAnimatorM3GfxAnimation>(clone);
    }
};

}  // namespace game::match3scene

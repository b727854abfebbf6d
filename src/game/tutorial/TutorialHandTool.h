#pragma once
#include "base/Event.h"
#include "base/InstanceOf.h"
#include "engine/motion/Animator.h"
#include "match3/core/Grid.h"

namespace game::tutorial {

// Points on the screen for what may be pointed at.
engine::Vec2 ScreenPointOf(const match3::GridPoint& boardPoint);
engine::Vec2 ScreenPointOf(const engine::Object& guiObject);  // the middle of the object on the screen
engine::Vec2 ScreenPointOfMap(engine::Vec2 mapPoint);

// A hand that shows what to do: it taps, or swipes, again and again.
class TutorialHandTool {
public:
    static constexpr float ANIMATION_PERIOD = 2;
    enum class ActionType { Tap = 0, Swipe = 1 };
    struct Gesture {
        engine::Vec2 screenPoint;
        ActionType actionType = ActionType::Tap;
        match3::GridDir dir = {};  // the direction of a swipe; none: the hand taps
    };

    static TutorialHandTool* Instance() { return InstanceOf<TutorialHandTool>::Current(); }
    ~TutorialHandTool() { HideHand(); }

    void ShowHand(const Gesture& gesture);
    void HideHand();
    const Gesture* Shown() const { return _hand ? &_gesture : nullptr; }

private:
    void AdvanceTime(float seconds);

    InstanceOf<TutorialHandTool> _instance{this};
    engine::Ref<engine::Animator> _hand;
    Gesture _gesture;
    std::string _currentAnimationName;
    float _passedTime = 0;
    Subscription _frames;
};

class TutorialArrow final : public engine::Component {
public:
    void Point(float angle, float distance);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Object> _rotator, _image;
};

// Arrows around a point, each turned by an angle and so far away from it.
class TutorialArrowTool {
public:
    static TutorialArrowTool* Instance() { return InstanceOf<TutorialArrowTool>::Current(); }
    ~TutorialArrowTool() { RemoveAllArrows(); }

    void AddArrow(engine::Vec2 screenPoint, float angle, float distance);
    void RemoveAllArrows();

private:
    InstanceOf<TutorialArrowTool> _instance{this};
    std::vector<engine::Ref<engine::Object>> _arrows;
};

}  // namespace game::tutorial

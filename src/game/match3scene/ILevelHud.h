#pragma once
#include <functional>
#include <string>
#include <vector>

#include "base/InstanceOf.h"
#include "engine/scene/Object.h"
#include "match3/core/StartBoostId.h"
#include "match3/mechs/goal/GoalMech.h"

namespace game::match3scene {

// What the board's views ask of the counters and windows around the board.
class ILevelHud {
public:
    static ILevelHud* Instance() { return InstanceOf<ILevelHud>::Current(); }
    virtual ~ILevelHud() = default;

    // What is seen around the scene: the counters, which read the round, or nothing.
    virtual void SwitchToLevel() = 0;
    virtual void SwitchToEmpty() = 0;
    virtual void ShowLevelStartOverlay(std::function<void()> onDone) = 0;

    virtual engine::Vec2 BoardPlace() const = 0;  // where the counters leave room for the board's middle, in pixels

    // Goals. What is still on its way to one isn't counted yet.
    virtual engine::Object& LowerUiLayer() = 0;  // the layer for what flies over the board and below the counters
    // The place of the goal's counter, in the world of the canvas.
    virtual engine::Vec3 GoalPosition(const match3::Goal& goal) = 0;
    virtual void IncrementFakeGoal(const match3::Goal& goal, int count) = 0;
    virtual void OnGoalProgressChanged(const match3::Goal& goal) = 0;
    // Lets the goal's counter jump for something that doesn't fly there.
    virtual void AnimateCondition(const match3::Goal& goal) = 0;

    // Turns.
    using TurnsAnswer = std::function<void(int extraTurnCount, std::vector<match3::StartBoostId> extraBoostIds)>;
    virtual void UpdateTurnCount() = 0;
    virtual void OpenOutOfTurnsWindow(int countOpened, TurnsAnswer onDone) = 0;
    virtual void CloseOutOfTurnsWindow() = 0;

    // An element would end the round. The answer comes in a later frame.
    using FailAnswer = std::function<void(bool continueSelected)>;
    virtual void OpenLevelFailByMechWindow(const match3::BaseMech& mech, FailAnswer onDone) = 0;
    virtual void CloseLevelFailByMechWindow() = 0;

    virtual void ShowPraise(const std::string& text) = 0;
    virtual void ShowNoMoves() = 0;
    virtual void ShowReshuffle() = 0;  // says that the board is shuffled now

    // The cat beside the board.
    virtual void CallDelightAnim() = 0;  // the cat is delighted: a boost tile has blown
    virtual void CallGoAwayHide() = 0;   // the cat goes away: its paw is on the board, or it speaks there
    virtual void CallGoAwayShow() = 0;
    virtual void TellSnitchBorn() = 0;  // a snitch has come: the cat may react to that after the turn

    // Magic time.
    virtual void ShowLevelComplete() = 0;  // says over the board that the level is won, for a moment
    virtual engine::Object& TurnsTransform() = 0;
    virtual void SetMagicTimeTurnsCount(int count) = 0;
    virtual void ShowMagicTimeOverlay(std::function<void()> onSkip) = 0;
    virtual void HideMagicTimeText() = 0;
    virtual void HideMagicTimeOverlay() = 0;

private:
    InstanceOf<ILevelHud> _instance{this};
};

}  // namespace game::match3scene

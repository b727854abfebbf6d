#pragma once
#include <functional>
#include <optional>
#include <string>

#include "base/InstanceOf.h"
#include "game/match3scene/StartLevelEventData.h"

namespace game::match3scene {

// What the level on the screen asks of the game around it. Nothing of it is called for a developer's start, except
// where it says so.
class ILevelGame {
public:
    static ILevelGame* Instance() { return InstanceOf<ILevelGame>::Current(); }
    virtual ~ILevelGame() = default;

    // The start.
    virtual bool IsLevelComplete(const library::LevelLibItem& level) const = 0;
    virtual void SetStartBoostExperienced(int boostId) = 0;
    virtual void OnLevelStarted(const library::LevelLibItem& level) = 0;  // the level was started once more
    // Begins a lesson for this level; says whether one plays now.
    virtual bool StartTutorial(const library::LevelLibItem& level) = 0;
    virtual int DebugSeed() const = 0;              // always called; the seed of the round, 0: any
    virtual void SetPlayedLevelSeed(int seed) = 0;  // always called
    // Always called, in place of the start. What the player gave for it is given back.
    virtual void OnLevelNotLoaded(const std::string& why) = 0;

    // The end.
    virtual void KeepWin() = 0;  // the last goal has fallen: from now on the win is the player's, however the game ends
    virtual void FinishLevel(const LevelResult& result) = 0;
    // Always called, inside the round's update: what follows from it belongs in a later frame. Answers with the level
    // to be played next, if there is one.
    using Next = std::optional<StartLevelEventData>;
    virtual void ShowAfterLevel(const LevelResult& result, std::function<void(Next)> onDone) = 0;
    virtual void TryStartLevel(const StartLevelEventData& data) = 0;  // always called
    virtual void OnMatch3ScreenDone() = 0;                            // always called: the player leaves

private:
    InstanceOf<ILevelGame> _instance{this};
};

}  // namespace game::match3scene

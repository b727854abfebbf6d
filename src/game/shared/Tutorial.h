/*
 * Numbers the events that can start a tutorial step and the things a step can point at.
 * TutorialController compares the first with the trigger of each table row, and decides by the
 * second whether a step is skipped or has to be put off.
 */
#pragma once

namespace game::shared {

// What can start a step of the tutorial.
enum class TutorialTrigger {
    None = 0,
    // Told by TutorialController itself after a step was finished in time. The step's parameter is
    // the id of the one before it.
    TutorialStepFinished = 1,
    Match3UsualLevelStarted = 2,
    MapSceneEnteredWithProgress = 3,
    // Unlike the value before it, this one also counts in
    // IsNeedSwitchToMapScreenAfterLevelComplete.
    MapSceneEnteredWithProgressForced = 4,
    Match3UsualLevelStartWindowOpen = 5,
    SetUserNameWindowOpen = 6,
    DailyWindowOpen = 7,
    LastLevel = 10,
    AutoEventSceneEnteredWithProgress = 11,
};

// What a step can point at.
enum class TutorialObject {
    None = 0,
    UsualLevelPillowOfMap = 1,
    PlayButtonOfStartLevelWindow = 2,
    BoostButtonOfInGameBoostPanel = 3,
    SlotsButtonOfMainGui = 4,
    SpinButtonAndOneBarOfSlotsWindow = 5,
    ClansButtonOfMainGui = 6,
    JoinButtonOfClansWindow = 7,
    GoalsAreaOfLevelConditionPanel = 11,
    TurnsAreaOfLevelConditionPanel = 12,
    StatueOfMap = 13,
    UncharmButtonOfStatueDescriptionWindow = 14,
    SetUserNameWindow = 15,
    StartBoostButtonOfStartLevelWindow = 16,
    FirstCellSelectionForPawBoost = 17,
    SpinButtonAndTwoBarsOfSlotsWindow = 18,
    SpinCompleteInSlotsWindow = 19,
    StatueButtonOfMainGui = 20,
    DailyWindowTakeButton = 21,
    AutoEventButtonOfMainGui = 23,
    PlayButtonOfMainGui = 25,
    ChestForLevelOfMainGui = 26,
    ChestForStarsOfMainGui = 27,
    Match3Step = 10000,
};

}  // namespace game::shared

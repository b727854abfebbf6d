/*
 * Maps each kind of tutorial object to a function that makes its controller. CreateController
 * looks the kind up in a constant table and calls the function found there, so each call gives a
 * new controller that belongs to the caller.
 */
#include "game/tutorial/TutorialObjectControllerFactory.h"

#include <algorithm>
#include <stdexcept>

#include "game/tutorial/objects/HudControllers.h"
#include "game/tutorial/objects/LevelControllers.h"
#include "game/tutorial/objects/MapControllers.h"
#include "game/tutorial/objects/WindowControllers.h"

namespace game::tutorial {
namespace {

using shared::TutorialObject;
using Made = std::unique_ptr<TutorialObjectController>;

// The constructor's arguments are template arguments, so that each instance is a function without
// parameters and fits the table as a plain pointer. Make<Wheel, true, 2>, for example, calls the
// constructor with (true, 2).
template <class T, auto... Arguments>
Made Make() {
    return std::make_unique<T>(Arguments...);
}
using Chest = ChestPanelOfMainGuiController;
using Wheel = SpinButtonAndBarsOfSlotsWindowController;

// A new kind of object needs a row here: nothing checks at compile time that the table is
// complete, and a kind without a row makes CreateController throw. Kinds that differ only in a
// setting share a class, as the three rows with Wheel and the two with Chest do. The order of the
// rows matters only if a kind stands there twice, as the first one is taken.
constexpr std::pair<TutorialObject, Made (*)()> Controllers[] = {
    {TutorialObject::UsualLevelPillowOfMap, Make<UsualLevelPillowOfMapController>},
    {TutorialObject::PlayButtonOfStartLevelWindow, Make<PlayButtonOfStartLevelWindowController>},
    {TutorialObject::BoostButtonOfInGameBoostPanel, Make<BoostButtonOfInGameBoostPanelController>},
    {TutorialObject::SlotsButtonOfMainGui, Make<SlotsButtonOfMainGuiController>},
    {TutorialObject::SpinButtonAndOneBarOfSlotsWindow, Make<Wheel, true, 1>},
    {TutorialObject::ClansButtonOfMainGui, Make<ClansButtonOfMainGuiController>},
    {TutorialObject::JoinButtonOfClansWindow, Make<JoinButtonOfClansWindowController>},
    {TutorialObject::GoalsAreaOfLevelConditionPanel, Make<GoalsAreaOfLevelConditionPanelController>},
    {TutorialObject::TurnsAreaOfLevelConditionPanel, Make<TurnsAreaOfLevelConditionPanelController>},
    {TutorialObject::StatueOfMap, Make<StatueOfMapController>},
    {TutorialObject::UncharmButtonOfStatueDescriptionWindow, Make<UncharmButtonOfStatueDescriptionWindowController>},
    {TutorialObject::SetUserNameWindow, Make<SetUserNameWindowController>},
    {TutorialObject::StartBoostButtonOfStartLevelWindow, Make<StartBoostButtonOfStartLevelWindowController>},
    {TutorialObject::FirstCellSelectionForPawBoost, Make<FirstCellSelectionForPawBoostController>},
    {TutorialObject::SpinButtonAndTwoBarsOfSlotsWindow, Make<Wheel, true, 2>},
    {TutorialObject::SpinCompleteInSlotsWindow, Make<Wheel, false, 0>},
    {TutorialObject::StatueButtonOfMainGui, Make<StatueButtonOfMainGuiController>},
    {TutorialObject::DailyWindowTakeButton, Make<DailyWindowController>},
    {TutorialObject::AutoEventButtonOfMainGui, Make<AutoEventButtonOfMainGuiController>},
    {TutorialObject::PlayButtonOfMainGui, Make<PlayButtonOfMainGuiController>},
    {TutorialObject::ChestForLevelOfMainGui, Make<Chest, Chest::ChestType::Level>},
    {TutorialObject::ChestForStarsOfMainGui, Make<Chest, Chest::ChestType::Stars>},
    {TutorialObject::Match3Step, Make<Match3StepController>},
};

}  // namespace

std::unique_ptr<TutorialObjectController> TutorialObjectControllerFactory::CreateController(TutorialObject obj) {
    const auto* found = std::ranges::find(Controllers, obj, &std::pair<TutorialObject, Made (*)()>::first);
    // None ends up here as well, since it has no row; callers have to sort it out beforehand, as
    // TutorialStepController does. The message gives the number of the kind, which also works for
    // values that have no enumerator.
    if (found == std::end(Controllers))
        throw std::out_of_range("unknown tutorial object: " + std::to_string(static_cast<int>(obj)));
    return found->second();
}

}  // namespace game::tutorial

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

template <class T>
Made Make() {
    return std::make_unique<T>();
}

constexpr std::pair<TutorialObject, Made (*)()> Controllers[] = {
    {TutorialObject::UsualLevelPillowOfMap, Make<UsualLevelPillowOfMapController>},
    {TutorialObject::PlayButtonOfStartLevelWindow, Make<PlayButtonOfStartLevelWindowController>},
    {TutorialObject::BoostButtonOfInGameBoostPanel, Make<BoostButtonOfInGameBoostPanelController>},
    {TutorialObject::ClansButtonOfMainGui, Make<ClansButtonOfMainGuiController>},
    {TutorialObject::GoalsAreaOfLevelConditionPanel, Make<GoalsAreaOfLevelConditionPanelController>},
    {TutorialObject::TurnsAreaOfLevelConditionPanel, Make<TurnsAreaOfLevelConditionPanelController>},
    {TutorialObject::StatueOfMap, Make<StatueOfMapController>},
    {TutorialObject::StartBoostButtonOfStartLevelWindow, Make<StartBoostButtonOfStartLevelWindowController>},
    {TutorialObject::FirstCellSelectionForPawBoost, Make<FirstCellSelectionForPawBoostController>},
    {TutorialObject::PlayButtonOfMainGui, Make<PlayButtonOfMainGuiController>},
    {TutorialObject::Match3Step, Make<Match3StepController>},
};

}  // namespace

std::unique_ptr<TutorialObjectController> TutorialObjectControllerFactory::CreateController(TutorialObject obj) {
    const auto* found = std::ranges::find(Controllers, obj, &std::pair<TutorialObject, Made (*)()>::first);
    if (found == std::end(Controllers))
        throw std::out_of_range("unknown tutorial object: " + std::to_string(static_cast<int>(obj)));
    return found->second();
}

}  // namespace game::tutorial

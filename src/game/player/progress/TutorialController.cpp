/*
 * Keeps the ids of closed tutorial steps as a sorted list without duplicates in the player's
 * document; its methods need ReloadData first.
 */
#include "game/player/progress/TutorialController.h"

#include "game/player/document/PlayerData.h"

namespace game::player {

bool TutorialController::IsStepClosed(int stepId) const { return std::ranges::count(_data->closedStepIds, stepId) > 0; }

void TutorialController::CloseStep(int stepId) {
    // Keeps the list free of duplicates and spares listeners a change that isn't one.
    if (IsStepClosed(stepId)) return;
    _data->closedStepIds.push_back(stepId);
    std::ranges::sort(_data->closedStepIds);
    DispatchInternalDataChanged();
}

void TutorialController::ClearAllDataForDebug() {
    _data->closedStepIds.clear();
    DispatchInternalDataChanged();
}

void TutorialController::OpenStepForDebug(int stepId) {
    // Silent if the step wasn't closed.
    if (std::erase(_data->closedStepIds, stepId) > 0) DispatchInternalDataChanged();
}

void TutorialController::ReloadData(PlayerData& newData) { _data = &newData.tutorialData; }

}  // namespace game::player

/*
 * Writes the player's test into the document's ABTestData and dispatches a change each time, even
 * if the values were the same. ReloadData has to come before Set, which writes through the pointer
 * it stores.
 */
#include "game/player/progress/ABTestController.h"

#include "game/player/document/PlayerData.h"

namespace game::player {

void ABTestController::Set(int id, const std::string& version, const std::string& track) {
    _abTestData->SetData(id, version, track);
    DispatchInternalDataChanged();
}

void ABTestController::ReloadData(PlayerData& newData) { _abTestData = &newData.abTestData; }

}  // namespace game::player

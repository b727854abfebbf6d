/*
 * Stores a test's id, version and track, comparing them before they are overwritten, since
 * afterwards the old values are gone.
 */
#include "game/player/document/ProgressData.h"

#include <tuple>

namespace game::player {

bool ABTestData::SetData(int newId, const std::string& newLibver, const std::string& newTrack) {
    const bool changed = std::tie(id, libver, track) != std::tie(newId, newLibver, newTrack);
    id = newId;
    libver = newLibver;
    track = newTrack;
    return changed;
}

}  // namespace game::player

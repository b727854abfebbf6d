/*
 * Refuses a control record with a life timer not above 0 or a win score of 0; both are tested
 * before returning, so both get logged.
 */
#include "game/library/ControlLibrary.h"

#include "base/Log.h"

namespace game::library {

bool ControlLibrary::IsValid(const ControlLibData& data) const {
    const bool livesCome = data.client.lives.autoIncrementTime > 0;
    const bool winsCount = data.client.m3.score.win != 0;
    if (!livesCome) logs::Error("control: lives.autoIncrementTime has to be above 0");
    if (!winsCount) logs::Error("control: m3.score.win can't be 0");
    return livesCome && winsCount;
}

}  // namespace game::library

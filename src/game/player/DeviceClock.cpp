/*
 * Gives the device's time; in debug builds a changed offset counts from the next call.
 */
#include "game/player/DeviceClock.h"

#include "core/log/Debug.h"
#include "core/util/TimeUtil.h"

namespace game::player {

int64_t DeviceClock::GetTimeStamp() const {
    return core::TimeUtil::GetTimestamp() + (core::Debug::isDebugBuild ? _timeHack : 0);
}

}  // namespace game::player

#include "game/library/ControlLibrary.h"

#include "base/Log.h"

namespace game::library {

bool ControlLibrary::IsValid(const ControlLibData& data) const {
    const bool livesCome = data.client.lives.autoIncrementTime > 0;
    if (!livesCome) logs::Error("control: lives.autoIncrementTime has to be above 0");
    return livesCome;
}

}  // namespace game::library

#pragma once
#include "base/Event.h"

namespace game::match3scene {

// The keys with which developers change the board and its time while a level is played. docs/devtools.md lists them.
// They rest while somebody types.
class M3EngineDebugger {
public:
    void Start();
    void EndRound();  // from now on only time can be changed
    void Stop() { _update = nullptr; }

private:
    Subscription _update;
};

}  // namespace game::match3scene

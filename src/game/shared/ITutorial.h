#pragma once
#include "base/InstanceOf.h"
#include "game/shared/Tutorial.h"

namespace game::shared {

// What the game tells the tutorial, and asks it. This one never plays: it answers where there is no other.
class ITutorial {
public:
    static ITutorial& Instance() {
        static ITutorial none;
        ITutorial* playing = InstanceOf<ITutorial>::Current();
        return playing ? *playing : none;
    }
    virtual ~ITutorial() = default;

    // Something has come up that a step may explain. False: none of its steps has begun.
    virtual bool ActivateTrigger(TutorialTrigger) { return false; }
    virtual bool IsPlaying() const { return false; }        // a step is shown, or waits for what it points at
    virtual bool IsLockingAllGui() const { return false; }  // no button can be touched
    virtual void ForceAbortTutorialPlaying() {}  // ends the steps that play: the player has had enough of them
    // Something is to be shown on the map first, before the next level is offered.
    virtual bool IsNeedSwitchToMapScreenAfterLevelComplete(int /*levelNum*/) const { return false; }
};

}  // namespace game::shared

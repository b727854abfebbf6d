#pragma once
#include <string>
#include <vector>

#include "base/Event.h"
#include "engine/scene/Ref.h"
#include "ui/hud/TutorialHiderHole.h"

namespace game::tutorial {

using HoleType = ui::TutorialHiderHole::HoleType;

// What a step points at: somewhere on the board, the map, a panel or a window. There is a new one each time a step
// begins, and after each turn of the screen.
class TutorialObjectController {
public:
    virtual ~TutorialObjectController() = default;

    // Reads the step's params; throws if they aren't what the target needs.
    virtual void Load(const std::string& /*params*/) {}
    // Asked in each frame until it is so: the target is there, and can be touched. Throws if it never will be.
    virtual bool IsReadyForInteraction() = 0;
    // Whether the target is in a window; if not, it lies below all of them.
    virtual bool IsInWindow() const { return false; }
    // Whether the step may wait as long as its scene lasts, such as for a board that comes to rest.
    virtual bool WaitsForScene() const { return false; }

    // All that follows is asked once the target is ready.
    virtual void ShowArrow() {}  // shows the hand, if there is something to be done
    virtual std::vector<ui::TutorialHiderHole> EnumerateHolesForHider() { return {}; }

    virtual void Abort() {}  // called when the player has had enough of the step

protected:
    static int ReadNumber(const std::string& params);
};

// A target at which the player has to do something.
class TutorialActionObjectController : public TutorialObjectController {
public:
    Event<> ActionDoneEvent;

    virtual std::vector<engine::Object*> EnumerateNeededGuiObjectsForAction() { return {}; }
    virtual bool NeedsNonGuiAreaForAction() const { return false; }  // whether board or map have to be touched
    // Until this object ends, which happens in the midst of that event.
    virtual void StartActionTracking() = 0;

protected:
    Subscriptions tracking;
};

}  // namespace game::tutorial

#pragma once
#include <vector>

#include "engine/canvas/TouchLock.h"
#include "game/match3scene/mechs/input/InputMechView.h"

namespace game::tutorial {

// Lets the player touch only what a step needs: some objects of the canvas with all below them, or what lies behind the
// canvas. The map can't be scrolled in any case.
class TutorialInteractionLocker {
public:
    ~TutorialInteractionLocker() { Deactivate(); }

    void Activate(const std::vector<engine::Object*>& excludedGuiObjects, bool nonGuiAreaExcluded);
    void Deactivate();
    bool IsLockingAllGui() const { return _isActive && !_hasExcludedGuiObjects; }

private:
    void ApplyGuiLockRecursively(engine::Object& object, const std::vector<engine::Object*>& excluded);

    bool _isActive = false, _hasExcludedGuiObjects = false;
    std::vector<engine::Ref<engine::TouchLock>> _guiLocks;
    match3scene::InputMechView* _lockedBoard = nullptr;  // the board whose touches are locked; each level has a new one
    Life::Id _boardLife;
};

}  // namespace game::tutorial

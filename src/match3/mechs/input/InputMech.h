#pragma once
#include <memory>
#include <vector>

#include "match3/core/BaseMech.h"
#include "match3/core/Grid.h"
#include "match3/core/List.h"
#include "match3/core/Replay.h"

namespace match3 {

class BaseInputAction;
class IInputListenMech;
class ISnitchMech;
class ITimerBombMech;
class Tile;
class TutorialMech;

// The one door into the round: decides whether an action may run now, has it carried out by whoever owns its effect,
// and logs those that were.
class InputMech : public BaseMech {
public:
    // What a tutorial step forbids.
    bool nearbyPosActionLocked = false;
    bool boostActionLocked = false;

    bool TryTriggerAction(std::shared_ptr<BaseInputAction> action);
    bool TryTriggerNearbyPosAction(const GridCell& pos1, const GridCell& pos2);
    bool TestPosIsGoodForSomeAction(const GridCell& pos) const;
    const List<InputActionLogItem>& GetActionLogItems() const { return _actionLogItems; }

    // While there is a lock, magic time can be skipped and nothing else.
    bool IsInputEnabled() const { return _inputLockCount == 0; }
    void AddLockCount() { ++_inputLockCount; }
    void RemoveLockCount() { _inputLockCount -= _inputLockCount > 0; }

    void Load(BaseLevel* level) override;
    void Start() override { _inputLockCount = 0; }

private:
    bool TryPerformExecuteAction(const BaseInputAction& action);
    bool TryExecuteAtRest(const BaseInputAction& action);
    bool TryExecuteBoost(const BaseInputAction& action);
    bool TryExecuteDebug(const BaseInputAction& action);
    bool HitForDebug(const GridCell& pos);
    bool ReplaceTileForDebug(const class DbgReplaceTileAction& action);
    bool ChangeTileColorForDebug(const GridCell& pos, int colorId);
    Tile* CreateTile(int parentMechId, int colorId, GridOrient orient);

    List<InputActionLogItem> _actionLogItems;
    std::vector<IInputListenMech*> _listenMechs;
    ISnitchMech* _snitchMech = nullptr;
    ITimerBombMech* _timerBombMech = nullptr;
    TutorialMech* _tutorialMech = nullptr;
    int _inputLockCount = 0;
};

}  // namespace match3

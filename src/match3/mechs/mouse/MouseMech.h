#pragma once
#include <memory>
#include <vector>

#include "match3/core/BaseMech.h"
#include "match3/core/CellList.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"
#include "match3/core/Roles.h"
#include "match3/mechs/element/ElementGoal.h"

namespace match3 {

class MouseLevelMech : public BaseLevelMech {
public:
    std::vector<GridCell> MousePoses;
    std::vector<GridCell> ReceiverPoses;
};
std::vector<BlockVersion> MouseBlocks();

class IMouseListener {
public:
    virtual void OnMouseStartedMoving(int startTimeStamp) = 0;
    virtual void OnMouseStopped(BoardCell* stayCell) = 0;
    virtual void OnMouseReachedReceiver() = 0;

protected:
    ~IMouseListener() = default;
};

class IMouseMechListener {
public:
    virtual void OnMouseMoveToReceiver(BoardCell* receiverCell, bool needHideReceiver) = 0;
    virtual void TrySetToGoal(const Goal& goal) = 0;

protected:
    ~IMouseMechListener() = default;
};

// One mouse. It keeps the free cells to its right for itself while it walks through them.
class Mouse {
public:
    static constexpr int MOVING_TIME_PER_CELL = 500;

    bool isMoving = false;
    BoardCell* stayCell = nullptr;  // the mouse's cell; while it walks the one in which it started
    // The receiver to which the mouse wants to go; null if there is none to its right.
    BoardCell* receiverCell = nullptr;
    int movingStartTime = 0;
    IMouseListener* listener = nullptr;

private:
    friend class MouseMech;
    bool HasReserved(const BoardCell* cell) const;

    BoardCell* _leftmostReservedCell = nullptr;
    BoardCell* _rightmostReservedCell = nullptr;
    BoardCell* _movingDestCell = nullptr;
};

// Mice walk along their row to the next receiver on their right, through cells that have been emptied.
class MouseMech : public BaseMech,
                  public IMouseMech,
                  public ISimpleTileSpawnAtStartAffectMech,
                  public IGravityRouteAffectMech,
                  public ITileMovingAffectMech,
                  public IGoalProvideMech,
                  public IFixTilesInCellAffectMech,
                  public IFixTilesInCellPossibilityReactMech,
                  public IStateRecoverableMech {
public:
    IMouseMechListener* listener = nullptr;
    const std::vector<std::shared_ptr<Mouse>>& mouses() const { return _mouses; }
    const CellList& receiverCells() const { return _receiverCells; }  // cells of the receivers that are still shown

    void CheckCell(BoardCell* targetCell) override;
    void OnMouseMovingAffected(BoardCell* toCell) override { CheckCell(toCell); }

    void Load(BaseLevel* level) override;
    bool AllowsSimpleTileSpawnAtStart(BoardCell* spawnCell) override;
    Event<BoardCell*>& CellGravityRouteAllowedEvent() override { return _cellGravityRouteAllowed; }
    bool TestAllowsGravityRoute(BoardCell* fromCell, BoardCell* toCell) override;
    bool AllowsTileMoving(Tile*, BoardCell*, BoardCell* toCell) override { return !IsReserved(toCell); }
    bool TestCellIsGoodForTileMovingOut(Tile*, BoardCell*) override { return true; }
    std::optional<float> GetRoundGoalProgress(int subId) override { return _goal.Progress(subId); }
    bool AllowsFixTilesInCell(BoardCell* targetCell) override {
        return _ignoreReservedCells || !IsReserved(targetCell);
    }
    int ReactOnFixTilesInCellAffectedPriority() override { return 100; }
    void ReactOnFixTilesInCellAffected(BoardCell* targetCell) override { CheckCell(targetCell); }
    std::unique_ptr<MechState> SaveState(ISaveStateHelper& helper) override;
    void ClearState(IClearStateHelper& helper) override;
    void LoadState(const MechState& state, ILoadStateHelper& helper) override;

private:
    struct StateData;
    Mouse& AddMouse(BoardCell* cell);
    bool IsReserved(const BoardCell* cell) const;
    bool AllowsMouseMoving(BoardCell* cell) const;
    bool TestCellIsGoodForMoving(BoardCell* cell);
    void TryReserveCellAndOthers(Mouse& mouse, BoardCell* affectedCell);
    void TryStartMovingToCell(const std::shared_ptr<Mouse>& mouse, BoardCell* toCell);
    void ScheduleStep(std::shared_ptr<Mouse> mouse);
    void OnMouseMoveStepDone(const std::shared_ptr<Mouse>& mouse);
    void Stop(const std::shared_ptr<Mouse>& mouse);
    void OnMouseReachedReceiver(const Mouse& mouse);
    void LeaveBoard(const std::shared_ptr<Mouse>& mouse);
    void OpenWays(std::initializer_list<BoardCell*> cells);

    // In the order in which the mice react. Shared, since a step under way keeps its mouse.
    std::vector<std::shared_ptr<Mouse>> _mouses;
    CellList _receiverCells;
    std::vector<IMouseMoveAffectMech*> _mouseMoveAffectMechs;
    // Set while a mouse asks for a way through the cells that it has reserved itself.
    bool _ignoreReservedCells = false;
    ElementGoal<MouseMech> _goal{this};
    Event<BoardCell*> _cellGravityRouteAllowed;
};

}  // namespace match3

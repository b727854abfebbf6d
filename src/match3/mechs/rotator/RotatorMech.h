#pragma once
#include <memory>
#include <utility>
#include <vector>

#include "match3/core/CellList.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"
#include "match3/mechs/element/CellElementMech.h"

namespace match3 {

class RotatorLevelMech : public BaseLevelMech {
public:
    std::vector<GridCell> RotatorCells;
    int BeforeFirstRotationTurnCount = 0;
    int BeforeNextRotationTurnCount = 0;
};
std::vector<BlockVersion> RotatorBlocks();

// An element that turns as tiles do, such as sand.
class IRotatorContentMech {
public:
    struct Element {
        virtual ~Element() = default;
    };
    virtual bool HasElementForRotation(BoardCell* targetCell) = 0;
    virtual std::unique_ptr<Element> UnfixElementForRotation(BoardCell* fromCell) = 0;
    virtual void FixElementForRotation(BoardCell* toCell, std::unique_ptr<Element> element) = 0;
};

// What one cell of the ring held when the rotation began.
struct RotationItem {
    BoardCell* fromCell;
    Tile* tile;  // the cell's tile; null if there was none
    std::vector<std::pair<IRotatorContentMech*, std::unique_ptr<IRotatorContentMech::Element>>> elementsByMech;
};

class IRotatorMechListener {
public:
    virtual void OnRotatorCounterChanged(BoardCell* rotatorCell, int counter) = 0;
    virtual void OnRotatorRotationStarted(BoardCell* rotatorCell, const std::vector<RotationItem>& rotationItems) = 0;
    virtual void OnRotatorRotationFinished(BoardCell* rotatorCell, const std::vector<RotationItem>& rotationItems) = 0;
    virtual void OnRotatorRotationsFinished() = 0;

protected:
    ~IRotatorMechListener() = default;
};

// Rotators count turns down, and then turn what stands around them one cell clockwise. Their own cell stays empty.
class RotatorMech : public CellElementMech<int>,
                    public ISimpleTileSpawnAtStartAffectMech,
                    public IGravityRouteAffectMech,
                    public IFixTilesInCellAffectMech,
                    public ITurnReactMech,
                    public IStabilityReactMech {
public:
    static constexpr int ROTATION_TIME = 700;

    IRotatorMechListener* listener = nullptr;
    const auto& rotatorCountersByCell() const { return _cells; }

    void Load(BaseLevel* level) override;
    bool AllowsSimpleTileSpawnAtStart(BoardCell* spawnCell) override { return !Covers(spawnCell); }
    Event<BoardCell*>& CellGravityRouteAllowedEvent() override { return _cellGravityRouteAllowed; }  // never raised
    bool TestAllowsGravityRoute(BoardCell* from, BoardCell* to) override { return !Covers(from) && !Covers(to); }
    bool AllowsFixTilesInCell(BoardCell* targetCell) override { return !Covers(targetCell); }
    void ReactOnTurn() override { _isChargedForActions = true; }
    int StabilityReactPriority() override { return -15; }
    void ReactOnStability() override;

private:
    bool MakeRotatorAction(BoardCell* rotatorCell);
    bool PerformRotation(BoardCell* rotatorCell);
    void FinishRotation(BoardCell* rotatorCell, std::vector<RotationItem> items);
    void FinalizeRotations();
    CellList GetCellsForRotation(BoardCell* rotatorCell) const;
    bool TestCellIsEligibleForRotation(BoardCell* cell) const;

    CellList _rotatorCells;  // the rotators' cells, in the order in which they act
    int _defaultCounter = 0;
    bool _isChargedForActions = false;
    std::vector<IRotatorAffectMech*> _rotatorAffectMechs;
    std::vector<IRotatorContentMech*> _rotatorContentMechs;
    Event<BoardCell*> _cellGravityRouteAllowed;
};

}  // namespace match3

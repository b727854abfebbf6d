#pragma once
#include <vector>

#include "match3/core/Level.h"
#include "match3/core/M3.h"
#include "match3/mechs/element/CellElementMech.h"
#include "match3/mechs/element/ElementGoal.h"

namespace match3 {

class ShellLevelMech : public BaseLevelMech {
public:
    struct Shell {
        GridCell Pos;
        int Level;
        int ColorId;  // the colour whose matches break the shell; 0: any hit does
    };
    std::vector<Shell> Shells;
};
std::vector<BlockVersion> ShellBlocks();

class IShellMechListener {
public:
    virtual void OnShellLevelChanged(BoardCell* shellCell) = 0;
    virtual void OnShellDestroyed(BoardCell* shellCell) = 0;
    virtual void TrySetToGoal(const Goal& goal) = 0;  // the next destroyed shell counts for this goal

protected:
    ~IShellMechListener() = default;
};

struct Shell {
    int level = 0;
    int colorId = 0;  // only matches of this colour break the shell; 0: any hit does
};

// Shells lie under the tiles and hinder nothing. Strong hits go through the tile to them.
class ShellMech : public CellElementMech<Shell>, public ICellHitReactMech, public IGoalProvideMech {
public:
    IShellMechListener* listener = nullptr;
    const auto& shellsByCell() const { return _cells; }

    void Load(BaseLevel* level) override;
    int CellHitReactPriority() override { return -40; }
    void ReactOnCellHit(BoardCell* cell, const Hit* hit, bool testMode, bool& hitStopped,
                        bool& hitCausedChanges) override;
    std::optional<float> GetRoundGoalProgress(int subId) override { return _goal.Progress(subId); }

private:
    void Destroy(BoardCell* cell);
    ElementGoal<ShellMech> _goal{this};
};

}  // namespace match3

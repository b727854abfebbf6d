#pragma once
#include "base/Event.h"
#include "match3/core/CellList.h"
#include "match3/mechs/boost/Boost.h"
#include "match3/mechs/boost/BoostId.h"

namespace match3 {

class ISandMech;

class IBroomBoostListener {
public:
    virtual ~IBroomBoostListener() = default;
    // Sweeps this cell next; without a cell there is no sand left, only its growth to stop.
    virtual void ShowBroom(BoardCell* targetCell) = 0;
    virtual void MoveBroom(BoardCell* targetCell) = 0;
    virtual void KillBroom() = 0;
};

// Sweeps all sand off the board, patch by patch, and stops its growth for good.
class BroomBoost : public Boost {
public:
    BroomBoost() : Boost(BoostId::BROOM) {}

    IBroomBoostListener* listener = nullptr;

    void Load(MechApi* hub) override;

    bool CanUseBoost() const override;
    bool TryApply();

private:
    int ScheduleSweeps(CellList sandCells);
    void ScheduleSweep(const CellList& patch, BoardCell* center, int delay);

    ISandMech* _sandMech = nullptr;
    Subscriptions _sand;
};

}  // namespace match3

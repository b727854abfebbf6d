#pragma once
#include <memory>

#include "base/Ordered.h"
#include "match3/core/BaseMech.h"
#include "match3/core/Roles.h"

namespace match3 {

// An element that covers whole cells and keeps something of each: how many layers are left, say. An undo brings them
// back without telling anybody.
template <class Value>
class CellElementMech : public BaseMech, public IStateRecoverableMech {
public:
    std::unique_ptr<MechState> SaveState(ISaveStateHelper&) override {
        auto state = std::make_unique<StateData>();
        state->cells = _cells;
        return state;
    }
    void ClearState(IClearStateHelper&) override { _cells.clear(); }
    void LoadState(const MechState& state, ILoadStateHelper&) override {
        _cells = static_cast<const StateData&>(state).cells;
    }

protected:
    bool Covers(const BoardCell* cell) const { return _cells.contains(const_cast<BoardCell*>(cell)); }

    OrderedMap<BoardCell*, Value> _cells;

private:
    struct StateData : MechState {
        OrderedMap<BoardCell*, Value> cells;
    };
};

}  // namespace match3

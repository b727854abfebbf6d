#pragma once
#include <array>

#include "base/Event.h"
#include "match3/core/BaseMech.h"
#include "match3/core/Roles.h"
#include "match3/mechs/combo/BombAndColorBombCombo.h"
#include "match3/mechs/combo/CatBombAndAnyTileCombo.h"
#include "match3/mechs/combo/DoubleBombCombo.h"
#include "match3/mechs/combo/DoubleColorBombCombo.h"
#include "match3/mechs/combo/DoubleLineCombo.h"
#include "match3/mechs/combo/LineAndBombCombo.h"
#include "match3/mechs/combo/LineAndColorBombCombo.h"

namespace match3 {

struct SwapProcess;

class IComboMechListener {
public:
    virtual ~IComboMechListener() = default;
    // Beside a cat bomb a tile may be null: a rune, for one, has gone if the move brought it to its receiver.
    virtual void OnTriggerStarted(Combo* currentCombo, Tile* fromTile, Tile* toTile) = 0;
    virtual void BeforeTriggerAction(Combo* currentCombo) = 0;  // called for combos that don't begin with a swap
};

// Takes the moves that bring two boost tiles together, and runs the combo that they make.
class ComboMech : public BaseMech, public INearbyPosActionReactMech, public ITurnAffectMech, public IMatchAffectMech {
public:
    IComboMechListener* listener = nullptr;

    void Load(BaseLevel* level) override;

    int NearbyPosActionReactPriority() override { return 80; }
    bool WillPerformNearbyPosActionWithGuaranteedTurnRegardlessTileColors(BoardCell* fromCell,
                                                                          BoardCell* toCell) override;
    bool TryPerformNearbyPosAction(BoardCell* fromCell, BoardCell* toCell) override;
    Event<BoardCell*, BoardCell*>& TurnAffectActionSucceeded() override { return _turnAffectActionSucceeded; }
    bool AllowsMatchAtCell(const BoardCell* targetCell) override { return targetCell != _matchDeniedCell; }

private:
    Combo* FindCombo(const BoardCell* fromCell, const BoardCell* toCell);
    void OnSwapProcessDone(Combo* combo, const SwapProcess& swapProc);
    void FixTileWithoutMatch(Tile* tile, BoardCell* cell);
    void TriggerCombo(Combo* combo, Tile* fromTile, Tile* toTile);

    DoubleLineCombo _doubleLine;
    LineAndBombCombo _lineAndBomb;
    LineAndColorBombCombo _lineAndColorBomb;
    DoubleBombCombo _doubleBomb;
    BombAndColorBombCombo _bombAndColorBomb;
    DoubleColorBombCombo _doubleColorBomb;
    CatBombAndAnyTileCombo _catBombAndAnyTile;
    // No two accept the same tiles.
    const std::array<Combo*, 7> _combos{&_doubleLine,       &_lineAndBomb,     &_lineAndColorBomb, &_doubleBomb,
                                        &_bombAndColorBomb, &_doubleColorBomb, &_catBombAndAnyTile};

    BoardCell* _matchDeniedCell = nullptr;  // the cell where a swapped tile is being fixed: no match may begin there
    Event<BoardCell*, BoardCell*> _turnAffectActionSucceeded;
};

}  // namespace match3

/*
 * Finds the combo for the two tiles of a move and starts it, either after a swap or in the combo's
 * own way. Both ways send the turn event first and then meet in TriggerCombo, which tells the
 * listener, runs the combo and counts it.
 */
#include "match3/mechs/combo/ComboMech.h"

#include "match3/core/BoardCell.h"
#include "match3/core/MechApi.h"
#include "match3/core/Tile.h"
#include "match3/mechs/score/ScoreMech.h"
#include "match3/mechs/swap/SwapMech.h"

namespace match3 {

void ComboMech::Load(BaseLevel*) {
    // Combos get their api here, so none may be triggered before the level is loaded.
    for (Combo* combo : _combos) combo->Load(api);
}

Combo* ComboMech::FindCombo(const BoardCell* fromCell, const BoardCell* toCell) {
    const Tile *from = fromCell->fixedTile, *to = toCell->fixedTile;
    if (!from || !to) return nullptr;
    for (Combo* combo : _combos)
        if (combo->AcceptsTiles(from, to)) return combo;
    return nullptr;
}

bool ComboMech::WillPerformNearbyPosActionWithGuaranteedTurnRegardlessTileColors(BoardCell* fromCell,
                                                                                 BoardCell* toCell) {
    return FindCombo(fromCell, toCell) != nullptr;
}

bool ComboMech::TryPerformNearbyPosAction(BoardCell* fromCell, BoardCell* toCell) {
    Combo* combo = FindCombo(fromCell, toCell);
    if (!combo) return false;
    if (combo->TriggeredAfterSwap()) {
        api->SwapMech->StartProcessWithFixedTiles(
            fromCell, toCell, [this, combo](const SwapProcess& swapProc) { OnSwapProcessDone(combo, swapProc); });
        return true;
    }
    if (listener) listener->BeforeTriggerAction(combo);
    // A combo that isn't triggered after a swap must override BeforeTriggered: the default drops
    // the callback, and the combo would never start. The tiles are read from the cells again when
    // the callback runs.
    combo->BeforeTriggered(fromCell->fixedTile, toCell->fixedTile, [=, this] {
        _turnAffectActionSucceeded(fromCell, toCell);
        TriggerCombo(combo, fromCell->fixedTile, toCell->fixedTile);
    });
    return true;
}

void ComboMech::OnSwapProcessDone(Combo* combo, const SwapProcess& swapProc) {
    // Both tiles are fixed before the trigger, as combos ask them for their cells.
    FixTileWithoutMatch(swapProc.fromTile, swapProc.toCell);
    FixTileWithoutMatch(swapProc.toTile, swapProc.fromCell);
    _turnAffectActionSucceeded(swapProc.toCell, swapProc.fromCell);
    TriggerCombo(combo, swapProc.fromTile, swapProc.toTile);
}

void ComboMech::FixTileWithoutMatch(Tile* tile, BoardCell* cell) {
    // One cell is denied at a time, and just while its tile is being fixed, so a boost tile isn't
    // spent in a match before its combo.
    _matchDeniedCell = cell;
    api->FixTileInCell(tile, cell, false);
    _matchDeniedCell = nullptr;
}

void ComboMech::TriggerCombo(Combo* combo, Tile* fromTile, Tile* toTile) {
    // Told first, because the combo may kill the tiles.
    if (listener) listener->OnTriggerStarted(combo, fromTile, toTile);
    combo->Trigger(fromTile, toTile);
    api->ScoreMech->IncrementComboCount(combo->Id);
}

}  // namespace match3

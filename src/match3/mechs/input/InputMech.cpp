/*
 * Takes an action, logs it with the time of the round, tries to perform it and tells the listeners
 * if it was accepted. Execution runs down a chain of switches: answers, any key, skip and exit are
 * handled at once, while the rest need a stable board and go on to moves, boosters and the
 * tutorial, and finally to the developers' actions. Each step returns whether the action was
 * accepted, and that result decides whether the log entry stays. Moves and boosters have separate
 * locks, tested before their mechs are asked.
 */
#include "match3/mechs/input/InputMech.h"

#include <fmt/core.h>

#include <stdexcept>

#include "match3/core/BoardCell.h"
#include "match3/core/M3.h"
#include "match3/core/MechApi.h"
#include "match3/core/MechId.h"
#include "match3/core/Roles.h"
#include "match3/core/Tile.h"
#include "match3/mechs/bomb/BombMech.h"
#include "match3/mechs/boost/BoostMech.h"
#include "match3/mechs/colorbomb/ColorBombMech.h"
#include "match3/mechs/finish/FinishMech.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/hit/HitMech.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/line/LineMech.h"
#include "match3/mechs/magictime/MagicTimeMech.h"
#include "match3/mechs/nearbypos/NearbyPosActionMech.h"
#include "match3/mechs/shuffle/ShuffleMech.h"
#include "match3/mechs/simpletile/SimpleTileMech.h"
#include "match3/mechs/turn/TurnMech.h"
#include "match3/mechs/tutorial/TutorialMech.h"

namespace match3 {

void InputMech::Load(BaseLevel*) {
    // These three may be absent from a round, so each use below tests for null and refuses the
    // action if its mech isn't there.
    _snitchMech = api->FindMech<ISnitchMech>();
    _timerBombMech = api->FindMech<ITimerBombMech>();
    _tutorialMech = api->FindMech<TutorialMech>();
    _listenMechs = api->GetMechsOfType<IInputListenMech>();
}

bool InputMech::TryTriggerAction(std::shared_ptr<BaseInputAction> action) {
    // Logged first: whatever it sets off finds it there.
    const size_t place = _actionLogItems.size();
    _actionLogItems.push_back({api->LevelRoundPassedTime(), action});
    if (!TryPerformExecuteAction(*action)) {
        // Cutting back to the remembered size removes this entry together with any that were added
        // after it during the failed attempt.
        _actionLogItems.resize(place);
        return false;
    }
    // Listeners hear of an action after it has taken effect, and never of a refused one.
    for (IInputListenMech* mech : _listenMechs) mech->OnInputActionExecuted(*action);
    return true;
}

bool InputMech::TryTriggerNearbyPosAction(const GridCell& pos1, const GridCell& pos2) {
    return TryTriggerAction(std::make_shared<TwoCellsAction>(InputActionId::NearbyPos, pos1, pos2));
}

bool InputMech::TestPosIsGoodForSomeAction(const GridCell& pos) const {
    // The same conditions that a real move must pass, so a cell isn't offered while a move from it
    // would be turned down.
    return IsInputEnabled() && api->SystemIsStable() && !nearbyPosActionLocked &&
           api->NearbyPosActionMech->TestPosIsGoodForTrigger(pos, true);
}

bool InputMech::TryPerformExecuteAction(const BaseInputAction& action) {
    // Skip alone gets through while input is disabled; whether there is anything to skip is left
    // to MagicTimeMech.
    if (!IsInputEnabled() && action.id != InputActionId::Skip) return false;
    switch (action.id) {  // these don't wait for the board to rest
        case InputActionId::AnswerTurnFail: {
            // The casts here and below rely on the id and the class agreeing; a mismatch throws
            // std::bad_cast rather than returning false.
            auto& answer = dynamic_cast<const AnswerTurnFailAction&>(action);
            return api->TurnMech->OnTurnFailAnswered(answer.ExtraTurnCount, answer.ExtraBoostIds);
        }
        case InputActionId::AnswerSnitchFail:
            return _snitchMech &&
                   _snitchMech->OnSnitchFailAnswered(dynamic_cast<const AnswerFailAction&>(action).ContinueSelected);
        case InputActionId::AnswerTimerBombFail:
            return _timerBombMech && _timerBombMech->OnTimerBombFailAnswered(
                                         dynamic_cast<const AnswerFailAction&>(action).ContinueSelected);
        // Accepting it without doing anything is enough: it stays in the log, and TryTriggerAction
        // passes it to the listeners.
        case InputActionId::AnyKey: return true;  // for those who listen
        case InputActionId::Skip: return api->MagicTimeMech->TrySkip();
        case InputActionId::Exit: api->FinishMech->HandleManualExit(); return true;
        // On an unstable board the action is refused, not queued, so the caller has to trigger it
        // again.
        default: return api->SystemIsStable() && TryExecuteAtRest(action);
    }
}

bool InputMech::TryExecuteAtRest(const BaseInputAction& action) {
    switch (action.id) {
        case InputActionId::NearbyPos: {
            auto& move = dynamic_cast<const TwoCellsAction&>(action);
            // This lock stops moves alone; boosters can still be used, and the other way round.
            return !nearbyPosActionLocked && api->NearbyPosActionMech->TryTrigger(move.FromPos, move.ToPos);
        }
        case InputActionId::WhipBoost:
        case InputActionId::LineTransformerBoost:
        case InputActionId::MaulBoost:
        case InputActionId::PawBoost:
        case InputActionId::RevertTurnBoost:
        case InputActionId::BroomBoost: return !boostActionLocked && TryExecuteBoost(action);
        case InputActionId::SkipTutorial:
            if (_tutorialMech) _tutorialMech->SkipAll();
            return _tutorialMech != nullptr;
        default: return TryExecuteDebug(action);
    }
}

bool InputMech::TryExecuteBoost(const BaseInputAction& action) {
    BoostMech& boosts = *api->BoostMech;
    // The cast waits until a case calls it: the paw boost is a TwoCellsAction and two others are
    // PlainActions, for which it would throw.
    auto pos = [&] { return dynamic_cast<const CellAction&>(action).Pos; };
    switch (action.id) {
        case InputActionId::WhipBoost: return boosts.whipBoost.TryApply(pos());
        case InputActionId::LineTransformerBoost: return boosts.lineTransformerBoost.TryApply(pos());
        case InputActionId::MaulBoost: return boosts.maulBoost.TryApply(pos());
        case InputActionId::RevertTurnBoost: return boosts.revertTurnBoost.TryApply();
        case InputActionId::BroomBoost: return boosts.broomBoost.TryApply();
        // TryExecuteAtRest lets six ids in and five are handled above, so what is left is the paw
        // boost.
        default: {
            auto& swap = dynamic_cast<const TwoCellsAction&>(action);
            return boosts.pawBoost.TryMakeSwap(swap.FromPos, swap.ToPos);
        }
    }
}

// ---- For developers

bool InputMech::TryExecuteDebug(const BaseInputAction& action) {
    // Called only in the cases whose action is a DbgCountAction, for the same reason as pos in
    // TryExecuteBoost.
    auto count = [&] { return dynamic_cast<const DbgCountAction&>(action).Count; };
    switch (action.id) {
        case InputActionId::DbgHit: return HitForDebug(dynamic_cast<const CellAction&>(action).Pos);
        case InputActionId::DbgReplaceTile:
            return ReplaceTileForDebug(dynamic_cast<const DbgReplaceTileAction&>(action));
        case InputActionId::DbgChangeTileColor: {
            auto& change = dynamic_cast<const DbgChangeTileColorAction&>(action);
            return ChangeTileColorForDebug(change.Pos, change.ColorId);
        }
        case InputActionId::DbgEmptyTurn: api->TurnMech->SpendTurnForDebug(); return true;
        case InputActionId::DbgShuffle: api->ShuffleMech->MakeShuffleForDebug(); return true;
        case InputActionId::DbgChangeTurns: api->TurnMech->ChangeTurnsCountForDebug(count()); return true;
        case InputActionId::DbgChangeTimerBombsTimer:
            if (_timerBombMech) _timerBombMech->SetBombTimersForDebug(count());
            return _timerBombMech != nullptr;
        case InputActionId::DbgWin: api->GoalMech->ForceAllGoalsCompleteForDebug(); return true;
        case InputActionId::DbgLose: api->TurnMech->ForceSpendAllTurnsForDebug(); return true;
        // An id that none of the switches knows ends here with an exception, provided input is
        // enabled and the board is stable; otherwise it is just refused.
        default: throw std::logic_error(fmt::format("execution of action (id={}) in not implemented", action.id));
    }
}

bool InputMech::HitForDebug(const GridCell& pos) {
    BoardCell* cell = api->GetBoardCell(pos);
    if (!cell) return false;
    // The hit is wrapped in a pair of instability calls, which must stay balanced on every path,
    // so the missing cell is dealt with before the first.
    api->AddInstability();
    api->HitMech->HitCell(cell, &StrongHit);
    api->RemoveInstability();
    return true;
}

// Replays are pasted: they may want what no tool would.
static bool IsPossible(const DbgReplaceTileAction& action) {
    // This list must match the cases of CreateTile. An id allowed here but unknown there would
    // throw after the old tile had been killed and with the cell still locked.
    switch (action.ParentMechId) {
        case MechId::SIMPLE_TILE:
        case MechId::LINE:
        case MechId::BOMB:
        case MechId::COLOR_BOMB: return true;
        default: return false;
    }
}

bool InputMech::ReplaceTileForDebug(const DbgReplaceTileAction& action) {
    BoardCell* cell = api->GetBoardCell(action.Pos);
    // All refusals come before the lock and the kill, so a rejected action leaves the board as it
    // was. An empty cell is refused too: this replaces tiles and doesn't add them.
    if (!cell || !cell->fixedTile || !IsPossible(action)) return false;
    // A colour bomb is created without a colour, so its ColorId isn't looked at; the other three
    // need one that M3 knows.
    if (action.ParentMechId != MechId::COLOR_BOMB && !M3::FindColorById(action.ColorId)) return false;
    // The lock spans the whole exchange, including the time when the cell has no tile, and is
    // taken off only once the new one is fixed.
    api->AddCellLockWithInstability(cell);
    api->KillTile(cell->fixedTile, true, true);
    Tile* tile = CreateTile(action.ParentMechId, action.ColorId, action.Orient);
    api->AddTileOnBoard(tile);
    api->FixTileInCell(tile, cell, true);
    api->RemoveCellLockWithInstability(cell);
    return true;
}

bool InputMech::ChangeTileColorForDebug(const GridCell& pos, int colorId) {
    BoardCell* cell = api->GetBoardCell(pos);
    Tile* tile = cell ? cell->fixedTile : nullptr;
    // Asking for the colour the tile already has counts as a refusal, so such an action leaves no
    // trace in the log.
    if (!tile || !tile->isColorType || tile->ColorId == colorId || !M3::FindColorById(colorId)) return false;
    tile->ChangeColor(colorId);
    return true;
}

// Only the line tile uses the orientation, and the colour bomb uses neither argument; values that
// don't apply are ignored.
Tile* InputMech::CreateTile(int parentMechId, int colorId, GridOrient orient) {
    switch (parentMechId) {
        case MechId::SIMPLE_TILE: return api->SimpleTileMech->CreateTile(true, colorId);
        case MechId::LINE: return api->LineMech->CreateTile(orient, colorId);
        case MechId::BOMB: return api->BombMech->CreateTile(colorId);
        case MechId::COLOR_BOMB: return api->ColorBombMech->CreateTile();
        default: throw M3Exception(this, fmt::format("unknown mechId: {}", parentMechId));
    }
}

}  // namespace match3

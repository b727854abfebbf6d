/*
 * Picks one input action for a board at rest or for a question that the round has asked, and
 * returns it without carrying it out. ChooseAction sends questions to Answer, sometimes tries a
 * booster in the Wild style, and otherwise ends in ChooseMove, which falls back from one list of
 * moves to the other. LargestCombo, AllMoves and MakesMatch are static and draw no random numbers,
 * so that callers can weigh moves by themselves.
 */
#include "bot/Bot.h"

#include "match3/core/BoardCell.h"
#include "match3/core/MechApi.h"
#include "match3/mechs/boost/BoostMech.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/nearbypos/NearbyPosActionMech.h"

using namespace match3;

using Action = std::shared_ptr<BaseInputAction>;

Action Bot::ChooseAction(MechApi* api, Question question) {
    if (question != Question::None) return _style == Style::Wild ? Answer(question) : nullptr;
    // A null from ChooseBooster falls through to an ordinary move, so a refused booster doesn't
    // look like the end of the round.
    if (_style == Style::Wild && _random.GetInt(5) == 0)
        if (Action booster = ChooseBooster(api)) return booster;
    return ChooseMove(api);
}

Action Bot::Answer(Question question) {
    // Declining is an answer too: 0 more turns, or false. The boost below is drawn in either case,
    // so both answers use up equally many random numbers.
    const bool goesOn = _random.GetInt(3) > 0;
    if (question == Question::MoreTurns)
        return std::make_shared<AnswerTurnFailAction>(goesOn ? 5 : 0,
                                                      std::vector{static_cast<StartBoostId>(_random.GetInt(4))});
    // Every question but the two handled by name ends as a timer bomb answer; ChooseAction has
    // already kept None out.
    return std::make_shared<AnswerFailAction>(
        question == Question::GoOnDespiteSnitch ? InputActionId::AnswerSnitchFail : InputActionId::AnswerTimerBombFail,
        goesOn);
}

// Null if the chosen one can't be used there.
Action Bot::ChooseBooster(MechApi* api) {
    const BoostMech& boosts = *api->BoostMech;
    // Both cells are drawn before the switch, though only the paw needs the second, so each
    // booster costs the same number of draws.
    auto choosePos = [&] { return _random.ChooseFromList(api->EnabledBoardCells())->Pos(); };
    const GridCell pos = choosePos(), otherPos = choosePos();
    switch (_random.GetInt(6)) {
        case 0:
            if (!boosts.whipBoost.TestCellIsValidForApply(pos)) return nullptr;
            return std::make_shared<CellAction>(InputActionId::WhipBoost, pos);
        case 1: return std::make_shared<CellAction>(InputActionId::MaulBoost, pos);
        case 2:
            if (!boosts.lineTransformerBoost.TestCellIsValidForApply(pos)) return nullptr;
            return std::make_shared<CellAction>(InputActionId::LineTransformerBoost, pos);
        case 3:
            // The two draws may hit the same cell, which would be no swap.
            if (pos == otherPos || !boosts.pawBoost.TestCellIsValidForSwap(pos) ||
                !boosts.pawBoost.TestCellIsValidForSwap(otherPos))
                return nullptr;
            return std::make_shared<TwoCellsAction>(InputActionId::PawBoost, pos, otherPos);
        case 4:
            if (!boosts.revertTurnBoost.CanUseBoost()) return nullptr;
            return std::make_shared<PlainAction>(InputActionId::RevertTurnBoost);
        default:
            if (!boosts.broomBoost.CanUseBoost()) return nullptr;
            return std::make_shared<PlainAction>(InputActionId::BroomBoost);
    }
}

using Moves = std::vector<TwoCellsAction>;

static Moves GetMatches(MechApi* api) {
    Moves moves;
    // The order is kept, because ChooseMove takes the front one in the Best style.
    for (const MatchMove& move : api->MatchMech->GetBestAvailableMoves())
        moves.emplace_back(InputActionId::NearbyPos, move.leadCell->Pos(), move.destCell->Pos());
    return moves;
}

// Two boost tiles side by side, a colour bomb, a coin: moves too, though no matches.
static Moves GetCombos(MechApi* api) {
    Moves moves;
    for (BoardCell* from : api->EnabledBoardCells())
        for (BoardCell* to : from->EnumerateAdjCells())
            if (to && api->NearbyPosActionMech->WillTriggerWithGuaranteedTurnRegardlessTileColors(from, to))
                moves.emplace_back(InputActionId::NearbyPos, from->Pos(), to->Pos());
    return moves;
}

// Swaps the two tiles on the real board, asks about both, and swaps them back. No return may come
// between the swaps, or the board stays changed.
bool Bot::MakesMatch(MechApi* api, BoardCell* from, BoardCell* to) {
    if (!from->fixedTile || !api->NearbyPosActionMech->CheckTileSwapPossible(from, to)) return false;
    std::swap(from->fixedTile, to->fixedTile);
    const bool makesMatch = api->MatchMech->IsWillAffectTileOnSwapResult(to->fixedTile, to) ||
                            api->MatchMech->IsWillAffectTileOnSwapResult(from->fixedTile, from);
    std::swap(from->fixedTile, to->fixedTile);
    return makesMatch;
}

Action Bot::LargestCombo(MechApi* api) {
    const Moves moves = GetCombos(api);
    // Counts the board's tiles in the colour of the tile moved onto: next to a tile whose colour
    // occurs 14 times, the move scores 14. Among equals the first wins.
    auto reach = [api](const TwoCellsAction& move) {
        const int color = api->GetBoardCell(move.ToPos)->fixedTile->ColorId;
        return std::ranges::count(api->BoardTiles(), color, [](const Tile* tile) { return tile->ColorId; });
    };
    const auto largest = std::ranges::max_element(moves, {}, reach);
    return largest == moves.end() ? nullptr : std::make_shared<TwoCellsAction>(*largest);
}

std::vector<Action> Bot::AllMoves(MechApi* api) {
    std::vector<Action> moves;
    for (const TwoCellsAction& combo : GetCombos(api)) moves.push_back(std::make_shared<TwoCellsAction>(combo));
    // Right and down are enough: MakesMatch looks at both tiles, so the opposite directions would
    // only repeat pairs.
    for (BoardCell* from : api->EnabledBoardCells())
        for (BoardCell* to : {from->RightCell, from->DownCell})
            if (to && MakesMatch(api, from, to))
                moves.push_back(std::make_shared<TwoCellsAction>(InputActionId::NearbyPos, from->Pos(), to->Pos()));
    return moves;
}

Action Bot::ChooseMove(MechApi* api) {
    const bool isWild = _style == Style::Wild;
    Moves moves = isWild ? GetCombos(api) : GetMatches(api);
    if (moves.empty()) moves = isWild ? GetMatches(api) : GetCombos(api);
    if (moves.empty()) return nullptr;
    return std::make_shared<TwoCellsAction>(isWild ? _random.ChooseFromList(moves) : moves.front());
}

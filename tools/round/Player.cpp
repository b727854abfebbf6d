/*
 * Plays one round from its arguments and prints boards, refusals, questions and the replay. The
 * constructor sets up the level, loads the round and attaches itself as listener; Run then moves
 * model time on in steps and triggers the actions that are due. Boards are printed when the model
 * reports a rest, not by the loop, which only prints falls. When the listed actions are used up,
 * the bot, if there is one, goes on.
 */
#include "round/Player.h"

#include <fmt/core.h>

#include <algorithm>
#include <array>
#include <stdexcept>

#include "bot/Letters.h"
#include "match3/core/BoardCell.h"
#include "match3/core/LevelImporter.h"
#include "match3/core/LoadingResult.h"
#include "match3/core/MechApiStateData.h"
#include "match3/core/MechId.h"
#include "match3/core/Tile.h"
#include "match3/mechs/gravity/GravityMech.h"
#include "match3/mechs/gravity/GravityMoveProcess.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/input/InputMech.h"
#include "match3/mechs/startboost/StartBoostLevelMech.h"
#include "match3/mechs/tutorial/TutorialLevelMech.h"

using namespace match3;

// Keeps a reference to the arguments, which must outlive the player. Seed, boosts, replay and
// extra mechanics are set before Load, which takes them in.
Player::Player(const Arguments& arguments) : _arguments(arguments) {
    _level.Import(JsonLevelImporter(arguments.level, "level"));
    _level.RandomSeed = arguments.seed;
    _level.GetMech<StartBoostLevelMech>()->BoostIds = arguments.startBoosts;
    if (!arguments.replay.empty()) LoadReplay(arguments.replay);
    if (arguments.bot) _bot.emplace(*arguments.bot, arguments.seed);
    if (auto* script = _level.GetMech<TutorialLevelMech>(true))
        script->Enabled = !arguments.bot;  // it does as it likes
    _round.extraMechs = arguments.extraMechs;
    // Any result but 0 is an error code.
    if (int result = _round.Load(&_level)) throw std::runtime_error(GetLoadingResultMessageByCode(result));
    _api->listener = this;
    Attach(_api);
    _elements.emplace(_api);
    _elements->Listen();
    if (!arguments.turnCosts.empty()) _api->MagicTimeMech->listener = this;
    // The listener was attached after loading, so the first board is printed by hand.
    PrintBoard();
}

void Player::LoadReplay(const std::string& text) {
    auto replay = std::make_shared<Replay>();
    if (auto error = DecodeReplay(text, *replay); error != ReplayDecodeError::None)
        throw std::runtime_error(ErrorToDebugString(error));
    _level.levelId = replay->levelId;
    _level.ReplayForPlayback = replay;
}

void Player::Run() {
    constexpr int LongEnough = 3'600'000;  // a level that never rests is broken
    const auto& actions = _arguments.actions;
    while (!end && _round.PassedTime() < LongEnough) {
        // The bot gets its turn only after the last listed action. With no bot, no action found or
        // a refused one, the run is over.
        if (_nextAction == actions.size() && AwaitsPlayer(_round) && !LetBotAct()) break;
        int passed = _arguments.frame;
        // Cuts the step so that it ends exactly at the next action: at 992 with a frame of 16 and
        // an action at 1000, it is 8.
        if (_nextAction < actions.size()) passed = std::min(passed, actions[_nextAction].time - _round.PassedTime());
        _round.Update(passed);
        if (_arguments.restoresBoard) RestoreBoard();
        if (_arguments.printsFalls && !_api->GravityMech->moveProcesses().empty()) PrintFall();
        TriggerActionsDue();
    }
    if (end) fmt::print("end {}\n", NameOf(*end));
    fmt::print("replay {}\n", _round.GetEncodedReplay());
}

// ---- Actions

bool Player::TryTrigger(const std::shared_ptr<BaseInputAction>& action) {
    if (_round.TryTriggerInputAction(action)) return true;
    fmt::print("{} refused {}\n", _round.PassedTime(), action->ToString());
    return false;
}

void Player::TriggerActionsDue() {
    const auto& actions = _arguments.actions;
    // Actions of the same time go in the order given. The index moves on even if an action is
    // refused, so none is tried twice.
    while (_nextAction < actions.size() && actions[_nextAction].time <= _round.PassedTime() && !end)
        TryTrigger(actions[_nextAction++].action);
}

bool Player::LetBotAct() {
    auto action = _bot ? _bot->ChooseAction(_api, question) : nullptr;
    return action && TryTrigger(action);
}

// Puts the board away and back at the first rest after each action. That brings another rest, a moment later; what is
// drawn until then is given back.
void Player::RestoreBoard() {
    const size_t actionCount = _api->InputMech->GetActionLogItems().size();
    // The count starts at 0, so nothing is restored before the first action. Later this waits
    // until the board rests, once for each new count.
    if (actionCount == _restoredActionCount || !_api->SystemIsStable()) return;
    _restoredActionCount = actionCount;
    // Must be set before the state is loaded: OnSystemBecomeStable knows by it that the next rest
    // comes from a restore.
    _randomBeforeRestore = _api->Random();
    auto state = _api->SaveState();
    _api->AddInstability();
    _api->LoadState(*state);
    _api->RemoveInstability();
}

int Player::GetTurnsCostForBoostTileMech(IMagicTimeBlowTileMech* mech) {
    const int id = dynamic_cast<BaseMech*>(mech)->Id();
    const std::array order{MechId::LINE, MechId::BOMB, MechId::COLOR_BOMB, MechId::COIN, MechId::CAT_BOMB};
    // The order is that of --costs. With costs 5,6,7,8,9 a bomb has place 1 and costs 6; a
    // mechanic that isn't listed gets place 5, and `at` throws.
    const auto place = std::find(order.begin(), order.end(), id) - order.begin();
    return _arguments.turnCosts.at(static_cast<size_t>(place));
}

// ---- Output

void Player::OnAsked() { fmt::print("{} asks: {}\n", _round.PassedTime(), NameOf(question)); }

void Player::OnSystemBecomeStable() {
    _elements->Listen();
    // After a restore the generator goes back to its saved state and the board isn't printed a
    // second time.
    if (_randomBeforeRestore) {
        _api->Random() = *_randomBeforeRestore;
        _randomBeforeRestore.reset();
    } else {
        PrintBoard();
    }
}

static void PutBeside(std::vector<std::string>& board, const std::vector<Elements::Drawing>& drawings) {
    if (drawings.empty()) return;
    // A row on top takes the elements' names, so row i of a drawing goes to row i + 1. A drawing
    // may have no more rows than the board.
    board.insert(board.begin(), "");
    for (const auto& [element, rows] : drawings) {
        // Measured anew for each drawing: beside a board 9 wide the first starts at column 11, and
        // the next two columns after the widest row so far.
        const size_t left = std::ranges::max(board, {}, &std::string::size).size() + 2;
        for (std::string& row : board) row.resize(left, ' ');
        board[0] += element;
        for (size_t i = 0; i < rows.size(); ++i) board[i + 1] += rows[i];
    }
}

void Player::PrintBoard() const {
    fmt::print("{} rest draws={} state={}\n", _round.PassedTime(), _api->Random().DrawCount(), _api->Random().State());
    auto rows = DrawBoard();
    PutBeside(rows, _elements->Draw());
    for (const std::string& row : rows) fmt::print("{}\n", row);
}

// Tiles on their way stand in the cell that is nearest; beside the board is where they are.
void Player::PrintFall() const {
    auto rows = DrawBoard();
    std::vector<std::string> places(rows.size());
    for (const GravityMoveProcess* process : _api->GravityMech->moveProcesses()) {
        const GridCell pos = process->tile->NearestGridCell();
        // A tile above the board has a negative row. It gets no letter on the board, but its place
        // is told beside row 0.
        const size_t row = static_cast<size_t>(std::max(pos.row, 0));
        if (pos.row >= 0) rows[row][static_cast<size_t>(pos.col)] = LetterOf(process->tile);
        places[row] +=
            fmt::format("  {} {:.2f},{:.2f}", LetterOf(process->tile), process->tile->Pos.row, process->tile->Pos.col);
    }
    fmt::print("{} fall\n", _round.PassedTime());
    for (size_t i = 0; i < rows.size(); ++i) fmt::print("{}{}\n", rows[i], places[i]);
}

std::vector<std::string> Player::DrawBoard() const {
    std::vector<std::string> rows;
    for (const BoardCell* cell : _api->BoardCells()) {
        // A cell without a left neighbour starts a row. The first cell must be one, or there would
        // be no row to add to.
        if (!cell->LeftCell) rows.emplace_back();
        rows.back() += LetterOf(cell);
    }
    return rows;
}

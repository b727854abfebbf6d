// Plays a level in the console, for developers: moves in, boards out. Everything it prints comes from the model.
#include <fmt/core.h>

#include <cstdio>
#include <fstream>
#include <optional>
#include <sstream>

#include "base/Text.h"
#include "match3/core/BoardCell.h"
#include "match3/core/Level.h"
#include "match3/core/LevelImporter.h"
#include "match3/core/LevelRound.h"
#include "match3/core/LoadingResult.h"
#include "match3/core/M3.h"
#include "match3/core/MechApi.h"
#include "match3/core/Replay.h"
#include "match3/core/Roles.h"
#include "match3/core/Tile.h"
#include "match3/mechs/finish/FinishMech.h"
#include "match3/mechs/gravity/GravityMech.h"
#include "match3/mechs/gravity/GravityMoveProcess.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/input/InputMech.h"
#include "match3/mechs/line/LineMech.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/nearbypos/NearbyPosActionMech.h"
#include "match3/mechs/turn/TurnMech.h"

using namespace match3;

namespace {

constexpr const char* Help = R"(round LEVEL.json [--seed N] [--frame MS] [--replay TEXT] [OPTION ...] [TIME:ACTION ...]

Loads the level, plays the actions at exactly their model times (or the replay), and prints the board whenever it rests,
with the draws and the state of the round's generator. It ends when all is played and the board rests, or when the round
ends or asks the player something.

options
  --bot                     goes on with the first of the best moves until the round ends
  --fall                    a picture every 10 ms while tiles fall, with where they are
  --portal ROW,COL:ROW,COL  tiles that leave the first cell downwards enter the second
actions
  TIME:swap:ROW,COL:ROW,COL
letters
  1 to 8, A  plain tiles by colour     .  empty      #  no cell
  - |        lines                     o  bomb       *  colour bomb
  c          cat bomb                  $  coin       +  any other tile
)";

// For arguments, files and replays that can't be used. main catches it, prints its text and exits
// with 1.
struct Failure : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// What the command line asks for. Portals aren't here: ReadArguments puts them straight into
// TrialPortals.
struct Arguments {
    std::string level;
    int seed = 1;
    int frame = 16;
    std::string replay;
    bool bot = false;
    bool fall = false;
    std::vector<InputActionLogItem> actions;
};

// Stands in for the portals of levels.
class TrialPortals : public BaseMech, public IPortalMech {
public:
    // Static, because the round makes the mech through a function that captures nothing and so
    // can't hand over a list. ReadArguments fills it before a Player exists.
    static inline std::vector<Portal> portals;
    const std::vector<Portal>& Portals() const override { return portals; }
    std::optional<GridCell> GetPosBehindPortalEdge(const GridEdge& edge) const override {
        // If two portals begin at the same edge, the first one given wins.
        for (const Portal& portal : portals)
            if (portal.InEdge == edge) return portal.OutEdge.AdjCell2();
        return {};
    }
};

int ReadNumber(std::string_view text) {
    auto number = text::ToNumber<int>(text);
    if (!number) throw Failure(fmt::format("\"{}\" isn't a number", text));
    return *number;
}

// "3,4" is row 3, column 4. Whether the board has such a cell isn't looked at here.
GridCell ReadCell(std::string_view text) {
    auto parts = text::Split(text, ',');
    if (parts.size() != 2) throw Failure(fmt::format("\"{}\" isn't ROW,COL", text));
    return {ReadNumber(parts[0]), ReadNumber(parts[1])};
}

IPortalMech::Portal ReadPortal(std::string_view text) {
    auto cells = text::Split(text, ':');
    if (cells.size() != 2) throw Failure(fmt::format("\"{}\" isn't ROW,COL:ROW,COL", text));
    // The way in is the lower edge of the first cell and the way out the upper edge of the second,
    // so only tiles that move downwards pass through.
    return {ReadCell(cells[0]).BottomEdge(), ReadCell(cells[1]).TopEdge()};
}

InputActionLogItem ReadAction(std::string_view text) {
    auto parts = text::Split(text, ':');
    // "1200:swap:3,4:3,5" splits into "1200", "swap", "3,4" and "3,5": a swap at 1200 ms of model
    // time. Cells use commas, so the colons divide only the parts.
    if (parts.size() == 4 && parts[1] == "swap")
        return {ReadNumber(parts[0]),
                std::make_shared<TwoCellsAction>(InputActionId::NearbyPos, ReadCell(parts[2]), ReadCell(parts[3]))};
    throw Failure(fmt::format("what is {}? See --help", text));
}

Arguments ReadArguments(int count, char** texts) {
    // Needs at least one argument after the program's name, which main makes sure of.
    Arguments arguments{.level = texts[1]};
    for (int i = 2; i < count; ++i) {
        const std::string_view text = texts[i];
        // Moves i on to the value, so the loop doesn't read it again as an option; text still
        // names the option for the message.
        auto value = [&] {
            if (++i == count) throw Failure(fmt::format("{} wants a value", text));
            return std::string_view(texts[i]);
        };
        if (text == "--seed")
            arguments.seed = ReadNumber(value());
        else if (text == "--frame")
            arguments.frame = std::max(1, ReadNumber(value()));
        else if (text == "--replay")
            arguments.replay = value();
        else if (text == "--bot")
            arguments.bot = true;
        else if (text == "--fall")
            arguments.fall = true;
        else if (text == "--portal")
            TrialPortals::portals.push_back(ReadPortal(value()));
        else
            arguments.actions.push_back(ReadAction(text));
    }
    return arguments;
}

char LetterOf(const Tile* tile) {
    switch (tile->ParentMech->Id()) {
        // The colour is the index into this string: 3 gives '3' and 10 gives 'A', while 0 and 9
        // give a blank. A colour above 10 would need a longer string.
        case MechId::SIMPLE_TILE: return " 12345678 A"[tile->ColorId];
        // The cast relies on each tile of this mech being a LineTile.
        case MechId::LINE: return static_cast<const LineTile*>(tile)->orient == GridOrient::HOR ? '-' : '|';
        case MechId::BOMB: return 'o';
        case MechId::COLOR_BOMB: return '*';
        case MechId::CAT_BOMB: return 'c';
        case MechId::COIN: return '$';
        default: return '+';
    }
}

char LetterOf(const BoardCell* cell) {
    if (!cell->IsEnabled()) return '#';
    // Only a fixed tile shows; a cell without one counts as empty, which is why PrintFall writes
    // moving tiles in by itself.
    return cell->fixedTile ? LetterOf(cell->fixedTile) : '.';
}

const char* NameOf(FinishMechFinishReason reason) {
    // There is no default case, so that compilers can warn when a new reason is left out; the "?"
    // below is for a value that matches none.
    switch (reason) {
        case FinishMechFinishReason::PlayerWonRound: return "won";
        case FinishMechFinishReason::PlayerWonRoundByHack: return "won by debug";
        case FinishMechFinishReason::PlayerLostRoundByTurns: return "lost by turns";
        case FinishMechFinishReason::PlayerLostRoundByTimerBomb: return "lost by timer bomb";
        case FinishMechFinishReason::PlayerLostRoundByShuffle: return "lost by shuffle";
        case FinishMechFinishReason::PlayerLostRoundBySnitch: return "lost by snitch";
        case FinishMechFinishReason::PlayerQuitRound: return "quit";
    }
    return "?";
}

// Plays the round and writes down what it tells.
class Player : IMechApiListener, IFinishMechListener, ITurnMechListener {
public:
    // Everything that shapes the round, which is the seed, the replay and the portals, is set
    // before Load. With --fall the step is that of the model, and --frame has no effect.
    explicit Player(const Arguments& arguments)
        : _frame(arguments.fall ? LevelRound::UPDATE_STEP_TIME : arguments.frame),
          _bot(arguments.bot),
          _fall(arguments.fall),
          _actions(arguments.actions) {
        std::stringstream text;
        std::ifstream file(arguments.level);
        if (!file) throw Failure("can't read " + arguments.level);
        text << file.rdbuf();
        _level.Import(JsonLevelImporter(text.str(), arguments.level));
        // Set after the import, so the seed of the command line stands whatever the level brought
        // along.
        _level.RandomSeed = arguments.seed;
        if (!arguments.replay.empty()) LoadReplay(arguments.replay);
        if (!TrialPortals::portals.empty())
            _round.extraMechs.push_back(
                {MechId::PORTAL, "portal", InLevelIncludingPolicy::Always, LevelDataImportingPolicy::Never,
                 []() -> std::unique_ptr<BaseMech> { return std::make_unique<TrialPortals>(); }});
        if (int result = _round.Load(&_level)) throw Failure(GetLoadingResultMessageByCode(result));
        // The listeners are set only after Load, so no call for the first resting board can reach
        // them; the constructor prints that board itself.
        _round.MechApi()->listener = this;
        _round.MechApi()->FinishMech->listener = this;
        _round.MechApi()->TurnMech->listener = this;
        PrintBoard();
    }

    void Run() {
        size_t next = 0;
        // A level that never rests is broken; an hour of model time is long enough to say so.
        while (!_end && !_asks && _round.PassedTime() < 3'600'000) {
            // The order of the tests matters: TryMakeBestMove really makes a move, so it is asked
            // only when all given actions are played and the board awaits one. If it finds none,
            // or its move is refused, the run is over.
            if (next == _actions.size() && AwaitsMove() && (!_bot || !TryMakeBestMove())) break;
            int passed = _frame;
            // Shortens the step so that time stops exactly at the next action: with 96 ms passed,
            // a frame of 16 and an action at 100, it is 4.
            if (next < _actions.size()) passed = std::min(passed, _actions[next].time - _round.PassedTime());
            _round.Update(passed);
            if (_fall && !_round.MechApi()->GravityMech->moveProcesses().empty()) PrintFall();
            // Plays everything that is due, so several actions may share one time. Actions go in
            // the order given; one with an earlier time than the one before it follows that one at
            // once.
            while (next < _actions.size() && _actions[next].time <= _round.PassedTime() && !_end)
                if (auto& action = _actions[next++].action; !_round.TryTriggerInputAction(action))
                    fmt::print("{} refused {}\n", _round.PassedTime(), action->ToString());
        }
        if (_end) fmt::print("end {}\n", NameOf(*_end));
        // Printed however the loop ended, so the run can be repeated with --replay.
        fmt::print("replay {}\n", _round.GetEncodedReplay());
    }

private:
    void LoadReplay(const std::string& text) {
        auto replay = std::make_shared<Replay>();
        if (auto error = DecodeReplay(text, *replay); error != ReplayDecodeError::None)
            throw Failure(ErrorToDebugString(error));
        // The level takes its id from the replay, over what the import gave. It then shares the
        // replay, which thus outlives this method.
        _level.levelId = replay->levelId;
        _level.ReplayForPlayback = replay;
    }

    bool AwaitsMove() const {
        // While a replay plays the answer is no, so Run neither stops at a resting board nor lets
        // the bot step in.
        return !_round.IsReplayPlaybackMode() && _round.MechApi()->SystemIsStable() &&
               _round.MechApi()->InputMech->IsInputEnabled();
    }

    // Two boost tiles side by side are a move too, though not a match.
    bool TryMakeBestMove() {
        const MechApi* api = _round.MechApi();
        // Tells whether the input was accepted; Run stops on false instead of trying the same move
        // for ever.
        auto tryMove = [api](const BoardCell* from, const BoardCell* to) {
            return api->InputMech->TryTriggerNearbyPosAction(from->Pos(), to->Pos());
        };
        // Matches go before boosts: as soon as there is one, its answer is final and the search
        // below isn't reached.
        if (const auto moves = api->MatchMech->GetBestAvailableMoves(); !moves.empty())
            return tryMove(moves[0].leadCell, moves[0].destCell);
        // Takes the first pair that is sure to use a turn, in the order of the cells, so the
        // choice is the same for the same board. A neighbour can be null, hence the test of to.
        for (BoardCell* from : api->EnabledBoardCells())
            for (BoardCell* to : from->EnumerateAdjCells())
                if (to && api->NearbyPosActionMech->WillTriggerWithGuaranteedTurnRegardlessTileColors(from, to))
                    return tryMove(from, to);
        return false;
    }

    void PrintBoard() const {
        const auto& random = _round.MechApi()->Random();
        // Time, draw count and generator state together show where two runs of the same level
        // begin to differ.
        fmt::print("{} rest draws={} state={}\n", _round.PassedTime(), random.DrawCount(), random.State());
        for (const std::string& row : DrawBoard()) fmt::print("{}\n", row);
    }

    // Tiles on their way stand in the cell that is nearest; beside the board is where they are.
    void PrintFall() const {
        auto rows = DrawBoard();
        std::vector<std::string> places(rows.size());
        for (const GravityMoveProcess* process : _round.MechApi()->GravityMech->moveProcesses()) {
            const GridCell pos = process->tile->NearestGridCell();
            // A tile above the board has a negative row. At row -1 its letter isn't drawn, since
            // rows has no such line, but its place is still listed beside row 0.
            const size_t row = static_cast<size_t>(std::max(pos.row, 0));
            if (pos.row >= 0) rows[row][static_cast<size_t>(pos.col)] = LetterOf(process->tile);
            places[row] += fmt::format("  {} {:.2f},{:.2f}", LetterOf(process->tile), process->tile->Pos.row,
                                       process->tile->Pos.col);
        }
        fmt::print("{} fall\n", _round.PassedTime());
        for (size_t i = 0; i < rows.size(); ++i) fmt::print("{}{}\n", rows[i], places[i]);
    }

    std::vector<std::string> DrawBoard() const {
        std::vector<std::string> rows;
        for (const BoardCell* cell : _round.MechApi()->BoardCells()) {
            // A cell without a left neighbour begins a new line. This needs the cells row by row
            // from the left, disabled ones included, and PrintFall relies on it when it uses row
            // and column as indexes.
            if (!cell->LeftCell) rows.emplace_back();
            rows.back() += LetterOf(cell);
        }
        return rows;
    }

    void OnSystemBecomeStable() override { PrintBoard(); }
    void OnSystemBecomeUnstable() override {}
    // Only notes the reason. The call comes from within the round, and Run sees it in its loop and
    // prints it after the last board.
    void OnLevelRoundFinished(FinishMechFinishReason reason) override { _end = reason; }
    void OnTurnCountChanged() override {}
    void OnTurnFailAnswerStarted() override {
        fmt::print("{} asks: more turns?\n", _round.PassedTime());
        // Ends the loop in Run, as nobody here can answer. Should the question be over within the
        // same update, OnTurnFailAnswerFinished takes this back and the round goes on.
        _asks = true;
    }
    void OnTurnFailAnswerFinished() override { _asks = false; }
    void OnSwapDone(BoardCell*, BoardCell*) override {}

    // Stands before _round, which gets its address in Load: members are destroyed in reverse
    // order, so the level outlives the round.
    Level _level;
    LevelRound _round;
    int _frame;
    bool _bot, _fall;
    std::vector<InputActionLogItem> _actions;
    // Empty as long as the round goes on.
    std::optional<FinishMechFinishReason> _end;
    bool _asks = false;
};

}  // namespace

int main(int count, char** arguments) {
    // Help is recognised only as the first argument, and a call without arguments gets it too;
    // both exit with 0.
    if (count < 2 || std::string_view(arguments[1]) == "--help") {
        std::fputs(Help, stdout);
        return 0;
    }
    try {
        Player(ReadArguments(count, arguments)).Run();
        return 0;
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
}

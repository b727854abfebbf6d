// Plays a level in the console, for developers: moves in, boards out. Everything it prints comes from the model.
#include <fmt/core.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>

#include "base/Text.h"
#include "bot/TrialPortals.h"
#include "bot/Verdict.h"
#include "level/LevelDrawing.h"
#include "level/LevelFile.h"
#include "match3/core/M3.h"
#include "match3/core/MechId.h"
#include "match3/core/Roles.h"
#include "match3/mechs/input/InputActions.h"
#include "round/Player.h"

using namespace match3;

namespace {

// Written by hand, so a change to ActionKinds or to the options in ReadArguments has to be made
// here too. ReadAction sends people here when it can't read a word.
constexpr const char* Help = R"(round LEVEL [OPTION ...] [TIME:ACTION ...]

Loads the level, plays the actions at exactly their model times (or the replay), and prints the board whenever it rests,
with the draws and the state of the round's generator. It ends when all is played and the board rests, or when the round
ends or asks the player something.

LEVEL is a file, as people write it (.level) or as the game reads it (.json), or a board drawn in letters with / between
its rows:

  round 12345/23-o1/34512 --strikes 1000:swap:1,2:1,3

options
  --seed N                  the seed of the round's generator; 1 unless said
  --frame MS                lets the time pass in steps of so many milliseconds; 16 unless said
  --replay TEXT             plays a recorded round, by its code
  --boosts ID,ID ...        start boosts: 0 colour bomb, 1 coins, 2 cat bomb, 3 line and bomb
  --costs N,N,N,N,N         turns that magic time spends on a line, bomb, colour bomb, coin and cat bomb
  --bot                     goes on with the first of the best moves until the round ends
  --wild                    goes on with anything a player may do
  --judge N                 only says how a hasty and a careful player fare in N rounds; of several files in a row each,
                            with what lies outside the band of docs/levels.md
  --strikes                 prints which cells are struck, and when
  --fall                    prints the board every 10 ms while tiles fall, with their places
  --restore                 puts the board away and back after each action, which must change nothing
  --portal ROW,COL:ROW,COL  tiles that leave the first cell downwards enter the second
actions
  TIME:ACTION:ROW,COL:ROW,COL  swap, paw
  TIME:ACTION:ROW,COL          whip, maul, line, hit
  TIME:ACTION                  revert, broom, skip, exit, skip-tutorial, any-key, shuffle, empty-turn, win, lose
  TIME:ACTION:N                turns, snitch, timer-bomb: the answer to a question; 0: the player gives up
letters
  1 to 8, A  plain tiles by colour     .  empty      #  no cell
  - |        lines                     o  bomb       *  colour bomb
  c          cat bomb                  $  coin       +  a tile without colour
Elements stand in drawings of their own beside the board, in the letters of docs/levels.md. Whatever happens to one is
told as its listener hears it, with the time and the cell:

  round content/samples/chest.level 1000:swap:1,1:2,1
)";

// What is wrong with the command line. main catches it as a std::exception like any other error,
// prints the message to stderr and returns 1.
struct Failure : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// ---- Mechanics that only trials have

class StrikePrinter : public BaseMech, public ICellHitReactMech {
public:
    // Only watches. It takes part in each hit like a real mechanic but prints the cell and leaves
    // the board alone.
    int CellHitReactPriority() override { return 1000; }
    void ReactOnCellHit(BoardCell* cell, const Hit*, bool, bool& hitStopped, bool& hitCausedChanges) override {
        // Both answers have to be given: the hit isn't stopped here, and nothing was changed by
        // it.
        hitStopped = hitCausedChanges = false;
        fmt::print("{} strikes {},{}\n", api->LevelRoundPassedTime(), cell->Pos().row, cell->Pos().col);
    }
};

// Describes a mechanic that no level asks for: it is always included and never looks for data of
// its own in the level. The factory captures nothing and calls the default constructor, so
// whatever a trial needs to know must reach it another way, as the static list of TrialPortals
// does.
template <class Mech>
MechDescriptor Trial(int id, const char* name) {
    return {id, name, InLevelIncludingPolicy::Always, LevelDataImportingPolicy::Never,
            []() -> std::unique_ptr<BaseMech> { return std::make_unique<Mech>(); }};
}

// ---- The command line

int ReadNumber(std::string_view text) {
    auto number = text::ToNumber<int>(text);
    if (!number) throw Failure(fmt::format("\"{}\" isn't a number", text));
    return *number;
}

// One bad part fails the whole list, since ReadNumber throws.
std::vector<int> ReadNumbers(std::string_view text) {
    std::vector<int> numbers;
    for (std::string_view part : text::Split(text, ',')) numbers.push_back(ReadNumber(part));
    return numbers;
}

// Takes "1,2" as row 1, column 2. Whether the board has such a cell isn't checked here, as the
// board isn't known yet.
GridCell ReadCell(std::string_view text) {
    const auto numbers = ReadNumbers(text);
    if (numbers.size() != 2) throw Failure(fmt::format("\"{}\" isn't ROW,COL", text));
    return {numbers[0], numbers[1]};
}

// For "3,4:0,4" the entrance is the bottom edge of cell 3,4 and the exit the top edge of 0,4, so
// tiles leave downwards and come in from above.
IPortalMech::Portal ReadPortal(std::string_view text) {
    auto cells = text::Split(text, ':');
    if (cells.size() != 2) throw Failure(fmt::format("\"{}\" isn't ROW,COL:ROW,COL", text));
    return {ReadCell(cells[0]).BottomEdge(), ReadCell(cells[1]).TopEdge()};
}

using Words = std::vector<std::string_view>;
// How an action is written and made. The makers get all words of the text, so 0 is the time, 1 the
// name, and what belongs to the action starts at 2.
struct ActionKind {
    const char* name;
    int id;
    size_t wordCount;  // after the name
    std::shared_ptr<BaseInputAction> (*make)(int id, const Words& words);
};

std::shared_ptr<BaseInputAction> MakePlain(int id, const Words&) { return std::make_shared<PlainAction>(id); }
// The makers read their words without looking at the count; ReadAction has compared it with
// wordCount before it calls them.
std::shared_ptr<BaseInputAction> MakeAtCell(int id, const Words& words) {
    return std::make_shared<CellAction>(id, ReadCell(words[2]));
}
std::shared_ptr<BaseInputAction> MakeWithTwoCells(int id, const Words& words) {
    return std::make_shared<TwoCellsAction>(id, ReadCell(words[2]), ReadCell(words[3]));
}
// Passes the number on as it is, while MakeAnswer below only asks whether it is 0.
std::shared_ptr<BaseInputAction> MakeTurns(int, const Words& words) {
    return std::make_shared<AnswerTurnFailAction>(ReadNumber(words[2]));
}
// 0 becomes false, by which the player gives up; any other number is true.
std::shared_ptr<BaseInputAction> MakeAnswer(int id, const Words& words) {
    return std::make_shared<AnswerFailAction>(id, ReadNumber(words[2]) != 0);
}

// The count in each row must cover the words its maker reads: 2 for MakeWithTwoCells, which goes
// up to words[3], and 1 for those that stop at words[2].
constexpr ActionKind ActionKinds[] = {{"swap", InputActionId::NearbyPos, 2, MakeWithTwoCells},
                                      {"paw", InputActionId::PawBoost, 2, MakeWithTwoCells},
                                      {"whip", InputActionId::WhipBoost, 1, MakeAtCell},
                                      {"maul", InputActionId::MaulBoost, 1, MakeAtCell},
                                      {"line", InputActionId::LineTransformerBoost, 1, MakeAtCell},
                                      {"hit", InputActionId::DbgHit, 1, MakeAtCell},
                                      {"revert", InputActionId::RevertTurnBoost, 0, MakePlain},
                                      {"broom", InputActionId::BroomBoost, 0, MakePlain},
                                      {"skip", InputActionId::Skip, 0, MakePlain},
                                      {"exit", InputActionId::Exit, 0, MakePlain},
                                      {"skip-tutorial", InputActionId::SkipTutorial, 0, MakePlain},
                                      {"any-key", InputActionId::AnyKey, 0, MakePlain},
                                      {"shuffle", InputActionId::DbgShuffle, 0, MakePlain},
                                      {"empty-turn", InputActionId::DbgEmptyTurn, 0, MakePlain},
                                      {"win", InputActionId::DbgWin, 0, MakePlain},
                                      {"lose", InputActionId::DbgLose, 0, MakePlain},
                                      {"turns", InputActionId::AnswerTurnFail, 1, MakeTurns},
                                      {"snitch", InputActionId::AnswerSnitchFail, 1, MakeAnswer},
                                      {"timer-bomb", InputActionId::AnswerTimerBombFail, 1, MakeAnswer}};

// "1000:swap:1,2:1,3" has four words, which is 2 for time and name and 2 for the cells. With one
// cell missing there are three, no row fits, and the error is the same as for an unknown name.
InputActionLogItem ReadAction(std::string_view text) {
    const Words words = text::Split(text, ':');
    for (const ActionKind& kind : ActionKinds)
        if (words.size() == 2 + kind.wordCount && words[1] == kind.name)
            return {ReadNumber(words[0]), kind.make(kind.id, words)};
    throw Failure(fmt::format("what is {}? See --help", text));
}

// Has a goal that is out of reach, so that the round goes on for as long as there are turns.
std::string DrawnLevel(const std::string& rows) {
    return LevelDrawing{.drawing = text::Replace(rows, "/", "\n"), .goals = R"([{"dmi":20,"smi":40,"c":1000,"si":1}])"}
        .LevelText();
}

std::string ReadLevel(const std::string& name) {
    // The ending alone decides. A name with any other ending is read as a drawing, even if such a
    // file exists.
    const bool isFile = name.ends_with(".level") || name.ends_with(".json");
    return isFile ? ReadLevelFile(name) : DrawnLevel(name);
}

// Narrower than the test in ReadLevel: a .json file can be the first level but not a further one.
bool IsLevelFile(std::string_view text) { return text.ends_with(".level"); }

// Needs texts[1] to exist, which main checks. The first level is read at once, so an error in it
// comes before any error in the options.
Arguments ReadArguments(int count, char** texts) {
    Arguments arguments{.level = ReadLevel(texts[1])};
    int i = 2;
    // Further levels must follow the first directly. After the first option or action, a file name
    // would be taken for an action and refused.
    for (; i < count && IsLevelFile(texts[i]); ++i) arguments.furtherLevels.emplace_back(texts[i]);
    for (; i < count; ++i) {
        const std::string_view text = texts[i];
        // Moves i on to the value, so the loop goes on behind it. `text` still names the option,
        // which is what the error has to tell. In "--seed 7" i goes from the option to the 7.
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
        else if (text == "--boosts")
            for (int id : ReadNumbers(value())) arguments.startBoosts.push_back(static_cast<StartBoostId>(id));
        else if (text == "--costs")
            arguments.turnCosts = ReadNumbers(value());
        else if (text == "--bot")
            arguments.bot = Bot::Style::Best;
        else if (text == "--wild")
            arguments.bot = Bot::Style::Wild;
        else if (text == "--judge")
            arguments.judgedRounds = ReadNumber(value());
        else if (text == "--strikes")
            arguments.extraMechs.push_back(Trial<StrikePrinter>(0, "strikes"));
        else if (text == "--fall")
            arguments.printsFalls = true;
        else if (text == "--restore")
            arguments.restoresBoard = true;
        else if (text == "--portal")
            TrialPortals::portals.push_back(ReadPortal(value()));
        else
            arguments.actions.push_back(ReadAction(text));
    }
    // Player finds a cost by its place among five kinds of tile, so a shorter list would leave
    // some without one. No list at all is fine: the model then uses its own costs.
    if (!arguments.turnCosts.empty() && arguments.turnCosts.size() != 5) throw Failure("--costs wants five numbers");
    if (!TrialPortals::portals.empty()) arguments.extraMechs.push_back(Trial<TrialPortals>(MechId::PORTAL, "portal"));
    // Set after the loop, so it overrules --frame wherever that stood. One step of the model at a
    // time shows each place a falling tile takes.
    if (arguments.printsFalls) arguments.frame = LevelRound::UPDATE_STEP_TIME;
    // Comes last and so wins over --fall too. Player looks for a rest once a step, and with steps
    // of 1 it finds one at the earliest moment.
    if (arguments.restoresBoard) arguments.frame = 1;
    return arguments;
}

// Takes the first level's path apart from the arguments, because those hold only its text, and a
// row of the verdict is made from a file.
void JudgeAll(const Arguments& arguments, const char* first) {
    auto levels = arguments.furtherLevels;
    levels.emplace_back(first);
    // Sorts by the number in the file name, then by the name; a name that is no number counts as
    // 0. So chest, 9 and 10 come in this order, where plain text order would put 10 before 9.
    std::ranges::sort(levels, {}, [](const std::filesystem::path& level) {
        const std::string name = level.stem().string();
        return std::pair(text::ToNumber<int>(name).value_or(0), name);
    });
    for (const auto& level : levels) {
        std::fputs(VerdictRow(level, arguments.judgedRounds, arguments.startBoosts).c_str(), stdout);
        // Judging takes many rounds, so each row is shown as soon as it is there, also when the
        // output goes to a pipe.
        std::fflush(stdout);
    }
}

}  // namespace

int main(int count, char** texts) {
    // --help counts only as the first word; later it would be read as an action.
    if (count < 2 || std::string_view(texts[1]) == "--help") {
        std::fputs(Help, stdout);
        return 0;
    }
    try {
        // Has to live until Run returns, since Player keeps only a reference to it.
        const Arguments arguments = ReadArguments(count, texts);
        // Several levels make sense only with a positive --judge; without it they are an error,
        // and a single level is played.
        if (!arguments.furtherLevels.empty() && arguments.judgedRounds > 0)
            JudgeAll(arguments, texts[1]);
        else if (!arguments.furtherLevels.empty())
            throw Failure("one level at a time, unless they are judged");
        else if (arguments.judgedRounds > 0)
            std::fputs(Verdict(arguments.level, arguments.judgedRounds, arguments.startBoosts).c_str(), stdout);
        else
            Player(arguments).Run();
        return 0;
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
}

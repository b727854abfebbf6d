// Plays a few levels by touching the screen, on a clock of its own, with a picture of each stage.
#include <filesystem>
#include <map>

#include "Places.h"
#include "Shots.h"
#include "base/Text.h"
#include "bot/Bot.h"
#include "engine/Random.h"
#include "game/match3scene/Match3Scene.h"
#include "level/LevelFile.h"
#include "match3/core/MechId.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/magictime/MagicTimeMech.h"
#include "match3/mechs/match/MatchMech.h"
#include "ui/framework/WindowManager.h"

namespace {

using namespace game::match3scene;

// One game with one level, meant to be played once: the constructor returns when the level is
// ready, and Play takes it from there to the start of the next.
class PlayedLevel : HiddenGame {
public:
    PlayedLevel(const std::filesystem::path& folder, const shots::Screen& screen, const app::FirstLevel& level)
        : HiddenGame(folder / shots::User, {},
                     {.width = screen.width,
                      .height = screen.height,
                      .language = shots::Language(),
                      .first = level,
                      .frameSeconds = 1 / 60.f}),
          _album(folder, screen.name) {
        // A fixed seed, together with the fixed length of a frame, lets each run show the same
        // boards. It has to be set before waiting, as the level is still being loaded then.
        engine::random::Seed(7);
        WaitForLevel();
    }

    // Shoots the start, a swap that fails, the moves, the windows at the end and what comes next.
    // The pauses are tuned to the game's animations, so changing one shifts what the later
    // pictures show.
    void Play() {
        hand.Wait(0.4f);
        Shoot("start");
        hand.Wait(1.5f);
        Shoot("board");
        hand.Wait(2.9f);
        Shoot("hint");
        FailedSwap();
        do {
            // The count isn't reset when the round gets more turns, so 100 is the limit for all of
            // them together. It also ends a level that the player can't win.
            for (; !IsOver() && _moveCount < 100; ++_moveCount) Move();
            if (Round().MagicTimeMech->Phase1IsStarted()) {
                hand.Wait(1.2f);
                Shoot("magic-time");
                hand.Wait(2.2f);
                Shoot("magic-time-spawn");
            }
            // Answering one window may open another, so this goes on until none is left. If a
            // loader or comics follow, the level is behind us; otherwise the round continues and
            // the outer loop makes more moves.
            hand.WaitUntil([] { return Windows().HasOpenedWindows(); }, 60);
            while (Windows().HasOpenedWindows()) Answer(Windows().TopWindow()->object.name);
        } while (!engine::Hand::Find("LoaderOverlay") && !engine::Hand::Find("ComicsOverlay"));  // it got more turns
        Shoot("curtain");
        hand.Wait(0.2f);
        WaitForLevel();
        hand.Wait(1);
        Shoot("next");
    }

private:
    // Also stops when the game gives a reason why the level can't start, so a bad level ends in an
    // error instead of endless waiting.
    void WaitForLevel() {
        stage.RunUntil([this] { return game.IsPlaying() || !game.WhyNoFirstLevel().empty(); });
        if (!game.IsPlaying()) throw std::runtime_error("the level can't be played: " + game.WhyNoFirstLevel());
    }
    // Looked up at each use and not kept, since the scene changes when the next level begins.
    static match3::MechApi& Round() { return *Match3Scene::Instance()->LevelRound()->MechApi(); }
    static bool IsOver() { return Round().GoalMech->TestAllRoundGoalsCompleted() || Windows().HasOpenedWindows(); }
    static ui::WindowManager& Windows() { return *ui::WindowManager::Instance(); }

    // Buys more turns as long as there are keys and hope, then gives up, and goes on in any case.
    void Answer(const std::string& window) {
        hand.Wait(1.8f);
        Shoot(window);
        // Once true it stays true. An alert sets it, or a 61st move: from then on a window that
        // offers to sell turns is closed.
        _isPoor |= window == "AlertWindow" || _moveCount > 60;  // in the first levels turns cost nothing
        static const std::map<std::string, std::string> buttons{
            {"AlertWindow", "Ok"},           {"OutOfTurnsWindow", "Buy"},      {"OutOfTurnsConfirmWindow", "Confirm"},
            {"LevelCompleteWindow", "Play"}, {"LevelFailByMechWindow", "Buy"}, {"StartLevelWindow", "Play"},
            {"RestartLevelWindow", "Play"}};
        // A window that isn't in the table throws here, so a new kind of window needs its button
        // added above.
        const std::string& button = buttons.at(window);
        // Being poor only changes "Buy". With 61 moves made, OutOfTurnsWindow gets "Close", while
        // the other windows get their usual button.
        hand.Tap(window + "/" + (button == "Buy" && _isPoor ? "Close" : button));
        hand.Wait(0.2f);
    }
    static engine::Vec2 PlaceOf(const match3::GridCell& cell) {
        return Match3Scene::Instance()->boardCamera->WorldToScreen(BoardView::GetCenterPosition(cell).xy());
    }
    // Waits for the board to come to rest, or for the end of the round, when a window may open
    // before the board is stable.
    void Rest() {
        hand.WaitUntil([] { return Round().SystemIsStable() || IsOver(); }, 30);
        hand.Wait(0.1f);
    }
    void Swipe(const match3::GridCell& from, const match3::GridCell& to) {
        hand.PressAt(PlaceOf(from));
        hand.MoveTo(PlaceOf(to), 0.1f);
        hand.Release();
    }

    // Two tiles that don't match, by taps.
    void FailedSwap() {
        // Takes the first cell whose right neighbour has a tile of another colour and where
        // swapping makes no match. At the right edge there is no neighbour. If no such pair
        // exists, the pictures are left out and play goes on.
        for (match3::BoardCell* cell : Round().EnabledBoardCells()) {
            match3::BoardCell* other = cell->RightCell;
            if (!other || !cell->fixedTile || !other->fixedTile ||
                cell->fixedTile->ColorId == other->fixedTile->ColorId || Bot::MakesMatch(&Round(), cell, other))
                continue;
            for (const match3::BoardCell* tapped : {cell, other}) {
                hand.PressAt(PlaceOf(tapped->Pos()));
                hand.Release();
                hand.Wait();
                // Only the first tap selects a tile; the second already starts the swap.
                if (tapped == cell) Shoot("selected");
            }
            // Catches the tiles on their way to each other; the longer pause below catches them on
            // the way back.
            hand.Wait(0.1f);
            Shoot("swap");
            hand.Wait(0.35f);
            Shoot("swap-back");
            return Rest();
        }
    }

    void Move() {
        const auto [from, to] = ChooseMove();
        Swipe(from, to);
        // Only the first six moves get pictures, named from move-0 to move-5, as Play raises the
        // count after the move. They are taken 0.3 and 0.65 after the swipe, before the board
        // rests.
        if (_moveCount < 6) {
            hand.Wait(0.3f);
            Shoot("move-" + std::to_string(_moveCount) + "-blow");
            hand.Wait(0.35f);
            Shoot("move-" + std::to_string(_moveCount) + "-fall");
        }
        Rest();
    }

    // Two boost tiles beside each other, or else the best match.
    static std::pair<match3::GridCell, match3::GridCell> ChooseMove() {
        // Boosts are recognised by a range of numbers, so a new one must lie between these two
        // ids. A missing cell or tile counts as 0 and isn't followed.
        auto isBoost = [](const match3::BoardCell* cell) {
            const int mech = cell && cell->fixedTile ? cell->fixedTile->ParentMech->Id() : 0;
            return mech >= match3::MechId::LINE && mech <= match3::MechId::CAT_BOMB;
        };
        // Comparing each cell with its right and lower neighbours is enough to find every adjacent
        // pair once.
        for (const match3::BoardCell* cell : Round().EnabledBoardCells())
            for (const match3::BoardCell* other : {cell->RightCell, cell->DownCell})
                if (isBoost(cell) && isBoost(other)) return {cell->Pos(), other->Pos()};
        const auto moves = Round().MatchMech->GetBestAvailableMoves();
        if (!moves.empty()) return {moves.front().leadCell->Pos(), moves.front().destCell->Pos()};
        // With no match on the board, a single boost is swapped with whatever lies to its right.
        for (const match3::BoardCell* cell : Round().EnabledBoardCells())
            if (isBoost(cell) && cell->RightCell) return {cell->Pos(), cell->RightCell->Pos()};
        // Nothing can be moved: both cells are the same, so the swipe goes nowhere. It still
        // counts as a move, which lets the loop in Play come to its end.
        return {};
    }

    void Shoot(const std::string& title) { _album.Shoot(stage, title); }

    shots::Album _album;
    // Runs on through all rounds; it names the pictures, limits the moves and decides when to stop
    // buying.
    int _moveCount = 0;
    bool _isPoor = false;
};

// A number on the map, or a file.
app::FirstLevel LevelOf(const std::string& what) {
    // Text that is a number has to name a level in the content folder. Anything else is taken as a
    // path, and that file's text is played as level 1.
    if (auto number = text::ToNumber<int>(what)) {
        if (!std::filesystem::exists(SourceDir() + "/content/levels/" + what + ".level"))
            throw std::runtime_error("there is no level " + what);
        return {.number = *number};
    }
    return {.number = 1, .text = ReadLevelFile(what)};
}

// Only the first argument is used, and level 1 is the default. Each screen gets a new game, which
// is gone before the next one starts.
const shots::Group level{"level", "[NUMBER | FILE]", [](const auto& folder, const auto& arguments) {
                             for (const auto& screen : shots::Screens)
                                 PlayedLevel(folder, screen, LevelOf(arguments.empty() ? "1" : arguments[0])).Play();
                         }};

}  // namespace

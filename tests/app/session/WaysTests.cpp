/*
 * Walks written routes from the map through a level's windows and back, then compares what the
 * player owns with what the route should leave. Go puts the player into the same state, hands the
 * words of the route to Do one by one, and reads the result once the map is back. One running game
 * serves the whole table, so each route begins where the one before it ended. The table is walked
 * in three manners of tapping, and the log is searched for errors at the end.
 */
#include <gtest/gtest.h>

#include "app/session/Visit.h"
#include "base/Text.h"
#include "game/map/MapScene.h"
#include "game/match3scene/Match3Scene.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/LevelController.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/turn/TurnMech.h"
#include "ui/framework/WindowManager.h"
#include "ui/windows/level/StartLevelWindow.h"

namespace {

using engine::Hand;
using game::library::BoostLibrary;
using game::match3scene::Match3Scene;

// A way from the map into a level and back to the map, as the buttons on it, and what the player has afterwards.
struct Way {
    // Words are separated by spaces and done in order. The second text must match what Go formats,
    // character for character.
    const char *buttons, *left;  // lives, keys, colour bombs, and the level that comes next
};
// Every route starts with 5 lives, 200 keys, 1 bomb and level 3. Buying turns costs 90 keys (200
// to 110), and filling up the lives costs 60 (200 to 140). Quitting costs a life, but not under
// endless lives; where those end during play, only one of the two quits is paid for. A bomb chosen
// twice is put back and stays with the player. A level begun with "test" changes nothing.
constexpr Way Ways[] = {
    {"node Start/Close", "5 200 1, level 3"},
    {"node Start/Play win Complete/Close", "5 200 1, level 4"},
    {"node Start/Play win Complete/Play Start/Close", "5 200 1, level 4"},
    {"node Start/Play win Complete/Play Start/Play win Complete/Close", "5 200 1, level 5"},
    {"node Start/2 Start/Play quit Quit/Close win Complete/Close", "5 200 0, level 4"},
    {"node Start/2 Start/2 Start/Play quit Quit/Quit Restart/Close", "4 200 1, level 3"},
    {"node Start/Play quit Quit/Quit Restart/2 Restart/Play win Complete/Close", "4 200 0, level 4"},
    {"node free Start/2 Start/Play quit Quit/Quit Restart/2 Restart/Play win Complete/Close", "4 200 0, level 4"},
    {"node Start/Play quit win Complete/Close", "5 200 1, level 4"},
    {"node Start/Play quit spend Quit/Quit OutOfTurns/Close Confirm/Confirm Restart/Close", "4 200 1, level 3"},
    {"endless node Start/Play quit Quit/Quit Restart/Close", "5 200 1, level 3"},
    {"endless node Start/Play over quit Quit/Quit Restart/Play quit Quit/Quit Restart/Close", "4 200 1, level 3"},
    {"node Start/Play lose OutOfTurns/Buy win Complete/Close", "5 110 1, level 4"},
    {"node Start/Play lose OutOfTurns/Close Confirm/Cancel OutOfTurns/Buy win Complete/Close", "5 110 1, level 4"},
    {"node Start/Play lose OutOfTurns/Close Confirm/Confirm Restart/Close", "4 200 1, level 3"},
    {"test Start/2 Start/Play win Complete/Play", "5 200 1, level 3"},
    {"test Start/Play quit Quit/Quit Restart/2 Restart/Play win Complete/Play", "5 200 1, level 3"},
    {"poor node Start/Play Lives/Close Start/Close", "0 200 1, level 3"},
    {"poor node Start/Play Lives/Buy Start/Play win Complete/Close", "5 140 1, level 4"}};

// The slash belongs to the brief name, so "Start/Play" becomes "StartLevelWindow/Play". A full
// name matches no other entry, so going on through the list does not change it again.
constexpr std::pair<const char*, const char*> Names[] = {
    {"Start/", "StartLevelWindow/"},      {"Complete/", "LevelCompleteWindow/"},    {"Restart/", "RestartLevelWindow/"},
    {"OutOfTurns/", "OutOfTurnsWindow/"}, {"Confirm/", "OutOfTurnsConfirmWindow/"}, {"Quit/", "LevelQuitWindow/"},
    {"Lives/", "LivesBuyWindow/"}};

// Calm taps each button once, TapsTwice taps again at once, and Turns rotates the device before
// each tap.
enum class Manner { Calm, TapsTwice, Turns };

struct WaysOfALevel : testing::TestWithParam<Manner>, Phone {
    WaysOfALevel() {
        stage.RunUntil([&] { return game.IsPlaying(); });
        PutGiftsAside();
    }
    void Go(const Way& way) {
        player.SetLevel(2, 3);
        // An earlier route may have left endless lives running, which would spare this one the
        // lives it should lose.
        player.GetData().lives.infiniteLivesEndStamp = 0;
        // The counts are changed by differences, so whatever the last route left is evened out: 4
        // lives get 1 more, 0 lives get 5.
        player.Lives()->ChangeLiveDatas(5 - player.Lives()->Count());
        player.Money()->ChangeMoneyDatas(1, 200 - player.Money()->GetHardCount());
        player.Boosts()->ChangeBoostData(BoostLibrary::ID_COLOR_BOMB, 1 - Bombs(), false);
        for (const auto step : text::Split(way.buttons, ' ')) Do(std::string(step));
        // The last button may still be leading back from the level. Counts read before the map is
        // played could be unfinished.
        Await("the map", [] { return game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
        hand.Wait(0.5f);
        EXPECT_EQ(fmt::format("{} {} {}, level {}", player.Lives()->Count(), player.Money()->GetHardCount(), Bombs(),
                              player.Levels()->CurrentLevelOrder()),
                  way.left);
        // The text compared above would show neither a life still reserved nor a window left open.
        EXPECT_FALSE(player.GetData().lives.hasReservedLife);
        EXPECT_FALSE(ui::WindowManager::Instance()->HasOpenedWindows());
    }
    // The order of the checks matters. Named words come first, then anything with a slash is a
    // tap, and what remains needs a loaded level, which is awaited once for all of it. A word that
    // is none of "quit", "spend" and "win" acts as "lose".
    void Do(const std::string& step) {
        if (step == "node" || step == "test") return PlayNextLevel(step == "test");
        if (step == "poor") return player.Lives()->ChangeLiveDatas(-5);
        if (step == "endless") return player.Lives()->AddInfiniteLives(30);
        if (step == "over") return void(player.GetData().lives.infiniteLivesEndStamp = 0);
        if (step == "free") {  // as the tutorial gives a booster away
            using Window = ui::OnScreen<ui::StartLevelWindow>;
            Await("the window", [] { return Window::Ready() != nullptr; });
            return Window::Ready()->SetInfiniteStartBoostModeForTutorial(BoostLibrary::ID_COLOR_BOMB);
        }
        if (step.find('/') != step.npos) return Tap(step);
        Await("the level", [] { return Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded(); });
        if (step == "quit") {
            hand.Wait(0.7f);
            hand.Tap("Settings");
            hand.Wait(0.5f);
            return hand.Tap("Exit");
        }
        if (step == "spend") {  // the round asks for more turns, behind the window that is open
            auto& turns = *Match3Scene::Instance()->LevelRound()->MechApi()->TurnMech;
            // Stops at the last turn instead of waiting for a window as "lose" does, because the
            // quit window is already open here and would end that wait at once.
            Await("no turns", [&] {
                if (!turns.TurnsCountBalance().IsComplete()) Trigger(match3::InputActionId::DbgEmptyTurn);
                return turns.TurnsCountBalance().IsComplete();
            });
            return hand.Wait(0.5f);
        }
        const bool wins = step == "win";
        // The action is repeated until a window opens. In "quit win" one is open already, so the
        // action is triggered once and the next tap waits for its outcome.
        Await(step, [&] {
            Trigger(wins ? match3::InputActionId::DbgWin : match3::InputActionId::DbgEmptyTurn);
            return ui::WindowManager::Instance()->HasOpenedWindows();
        });
    }
    static void Trigger(int action) { Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(action); }
    void PlayNextLevel(bool debugMode) {
        const auto& levels = game::library::LevelLibrary::Instance()->LevelsByOrder();
        game::shared::IApp::Instance()->TryPlayCertainLevel(
            {.levelId = levels[static_cast<size_t>(player.Levels()->CurrentLevelOrder())]->id, .debugMode = debugMode});
    }
    // Takes a brief or a full name, waits for the button, and then lets the window settle before
    // touching it.
    void Tap(std::string name) {
        for (auto& [brief, full] : Names)
            if (name.starts_with(brief)) name = full + name.substr(std::string_view(brief).size());
        Await(name, [&] { return Hand::Find(name) != nullptr; });
        hand.Wait(0.9f);
        if (GetParam() == Manner::Turns) {
            // The position is kept between taps, so the device alternates between 270 by 480 and
            // 480 by 270 through the whole table.
            isUpright = !isUpright;
            stage.window.SetSize(isUpright ? 270 : 480, isUpright ? 480 : 270);
            hand.Wait(0.7f);
        }
        // A name that ends in a digit, as in "Start/2", is a booster that a tap switches on or
        // off. A second tap would undo the choice, so even TapsTwice leaves it at one.
        const bool isToggle = std::isdigit(name.back());
        hand.Tap(name);
        if (GetParam() != Manner::TapsTwice || isToggle) return;
        try {
            hand.Tap(name);
        } catch (const std::exception&) {  // it has gone, as it should
        }
    }
    // Puts the name of the step before the message, since a bare timeout would not tell where in
    // the route it happened.
    void Await(const std::string& what, const std::function<bool()>& happened) {
        try {
            hand.WaitUntil(happened, 60);
        } catch (const std::exception& failure) {
            throw std::runtime_error(what + ": " + failure.what());
        }
    }
    int Bombs() { return player.Boosts()->GetBoostCount(BoostLibrary::ID_COLOR_BOMB); }

    // Can be taken here because the Phone base, and the game with it, is constructed before the
    // members of this struct.
    game::player::Player& player = *game::player::Player::Instance();
    bool isUpright = true;
};

TEST_P(WaysOfALevel, LeaveWhatTheyShould) {
    for (const Way& way : Ways) {
        SCOPED_TRACE(way.buttons);
        Go(way);
        // The next route would start from whatever the failed one left open, and its failures
        // would say nothing new.
        if (HasFailure()) break;
    }
    for (const std::string& line : log) EXPECT_FALSE(line.starts_with("E") || line.starts_with("X")) << line;
}

// The names are picked by the number of the manner, so they must stand in the order of the enum:
// Calm is 0, TapsTwice 1, Turns 2.
INSTANTIATE_TEST_SUITE_P(By, WaysOfALevel, testing::Values(Manner::Calm, Manner::TapsTwice, Manner::Turns),
                         [](auto& info) {
                             return std::string(std::array{"SomebodyCalm", "SomebodyWhoTapsTwice",
                                                           "SomebodyWhoTurnsTheDevice"}[size_t(info.param)]);
                         });

}  // namespace

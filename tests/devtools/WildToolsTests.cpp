/*
 * Lets a random developer loose on the tools for 200 steps and then searches the log for lines
 * that begin with X. Each step presses a button, types into a field, turns the screen or moves the
 * game between map, level and reload. The dice have a fixed seed, so the choices follow the same
 * sequence of numbers in each run.
 */
#include <gtest/gtest.h>

#include <random>

#include "LogLines.h"
#include "TempFolder.h"
#include "core/util/InternetChecker.h"
#include "devtools/Walker.h"
#include "devtools/hud/Tool.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/InputField.h"
#include "engine/canvas/Pointers.h"
#include "game/match3scene/ILevelGame.h"
#include "game/server/RequestController.h"

namespace {

using engine::Hand;

// Presses the tools' buttons in no order, types into their fields, and meanwhile the game comes and goes.
struct WildDeveloper : testing::Test {
    ~WildDeveloper() override {  // these last until the program ends
        core::InternetChecker::DebugInternetIsOn = true;
        game::server::RequestController::UseDebugFail = false;
        game::server::RequestController::RequestsToFail.clear();
    }
    // From 0 to limit - 1. The limit must not be zero, which is why TapAny leaves before it asks
    // for one of no places.
    int Below(int limit) { return static_cast<int>(dice() % static_cast<unsigned>(limit)); }

    // Gathers the controls that a press would really reach: they are active, and what the pointers
    // find at their place belongs to them. A control covered by another window would hand the
    // press to that window. DevTools itself must be there at each call.
    template <class T>
    void TapAny() {
        std::vector<engine::Vec2> places;
        for (const auto* control : Hand::Find("DevTools")->GetAllInChildren<T>()) {
            if (!control->object.Active()) continue;
            const engine::Vec2 place = Hand::PlaceOf(control->object);
            const engine::Object* found = engine::Pointers::Find(place);
            if (found && found->IsBelow(control->object)) places.push_back(place);
        }
        if (places.empty()) return;
        walker.player.hand.PressAt(places[static_cast<size_t>(Below(static_cast<int>(places.size())))]);
        walker.player.hand.Release();
    }
    void Type() {
        // If no field can be reached, the text goes to the one still selected, if there is one.
        TapAny<engine::InputField>();
        constexpr const char* Texts[] = {"1", "0", "-5", "x", "99999999999", "3"};
        walker.player.hand.Type(Texts[Below(std::size(Texts))]);
    }
    void Turn() {
        // Width and height change places: 270 by 480 becomes 480 by 270.
        const engine::Vec2 size = engine::Screen::Instance().Size();
        walker.player.stage.window.SetSize(static_cast<int>(size.y), static_cast<int>(size.x));
    }
    void GoElsewhere() {
        auto* game = game::match3scene::ILevelGame::Instance();
        if (!walker.player.game.IsPlaying() || !game) return;
        // One time in three the game is reloaded. Otherwise a running level ends, or the second
        // level of the library begins.
        if (Below(3) == 0) return walker.player.game.TryReloadGame({});
        if (devtools::InLevel()) return game->OnMatch3ScreenDone();
        game->TryStartLevel({.level = game::library::LevelLibrary::Instance()->LevelsByOrder()[1], .debugMode = true});
    }

    std::mt19937 dice{3};
    TempFolder folder;
    devwalk::Walker walker{folder.path, {"", 270, 480}};
    LogLines log;
};

TEST_F(WildDeveloper, MeetsNoException) {
    for (int step = 0; step < 200; ++step) {
        // Of twenty, 0 to 13 press a button, 14 to 16 type, 17 and 18 turn the screen, and only 19
        // leaves for elsewhere.
        if (const int action = Below(20); action < 14)
            TapAny<engine::Button>();
        else if (action < 17)
            Type();
        else
            action < 19 ? Turn() : GoElsewhere();
        walker.player.hand.Wait(static_cast<float>(Below(6)) / 10);
    }
    for (const std::string& line : log) EXPECT_FALSE(line.starts_with("X")) << line;
}

}  // namespace

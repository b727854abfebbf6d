/*
 * Plays the game with a thousand random acts and then requires that no line of the log begins with
 * E or X. The acts and the pauses between them are drawn from one generator, and everything is
 * done through the same hand and window that a player would use, apart from the debug actions that
 * bring levels to an end. Reloads fall in between, so acts also meet a game that is not ready.
 */
#include <gtest/gtest.h>

#include <random>

#include "app/session/Visit.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Pointers.h"
#include "game/match3scene/Match3Scene.h"
#include "game/player/Player.h"
#include "match3/mechs/input/InputActions.h"

namespace {

using engine::Hand;
using game::match3scene::Match3Scene;

// Touches whatever can be touched, in no order, turns the device and goes back at any time.
struct SomebodyWild : testing::Test, Phone {
    int Below(int limit) { return static_cast<int>(dice() % static_cast<unsigned>(limit)); }

    // Looks up what really lies at the button's place and climbs from there to its parents. A hit
    // on a label inside the button counts; a button covered by something else is never met on the
    // way up, and the climb ends at null.
    static bool IsReached(const engine::Button& button) {
        if (!button.object.Active() || !button.IsInteractive()) return false;
        const engine::Object* found = engine::Pointers::Find(Hand::PlaceOf(button.object));
        while (found && found != &button.object) found = found->Parent();
        return found != nullptr;
    }
    void TapAnyButton() {
        std::vector<engine::Vec2> places;
        for (const auto* button : engine::World::Root().GetAllInChildren<engine::Button>())
            if (IsReached(*button) && button->object.name != "Confirm") places.push_back(Hand::PlaceOf(button->object));
        // Below divides by its limit, so it must not be called with 0.
        if (places.empty()) return;
        hand.PressAt(places[static_cast<size_t>(Below(static_cast<int>(places.size())))]);
        hand.Release();
    }
    void DragOnTheBoard() {
        const engine::Vec2 size = engine::Screen::Instance().Size();
        // Starts between 100 to the left and 99 to the right of the middle, and likewise up and
        // down.
        const engine::Vec2 from{size.x / 2 + static_cast<float>(Below(200) - 100),
                                size.y / 2 + static_cast<float>(Below(200) - 100)};
        hand.PressAt(from);
        hand.MoveTo(from + engine::Vec2{30, 0}, 0.1f);
        hand.Release();
    }
    void Turn() {
        const engine::Vec2 size = engine::Screen::Instance().Size();
        stage.window.SetSize(static_cast<int>(size.y), static_cast<int>(size.x));
    }
    static void Trigger(int action) {
        if (Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded())
            Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(action);
    }

    // The fixed seed gives the same draws in each run. One more or one fewer draw anywhere changes
    // all that follow.
    std::mt19937 dice{7};
};

TEST_F(SomebodyWild, MeetsNoError) {
    stage.RunUntil([this] { return game.IsPlaying(); });
    game::player::Player::Instance()->SetLevel(23, 2);
    for (int step = 0; step < 1000; ++step) {
        // Of 20 numbers, 0 to 12 tap, 13 and 14 drag, 15 and 16 turn, 17 presses Escape, and 18
        // and 19 trigger an empty turn or, one time in four, a win.
        if (const int action = Below(20); action < 13)
            TapAnyButton();
        else if (action < 15)
            DragOnTheBoard();
        else if (action < 17)
            Turn();
        else if (action == 17)
            hand.Strike(engine::Key::Escape);
        else
            Trigger(Below(4) ? match3::InputActionId::DbgEmptyTurn : match3::InputActionId::DbgWin);
        // Pauses last from 0 to 0.9, so acts also fall into movements that have not ended.
        hand.Wait(static_cast<float>(Below(10)) / 10);
        // Reloads after steps 249, 499, 749 and 999.
        if (step % 250 == 249) game.TryReloadGame({});
        // Three times out of four the acts simply go on during loading. Otherwise it waits until
        // the game plays again or asks for an "Ok".
        if (!game.IsPlaying() && Below(4) == 0)
            hand.WaitUntil([this] { return game.IsPlaying() || Hand::Find("Ok"); }, 60);
    }
    for (const std::string& line : log) EXPECT_FALSE(line.starts_with("E") || line.starts_with("X")) << line;
}

}  // namespace

/*
 * Plays purchases through a running game whose store puts up a panel and lets the hand choose the
 * outcome. The fixture brings the phone to the map and forces the online status. Buy leads from
 * there to the open question and Pay answers it; the tests of late payments leave it unanswered or
 * skip it, and raise the store's success event themselves. Results are read as differences from
 * the count at the start, so the player's initial keys do not matter.
 */
#include <gtest/gtest.h>

#include "TempFolder.h"
#include "engine/device/OnlineStatus.h"
#include "game/library/ControlLibrary.h"
#include "game/library/shop/BankLibrary.h"
#include "game/map/IMapGame.h"
#include "game/match3scene/Match3Scene.h"
#include "game/meta/events/EventsController.h"
#include "game/player/Player.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/resources/MoneyController.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/turn/TurnMech.h"
#include "online/OnlineGame.h"
#include "services/purchases/Events.h"
#include "ui/framework/WindowManager.h"

namespace {

using engine::Hand;

struct StoreThatAsks : testing::Test {
    StoreThatAsks() {
        phone.ReachMap();
        engine::OnlineStatus::Instance()->Force(true);
    }

    // The windows are still open for a while after the call returns, so this waits until none is
    // left. Only then can the buttons of the map be tapped again.
    void CloseAll() {
        ui::WindowManager::Instance()->CloseAllWindows(false);
        hand.WaitUntil([] { return !ui::WindowManager::Instance()->HasOpenedWindows(); });
        hand.Wait(1);  // the panels come back
    }
    // Can be called with windows open, since it closes them first. It ends with the question on
    // the screen and nothing paid; Pay goes on from there.
    void Buy() {
        CloseAll();
        hand.Tap("Shop");
        hand.WaitUntil([] { return Hand::Find("BankWindow/Singles/Buy") != nullptr; });
        hand.Wait(2);
        hand.Tap("BankWindow/Singles/Buy");
        hand.WaitUntil([] { return Hand::Find("AskPanel") != nullptr; });
    }
    // The window that hands over the keys is a parameter because it differs: after a change of
    // language in the middle of a purchase it is AdminDropWindow instead of
    // AllGoalCompleteOverlay.
    void Pay(const std::string& window) {
        hand.Tap("AskPanel/Pay");
        hand.WaitUntil([&] { return Hand::Find(window) != nullptr; }, 60);
        hand.Wait(2);
        hand.Tap(window + "/Take");
        // The shown count runs behind the real one until the keys have been taken. Comparing
        // before both agree and the window has gone would read a number on its way.
        hand.WaitUntil([&] { return SeenKeys() == Keys() && !Hand::Find(window); }, 30);
    }
    static int Keys() { return game::player::Player::Instance()->Money()->GetHardCount(); }
    static int SeenKeys() { return game::player::Player::Instance()->Money()->GetFakeHardCount(); }

    // Stands before the phone, which keeps its user folder in it. Members are destroyed in reverse
    // order, so the folder outlives the game.
    TempFolder device;
    HiddenGame phone{device.path / "user", {}, {.answers = {.store = "ask"}, .hasPlayer = true}};
    Hand& hand = phone.hand;
};

// Whatever becomes of the window meanwhile, and of the game.
TEST_F(StoreThatAsks, BringsWhatWasPaidFor) {
    // The expected sums add up, 330 for each of three purchases, so keys that are lost or given
    // twice in one round also upset the rounds after it.
    const int before = Keys();
    Buy();
    phone.stage.window.SetSize(960, 540);
    hand.Wait(2);
    Pay("AllGoalCompleteOverlay");
    EXPECT_EQ(SeenKeys(), before + 330);

    Buy();
    // The shop closes but the question stays, as it is not one of the windows counted here. Pay
    // can still answer it.
    CloseAll();
    Pay("AllGoalCompleteOverlay");
    EXPECT_EQ(SeenKeys(), before + 660);

    Buy();
    game::player::Player::Instance()->Settings().SetLocale("ru");
    hand.Wait();
    Pay("AdminDropWindow");
    EXPECT_EQ(SeenKeys(), before + 990);
    EXPECT_EQ(Keys(), before + 990);
}

// Some banks take their time. The player may stay on the map all the while.
TEST_F(StoreThatAsks, APaymentThatComesLateNeedsNoOtherVisit) {
    const int before = Keys();
    Buy();
    hand.Tap("AskPanel/No answer");
    hand.Wait(62);
    services::IAP::Events::Instance().OnSuccess_Purchase(
        services::OrvexSuccessPurchase({.id = "zembrel.keys.2", .storeId = "zembrel.keys.2", .transactionId = "late"}));
    hand.Wait(3);
    // The keys are held back while the shop is open. Closing it is enough to bring them, without a
    // second visit.
    EXPECT_FALSE(Hand::Find("AdminDropWindow")) << "the shop is still open";
    CloseAll();
    hand.WaitUntil([] { return Hand::Find("AdminDropWindow") != nullptr; });
    // Read before anything is taken: the keys already belong to the player when the window
    // appears.
    EXPECT_EQ(Keys(), before + 330);
}

TEST_F(StoreThatAsks, APaymentThatComesLateReachesThePlaceOfTheEndlessLevels) {
    const int before = Keys();
    const auto pay = [](const char* transaction) {
        services::IAP::Events::Instance().OnSuccess_Purchase(services::OrvexSuccessPurchase(
            {.id = "zembrel.keys.2", .storeId = "zembrel.keys.2", .transactionId = transaction}));
    };
    const int last = game::library::ControlLibrary::Instance()->Client()->lastLevel;
    game::player::Player::Instance()->SetLevel(static_cast<uint32_t>(last), 3);
    hand.WaitUntil([] { return game::meta::EventsController::Instance()->AutoEvent().IsReadyToShow(); }, 60);
    game::map::IMapGame::Instance()->TryShowAutoEvent();
    // Raised right after the event was asked for, without waiting for it to open. The second
    // payment is raised when the player is already there.
    pay("on the way");
    for (const int keys : {330, 660}) {
        hand.WaitUntil([] { return Hand::Find("AdminDropWindow") != nullptr; }, 60);
        EXPECT_TRUE(Hand::Find("AutoEventPanelVertical/Back"));
        EXPECT_EQ(Keys(), before + keys);
        // Closing the first window matters: otherwise the next round would find it still open and
        // count too early.
        CloseAll();
        if (keys == 330) pay("there");
    }
}

// The store answers when the level has been given up: the map brings them, and the next level has them for nothing.
TEST_F(StoreThatAsks, TurnsThatComeTooLateWaitForTheNextLevel) {
    using game::match3scene::Match3Scene;
    auto& player = *game::player::Player::Instance();
    player.SetLevel(15, 3);
    // Takes away all keys, so that Buy in OutOfTurnsWindow leads to the offer for money and cannot
    // simply spend them.
    player.Money()->ChangeMoneyDatas(1, -Keys());
    const auto turnsLeft = [] {
        return Match3Scene::Instance()->LevelRound()->MechApi()->TurnMech->TurnsCountBalance().LeftCount();
    };
    const auto runOut = [&] {
        game::match3scene::ILevelGame::Instance()->TryStartLevel(
            {.level = game::library::LevelLibrary::Instance()->LevelsByOrder()[16]});
        phone.stage.RunUntil([] { return Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded(); });
        // The condition spends a turn each time it is checked, so the waiting itself plays the
        // level down until the window opens.
        hand.WaitUntil(
            [&] {
                Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(match3::InputActionId::DbgEmptyTurn);
                return Hand::Find("OutOfTurnsWindow") != nullptr;
            },
            120);
        hand.Wait(1);
    };
    const auto tap = [&](const std::string& name) {
        hand.WaitUntil([&] { return Hand::Find(name) != nullptr; }, 60);
        hand.Wait(1.5f);
        hand.Tap(name);
    };
    // Asks for the pack, gets no answer, and then declines every window on the way back to the
    // map. No level is running when the payment arrives.
    runOut();
    tap("OutOfTurnsWindow/Buy");
    tap("TurnsBankActionWindow/Buy");
    tap("AskPanel/No answer");
    tap("TurnsBankActionWindow/Close");
    tap("OutOfTurnsWindow/Close");
    tap("OutOfTurnsConfirmWindow/Confirm");
    tap("RestartLevelWindow/Close");
    const std::string pack =
        game::library::BankLibrary::Instance()->GetItemsByType(game::shared::BankType::TurnsAction)[0]->identificator;
    services::IAP::Events::Instance().OnSuccess_Purchase(
        services::OrvexSuccessPurchase({.id = pack, .storeId = pack, .transactionId = "late"}));
    tap("AllGoalCompleteOverlay/Take");
    hand.WaitUntil([] { return !Hand::Find("AllGoalCompleteOverlay"); }, 30);
    // The pack is kept as 2 pieces of boost 12. The next level uses one for five turns, which
    // leaves 1 at the end.
    EXPECT_EQ(player.Boosts()->GetBoostCount(12), 2);
    runOut();
    EXPECT_EQ(hand.Read("OutOfTurnsWindow/Buy"), "0");
    hand.Tap("OutOfTurnsWindow/Buy");
    hand.WaitUntil([&] { return turnsLeft() == 5; }, 20);
    EXPECT_EQ(player.Boosts()->GetBoostCount(12), 1);
}

}  // namespace

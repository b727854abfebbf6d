#include <gtest/gtest.h>

#include "TempFolder.h"
#include "engine/device/OnlineStatus.h"
#include "game/player/Player.h"
#include "game/player/resources/MoneyController.h"
#include "online/OnlineGame.h"
#include "ui/framework/WindowManager.h"

namespace {

using engine::Hand;

struct StoreThatAsks : testing::Test {
    StoreThatAsks() {
        phone.ReachMap();
        engine::OnlineStatus::Instance()->Force(true);
    }
    ~StoreThatAsks() override { engine::OnlineStatus::Instance()->Force({}); }

    void Buy() {
        ui::WindowManager::Instance()->CloseAllWindows(true);
        hand.Tap("Shop");
        hand.WaitUntil([] { return Hand::Find("BankWindow/Singles/Buy") != nullptr; });
        hand.Wait(2);
        hand.Tap("BankWindow/Singles/Buy");
        hand.WaitUntil([] { return Hand::Find("AskPanel") != nullptr; });
    }
    void Pay(const std::string& window) {
        hand.Tap("AskPanel/Pay");
        hand.WaitUntil([&] { return Hand::Find(window) != nullptr; }, 60);
        hand.Wait(2);
        hand.Tap(window + "/Take");
        hand.WaitUntil([&] { return SeenKeys() == Keys() && !Hand::Find(window); }, 30);
    }
    static int Keys() { return game::player::Player::Instance()->Money()->GetHardCount(); }
    static int SeenKeys() { return game::player::Player::Instance()->Money()->GetFakeHardCount(); }

    TempFolder device;
    HiddenGame phone{device.path / "user", {}, {.answers = {.store = "ask"}, .hasPlayer = true}};
    Hand& hand = phone.hand;
};

// Whatever becomes of the window meanwhile, and of the game.
TEST_F(StoreThatAsks, BringsWhatWasPaidFor) {
    const int before = Keys();
    Buy();
    phone.stage.window.SetSize(960, 540);
    hand.Wait(2);
    Pay("AllGoalCompleteOverlay");
    EXPECT_EQ(SeenKeys(), before + 330);

    Buy();
    ui::WindowManager::Instance()->CloseAllWindows(true);
    Pay("AllGoalCompleteOverlay");
    EXPECT_EQ(SeenKeys(), before + 660);

    Buy();
    game::player::Player::Instance()->Settings().SetLocale("ru");
    hand.Wait();
    Pay("AdminDropWindow");
    EXPECT_EQ(SeenKeys(), before + 990);
    EXPECT_EQ(Keys(), before + 990);
}

}  // namespace

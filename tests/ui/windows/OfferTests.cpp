/*
 * Sells special offers through their windows: the jar of keys, single packs, the picture made of
 * cards and the pack of turns. A test makes an offer stand, opens its window, taps and compares
 * the keys, turns or callbacks with what was paid. The store is a test store that can be told not
 * to answer; the payment then arrives when the test itself raises the purchase event. Rewards
 * cover the screen, so a test takes them before it goes on.
 */
#include <gtest/gtest.h>
#include <malloc.h>

#include "Flights.h"
#include "TempFolder.h"
#include "game/meta/offers/SpecialOffersController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/resources/MoneyController.h"
#include "offers/Standing.h"
#include "services/Outside.h"
#include "services/purchases/Events.h"
#include "services/purchases/TestStore.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/level/OutOfTurnsWindow.h"
#include "ui/windows/offers/PiggyLevelOverlay.h"
#include "ui/windows/offers/PiggySpecialOfferWindow.h"
#include "ui/windows/offers/SingleSpecialOfferWindow.h"
#include "ui/windows/offers/WithImageBankActionWindow.h"
#include "windows/Sample.h"

namespace {

using engine::Hand;
using game::player::SpecialOfferItem;
using game::shared::BankType;

struct OfferWindows : testing::Test {
    // Returns only when the offers are ready, as the windows opened next depend on them.
    void Stand(const offers::Standing& offer) {
        offers::Stand({offer});
        ground.stage.RunUntil(offers::AreReady);
    }
    int Keys() { return game::player::Player::Instance()->Money()->GetHardCount(); }
    // Money is changed by a difference: with 250 keys, a call for 1000 adds 750. The difference
    // may be negative.
    void SetKeys(int keys) { game::player::Player::Instance()->Money()->ChangeMoneyDatas(1, keys - Keys()); }
    // Waits for the overlay to come, lets it settle, takes the reward and waits until it has gone;
    // otherwise the next tap would meet the overlay and not the window behind it.
    void TakeReward() {
        hand.WaitUntil([] { return Hand::Find("AllGoalCompleteOverlay") != nullptr; }, 20);
        hand.Wait(2);
        hand.Tap("AllGoalCompleteOverlay/Take");
        hand.WaitUntil([] { return !Hand::Find("AllGoalCompleteOverlay"); }, 20);
    }
    // Does what the store would do when a payment goes through. The offer with the picture must be
    // standing, as the product is looked up in it, and the transaction id is fixed, so a test can
    // use this for one purchase.
    void PayForCard2() {
        const auto& offer =
            *game::meta::SpecialOffersController::Instance()->GetOffer<game::meta::WithImageSpecialOfferController>();
        const auto product = offer.CurrentBankItems()[0]->identificator;
        services::IAP::Events::Instance().OnSuccess_Purchase(
            services::OrvexSuccessPurchase({.id = product, .storeId = product, .transactionId = "1"}));
    }
    void ExpectGone(const char* window) {
        hand.WaitUntil([window] { return !Hand::Find(window); }, 20);
        EXPECT_FALSE(Hand::Find(window));
    }

    TempFolder user;
    windows::Ground ground{user.path, "en"};
    Hand& hand = ground.hand;
    Flights flights;
};

TEST_F(OfferWindows, SellTheJarWithWhatIsInIt) {
    SetKeys(0);
    for (const int inJar : {249, 250}) {  // from 250 on it can be opened
        Stand({BankType::Piggy, 0, 0, [inJar](SpecialOfferItem& offer) { offer.bowsInPiggy = inJar; }});
        ui::OpenPiggySpecialOfferWindow();
        hand.Wait(1);
        EXPECT_EQ(hand.Read("PiggySpecialOfferWindow/Marker/Count"), std::to_string(inJar));
        hand.Tap("PiggySpecialOfferWindow/Buy");
        hand.Wait(0.5f);
        // With 249 in the jar the tap buys nothing. With 250 the keys are there half a second
        // later, before the reward has been taken.
        EXPECT_EQ(Keys(), inJar < 250 ? 0 : inJar);
        if (inJar < 250) hand.Tap("PiggySpecialOfferWindow/Close");
        if (inJar >= 250) TakeReward();
        ExpectGone("PiggySpecialOfferWindow");
    }
    // Still 250: taking the reward on the overlay shows what was given and does not give it again.
    EXPECT_EQ(Keys(), 250);
}

// One that waited for others has nothing to sell any more when its turn comes.
TEST_F(OfferWindows, ThatWaitedTooLongNeverCome) {
    for (const bool isBought : {false, true}) {
        Stand({BankType::Piggy, isBought ? 0 : 2});
        // This one stands first, so the window of the offer has to wait behind it.
        ui::OpenAlertWindow("", "", "");
        ui::OpenPiggySpecialOfferWindow();
        if (isBought) {
            auto& entry = game::player::Player::Instance()->GetData().specialOfferData.GetOffer(BankType::Piggy);
            // A purchase at the very time the showing began makes the offer count as bought in
            // this showing. In the other round nobody buys, and the offer runs out by itself.
            entry.beginBuyTime = entry.beginShowTime;
        }
        ground.stage.RunUntil(
            [] { return !game::meta::SpecialOffersController::Instance()->GetOffer(BankType::Piggy)->IsActive(); });
        hand.Wait(1);
        hand.Tap("AlertWindow/Ok");
        hand.Wait(0.5f);
        // The turn of the waiting window comes when the alert closes; it must then be dropped
        // without blocking the queue.
        EXPECT_FALSE(Hand::Find("PiggySpecialOfferWindow")) << isBought;
        EXPECT_FALSE(ui::WindowManager::Instance()->HasOpenedWindows());
    }
}

// The phone may sleep for days before it.
TEST_F(OfferWindows, SellNoJarThatHasBegunAnew) {
    game::player::Player::Instance()->SetLevel(20, 3);
    Stand({BankType::Piggy, 0, 0, [](SpecialOfferItem& offer) { offer.bowsInPiggy = 180; }});
    ui::OpenPiggySpecialOfferWindow();
    hand.Wait(1);
    auto& jar = *game::meta::SpecialOffersController::Instance()->GetOffer(BankType::Piggy);
    // Ends the showing and begins another one second later, all without a frame in between. The
    // offer is active again when the window next looks, so it has to notice that this is another
    // showing.
    jar.ForceDeactivation(jar.Data().beginShowTime);
    const auto later = game::player::Player::Instance()->Clock().GetTimeStamp() + 1;
    ASSERT_TRUE(jar.TryPrepareForActivation(later));
    jar.ActivatePrepared(later);
    ExpectGone("PiggySpecialOfferWindow");
}

TEST_F(OfferWindows, OfOnePackGoWithIt) {
    Stand({BankType::Single});
    int closed = 0;
    ui::OpenSingleSpecialOfferWindow([&] { ++closed; });
    hand.Wait(1);
    EXPECT_TRUE(Hand::Find("SingleSpecialOfferWindow"));
    // A beginning so long ago means that the time of the offer is over. The open window finds this
    // out by itself and reports its closing once.
    game::player::Player::Instance()->GetData().specialOfferData.GetOffer(BankType::Single).beginShowTime = 1;
    ExpectGone("SingleSpecialOfferWindow");
    EXPECT_EQ(closed, 1);
    ui::OpenSingleSpecialOfferWindow([&] { ++closed; });
    EXPECT_FALSE(ui::WindowManager::Instance()->HasOpenedWindows());
    // With no offer to sell no window opens, yet the callback runs at once, so whoever waits for
    // it can go on.
    EXPECT_EQ(closed, 2);
}

// Each card once, on a screen that turns meanwhile; the last one reveals the picture.
TEST_F(OfferWindows, CompleteAPicture) {
    Stand({BankType::WithImage});
    ui::OpenWithImageBankActionWindowWindow();
    hand.Wait(1);
    SetKeys(0);
    hand.Tap("WithImageBankActionWindow/Card1/Buy");
    // Without keys the tap leads to the bank and buys nothing; the card is still for sale
    // afterwards.
    hand.WaitUntil([] { return Hand::Find("BankWindow") != nullptr; }, 20);
    hand.Wait(1);
    hand.Tap("BankWindow/Close");
    hand.Wait(2);
    SetKeys(1000);
    // Read from the button, so the test holds whatever the tables ask for the card.
    const int price = std::stoi(hand.Read("WithImageBankActionWindow/Card1/Buy"));
    for (const std::string card : {"Card1", "Card3", "Card2"}) {
        hand.Tap("WithImageBankActionWindow/" + card + "/Buy");
        hand.Wait(0.2f);
        if (card == "Card1") {
            EXPECT_EQ(Keys(), 1000 - price);
        }
        TakeReward();
        // Turns the screen upright after the first card and on its side after the others. The
        // window is laid out anew, and a card that was bought must not come back with its button.
        ground.Hold(card == "Card1");
        EXPECT_FALSE(Hand::Find("WithImageBankActionWindow/" + card + "/Buy")) << "it is a part of the picture";
    }
    hand.Wait(2);
    EXPECT_FALSE(Hand::Find("WithImageBankActionWindow/Cards"));
    EXPECT_EQ(Hand::Find("WithImageBankActionWindow/Whole")->Get<engine::Picture>()->Color().a, 1);
    // One more turn after the end: the finished picture must stay and not be replaced by the cards
    // again.
    ground.Hold(true);
    EXPECT_FALSE(Hand::Find("WithImageBankActionWindow/Cards"));
    hand.Tap("WithImageBankActionWindow/Close");
    ExpectGone("WithImageBankActionWindow");
}

// That may take a minute, and comes all the same.
TEST_F(OfferWindows, SellForKeysWhileAPackIsBeingPaid) {
    using services::TestStore;
    // From here on the store keeps silent, so the purchase of Card2 stays open until PayForCard2
    // is called.
    dynamic_cast<TestStore&>(*services::Outside::Instance()->store).answer = TestStore::Answer::None;
    Stand({BankType::WithImage});
    ui::OpenWithImageBankActionWindowWindow();
    hand.Wait(1);
    SetKeys(1000);
    hand.Tap("WithImageBankActionWindow/Card2/Buy");
    hand.Wait(1);
    hand.Tap("WithImageBankActionWindow/Card1/Buy");
    TakeReward();
    // Comes after the reward for Card1 has been taken, so the two rewards are seen one after the
    // other and both cards must be turned.
    PayForCard2();
    TakeReward();
    hand.Wait(1);
    for (const char* card : {"Card1", "Card2"})
        EXPECT_FALSE(Hand::Find(std::string("WithImageBankActionWindow/") + card + "/Buy")) << card;
}

// The payment arrives while the reward of the card for keys is seen.
TEST_F(OfferWindows, MayBeClosedWhileTheLastTwoCardsTurn) {
    // In glibc this overwrites memory when it is freed, so that a late call into the closed window
    // does not find its old values by luck. It applies to the whole process and stays set after
    // this test.
    mallopt(M_PERTURB, 165);  // what comes after the window finds nothing of it
    using services::TestStore;
    Stand({BankType::WithImage});
    ui::OpenWithImageBankActionWindowWindow();
    hand.Wait(1);
    SetKeys(1000);
    hand.Tap("WithImageBankActionWindow/Card3/Buy");
    TakeReward();
    // Card3 is already bought by now; of the two left, Card2 waits for the store and Card1 is paid
    // with keys.
    dynamic_cast<TestStore&>(*services::Outside::Instance()->store).answer = TestStore::Answer::None;
    hand.Tap("WithImageBankActionWindow/Card2/Buy");
    hand.Wait(1);
    hand.Tap("WithImageBankActionWindow/Card1/Buy");
    hand.Wait(1);
    PayForCard2();
    TakeReward();
    hand.Tap("WithImageBankActionWindow/Close");
    ExpectGone("WithImageBankActionWindow");
    // Time for delayed calls that the turning cards may have left behind: they would run now, with
    // the window gone.
    hand.Wait(1);
}

// Who has too few keys for more turns is offered a pack of them; closed, it leaves the question as it was.
TEST_F(OfferWindows, HelpWhoeverIsOutOfTurns) {
    game::meta::SpecialOffersController::Instance()->SetUpAgain({BankType::TurnsAction});
    int turns = 0;
    ui::OutOfTurnsWindow::OutOfTurnsWindowArgs question;
    question.OpeningCount = 2;  // too dear by now
    // The amounts are added up, so a pack credited twice would show as 20.
    question.InternalCloseCallback = [&](int bought, const auto&) { turns += bought; };
    ui::OpenOutOfTurnsWindow(question);
    hand.Wait(1);
    // First the pack is turned down: the question stays open, no turns are given, and its button
    // can be tapped again. The second time the pack is bought.
    for (const char* answer : {"Close", "Buy"}) {
        hand.Tap("OutOfTurnsWindow/Buy");
        hand.WaitUntil([] { return Hand::Find("TurnsBankActionWindow") != nullptr; }, 20);
        hand.Wait(1);
        EXPECT_EQ(turns, 0);
        hand.Tap(std::string("TurnsBankActionWindow/") + answer);
        if (answer == std::string("Buy")) TakeReward();
        ExpectGone("TurnsBankActionWindow");
        hand.Wait(1);
    }
    EXPECT_EQ(turns, 10);
    // The pack puts turns into the question's answer and leaves none in the player's store of
    // boosts.
    EXPECT_EQ(game::player::Player::Instance()->Boosts()->GetBoostCount(12), 0) << "they are used";
}

// Who has paid pays no second time, and gives up no level that goes on.
TEST_F(OfferWindows, HelpWhoeverIsOutOfTurnsAlsoWhenTheStoreTakesItsTime) {
    using services::TestStore;
    dynamic_cast<TestStore&>(*services::Outside::Instance()->store).answer = TestStore::Answer::None;
    const auto pay = [](const char* transaction) {
        // The two rounds pass different transaction ids, so their payments are two purchases and
        // not one that is reported twice.
        services::IAP::Events::Instance().OnSuccess_Purchase(services::OrvexSuccessPurchase(
            {.id = "zembrel.turns.1", .storeId = "zembrel.turns.1", .transactionId = transaction}));
    };
    game::meta::SpecialOffersController::Instance()->SetUpAgain({BankType::TurnsAction});
    SetKeys(0);
    for (const bool isLate : {false, true}) {
        int turns = 0;
        ui::OutOfTurnsWindow::OutOfTurnsWindowArgs question;
        question.InternalCloseCallback = [&](int bought, const auto&) { turns += bought; };
        ui::OpenOutOfTurnsWindow(question);
        // Asks for turns, orders the pack and closes its window while the store is still silent;
        // the question stands open again after that.
        for (const char* button :
             {"OutOfTurnsWindow/Buy", "TurnsBankActionWindow/Buy", "TurnsBankActionWindow/Close"}) {
            hand.Wait(1);
            hand.Tap(button);
        }
        // In the first round the payment comes soon, just after a tap on the question's cross. In
        // the second it comes after more than a minute, and the button is tapped again although
        // the pack has been paid.
        hand.Wait(isLate ? 62 : 1);
        if (!isLate) hand.Tap("OutOfTurnsWindow/Close");
        pay(isLate ? "late" : "soon");
        if (isLate) hand.Tap("OutOfTurnsWindow/Buy");
        TakeReward();
        EXPECT_EQ(turns, 10);
        hand.Wait(1);
        // The callback holds a reference to turns, which ends with this round, so no question may
        // be left open.
        EXPECT_FALSE(ui::WindowManager::Instance()->HasOpenedWindows());
    }
}

// The level's end waits for it, however the screen is held.
TEST_F(OfferWindows, TheBannerGoesByItselfAndTellsOnce) {
    Stand({BankType::Piggy, 0, 0, [](SpecialOfferItem& offer) { offer.bowsInPiggy = 45; }});
    int done = 0;
    ui::ShowPiggyLevelOverlay([&] { ++done; });
    hand.Wait(0.6f);
    EXPECT_EQ(hand.Read("PiggyLevelOverlay/Count"), "45");
    hand.Tap("PiggyLevelOverlay/WindowsHider");
    // The tap and the change of shape both fall into the banner's showing. Neither may end it
    // early or make it tell twice: done is 0 shortly afterwards and exactly 1 two seconds later.
    ground.stage.window.SetSize(960, 540);
    hand.Wait(0.1f);
    EXPECT_EQ(done, 0);
    hand.Wait(2);
    EXPECT_EQ(done, 1);
    EXPECT_FALSE(Hand::Find("PiggyLevelOverlay"));
}

}  // namespace

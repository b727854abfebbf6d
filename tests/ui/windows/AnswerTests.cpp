/*
 * Drives game windows as a player would, by taps, keys, typing and waiting, and checks what each
 * one reports back to the code that opened it. The tests share one fixture, which starts a fresh
 * game stage in a temporary folder and collects the answers of callbacks as words in a list. Most
 * scenarios open a window with a callback, act through the simulated hand, then compare the whole
 * list, so a missing, doubled or misplaced answer fails. Player data, library tables, the clock
 * and the online status are reached through singletons, so tests prepare them before opening the
 * window that reads them. The waits matter too: several windows disregard taps that come too
 * early.
 */
#include <gmock/gmock.h>

#include "TempFolder.h"
#include "engine/Clock.h"
#include "engine/device/OnlineStatus.h"
#include "game/library/shop/BankLibrary.h"
#include "game/library/shop/BoostLibrary.h"
#include "game/meta/rankings/TopController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/TutorialController.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"
#include "match3/core/MechId.h"
#include "server/Faults.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/alerts/ConfirmWindow.h"
#include "ui/windows/alerts/VersionControlWindow.h"
#include "ui/windows/level/LevelCompleteWindow.h"
#include "ui/windows/level/LevelFailByMechWindow.h"
#include "ui/windows/level/LevelQuitWindow.h"
#include "ui/windows/level/OutOfTurnsWindow.h"
#include "ui/windows/level/RestartLevelWindow.h"
#include "ui/windows/level/StartLevelWindow.h"
#include "ui/windows/shop/BankWindow.h"
#include "ui/windows/shop/BoostBuyWindow.h"
#include "ui/windows/social/FriendInviteWindow.h"
#include "windows/Sample.h"

namespace {

using namespace ui;
using testing::ElementsAre;

// What windows answer to whoever opened them.
struct Answers : testing::Test {
    // The 0.9 s beforehand outlasts the time in which a newly opened window disregards taps, and
    // the 0.6 s afterwards lets the resulting change play out. Tests about haste or half-finished
    // animations call the hand directly instead, because these pauses would hide what they look
    // for.
    void Tap(const char* button) {
        ground.hand.Wait(0.9f);
        ground.hand.Tap(button);
        ground.hand.Wait(0.6f);
    }
    // Presses near the corner of the screen, outside the window's own frame, with the same pauses
    // as Tap. Whether that closes the window, asks a question or does nothing depends on the
    // window.
    void TapBeside() {
        ground.hand.Wait(0.9f);
        ground.hand.PressAt({5, 5});
        ground.hand.Release();
        ground.hand.Wait(0.6f);
    }
    // Looks up any object by its path, so it serves for parts such as a slot of a window as well
    // as for whole windows.
    bool IsOpen(const char* window) { return engine::Hand::Find(window) != nullptr; }
    // Makes a callback that notes the word when it is called. It keeps only the pointer, so the
    // word has to outlive the window; string literals do.
    core::Action Say(const char* word) {
        return [this, word] { answers.emplace_back(word); };
    }

    // Must stand before the stage, which is built from its path. Members are destroyed in reverse,
    // so the folder also outlasts the stage.
    TempFolder user;
    windows::Ground ground{user.path, "en"};
    std::vector<std::string> answers;
};

TEST_F(Answers, AnAlertCallsOnceWhenItHasGoneAndNotWhenItIsCovered) {
    OpenAlertWindow("First", "", "OK", Say("closed"));
    // Both alerts share one name, so only the title read further down can tell that the first is
    // uncovered again and not closed along with the second.
    OpenAlertWindow("Second", "", "OK", {}, true, false);
    Tap("AlertWindow/Ok");
    EXPECT_TRUE(answers.empty());
    EXPECT_EQ(ground.hand.Read("AlertWindow/Title"), "First");
    TapBeside();
    EXPECT_THAT(answers, ElementsAre("closed"));

    // With false as the fifth argument the alert has to withstand both buttons, a tap beside it
    // and Escape.
    OpenAlertWindow("Third", "", "OK", {}, false);
    for (const char* button : {"AlertWindow/Ok", "AlertWindow/Close"}) Tap(button);
    TapBeside();
    ground.hand.Strike(engine::Key::Escape);
    EXPECT_TRUE(IsOpen("AlertWindow"));
}

TEST_F(Answers, ATypedNameIsNoMarkup) {
    OpenAlertWindow("<b></b>", "<i></i>", "OK");
    ground.hand.Wait(0.6f);
    // Read as markup, these strings would hold no letters and be laid out with next to no width.
    // More than 50 units shows that the tags themselves are drawn.
    for (const char* text : {"AlertWindow/Title", "AlertWindow/Description"})
        EXPECT_GT(engine::Hand::Find(text)->Get<engine::Label>()->Laid().Size().x, 50) << text;
}

TEST_F(Answers, AQuestionIsAnsweredByItsButtonsOnly) {
    ConfirmWindow::ConfirmWindowArgs args;
    args.OnConfirmClick = Say("yes");
    args.OnCancelClick = Say("no");
    args.ConfirmButton = "Do it";
    OpenConfirmWindow(args);
    // The list at the end has no entry for this tap, and the title can still be read after it, so
    // the question neither answers nor goes away.
    TapBeside();
    EXPECT_EQ(ground.hand.Read("ConfirmWindow/Title"), "Are you sure?") << "the usual words";
    EXPECT_EQ(ground.hand.Read("ConfirmWindow/Confirm"), "Do it");
    Tap("ConfirmWindow/Confirm");
    OpenConfirmWindow(args);
    Tap("ConfirmWindow/Cancel");
    EXPECT_THAT(answers, ElementsAre("yes", "no"));
}

TEST_F(Answers, TurnsGetDearerAndArePaidOnce) {
    // Minus one stands for no answer yet, since zero is a real answer: the player gave up.
    int turns = -1, boosts = 0;
    auto open = [&](int openingCount) {
        OutOfTurnsWindow::OutOfTurnsWindowArgs args;
        args.OpeningCount = openingCount;
        args.FakeTime = 4;
        args.InternalCloseCallback = [&](int count, const auto& extra) {
            turns = count;
            boosts = static_cast<int>(extra.size());
        };
        return engine::Ref<OutOfTurnsWindow>(&OpenOutOfTurnsWindow(args));
    };
    // Each opening costs one and a half times the one before, reckoned from the unrounded price:
    // 90, 135, 202.5, 303.75. The half goes down to the even 202 and the last goes up to 304;
    // reckoning on from the rounded 202 would give 303.
    for (auto [openingCount, price] : {std::pair(0, "90"), {1, "135"}, {2, "202"}, {3, "304"}}) {
        auto window = open(openingCount);
        ground.hand.Wait(0.6f);
        EXPECT_EQ(ground.hand.Read("OutOfTurnsWindow/Buy"), price) << "halves go to the even one";
        // The window doesn't go by itself once it has answered. Its opener closes it, which is why
        // a handle to it is kept.
        window->CloseAsSoonAsPossible();
        ground.hand.Wait(0.3f);
    }

    auto window = open(1);
    ground.hand.Wait(0.6f);
    EXPECT_EQ(ground.hand.Read("OutOfTurnsWindow/Time"), "4s");
    // The countdown is only for show: when its 4 s are over the label goes, but the window stays
    // and the offer still holds.
    ground.hand.Wait(4);
    EXPECT_FALSE(engine::Hand::Find("OutOfTurnsWindow/Time")) << "and nothing has happened";
    Tap("OutOfTurnsWindow/Buy");
    EXPECT_EQ(turns, 5);
    EXPECT_EQ(boosts, 1);
    // The second opening costs 135, so 15 left over means that the player began with 150 and paid
    // once. The next part relies on this remainder being less than 90.
    EXPECT_EQ(ground.hand.Read("OutOfTurnsWindow/Keys"), "15");
    EXPECT_ANY_THROW(ground.hand.Tap("OutOfTurnsWindow/Buy")) << "until the round has taken the answer";
    window->CloseAsSoonAsPossible();

    // Set back so that an answer from the next window can be told from the one just received.
    turns = -1;
    window = open(0);
    Tap("OutOfTurnsWindow/Buy");
    ground.hand.Wait(1);
    Tap("TurnsBankActionWindow/Close");  // too few keys
    ground.hand.Wait(1);
    Tap("OutOfTurnsWindow/Close");
    EXPECT_THAT(ground.hand.Read("OutOfTurnsConfirmWindow/Description"), testing::HasSubstr("lose a life"));
    // Cancelling the question returns to the offer without answering the round, so the count is
    // still minus one.
    Tap("OutOfTurnsConfirmWindow/Cancel");
    EXPECT_EQ(turns, -1);
    game::player::Player::Instance()->Lives()->AddInfiniteLives(90);
    // A tap beside acts like the cross here and brings the same question, whose words now follow
    // the endless lives just added.
    TapBeside();
    EXPECT_THAT(ground.hand.Read("OutOfTurnsConfirmWindow/Description"), Not(testing::HasSubstr("life")));
    Tap("OutOfTurnsConfirmWindow/Confirm");
    EXPECT_EQ(turns, 0);
}

TEST_F(Answers, TheRoundAnswersWhatAReplayAsks) {
    OutOfTurnsWindow::OutOfTurnsWindowArgs args;
    args.IsReplay = true;
    // A plain reference is enough, because nothing done before the closing call may close the
    // window. In a replay the cross, Escape and a tap beside must not raise the question about
    // giving up.
    auto& window = OpenOutOfTurnsWindow(args);
    TapBeside();
    ground.hand.Strike(engine::Key::Escape);
    Tap("OutOfTurnsWindow/Close");
    ground.hand.Wait(1);
    EXPECT_FALSE(IsOpen("OutOfTurnsConfirmWindow"));
    window.CloseAsSoonAsPossible();
    ground.hand.Wait(1);
    EXPECT_FALSE(IsOpen("OutOfTurnsWindow"));
}

// Nor do the questions threaten with it when endless lives have run out meanwhile.
TEST_F(Answers, ALevelThatBeganWithEndlessLivesCostsNone) {
    auto& player = *game::player::Player::Instance();
    auto& lives = *player.Lives();
    lives.AddInfiniteLives(1);
    // The life is reserved while the endless lives still run. What counts for the texts below is
    // the state at this moment, not the one when a window opens.
    lives.ReserveLife();
    // Ends the endless lives at once, without waiting for the clock.
    player.GetData().lives.infiniteLivesEndStamp = 0;
    OpenLevelQuitWindow({});
    EXPECT_EQ(ground.hand.Read("LevelQuitWindow/Description"), "You won't lose a life.");
    Tap("LevelQuitWindow/Close");
    OpenOutOfTurnsWindow({});
    Tap("OutOfTurnsWindow/Close");
    EXPECT_THAT(ground.hand.Read("OutOfTurnsConfirmWindow/Description"), Not(testing::HasSubstr("life")));
    Tap("OutOfTurnsConfirmWindow/Confirm");
    // The level ends as lost here, and still the restart window must show no broken heart.
    lives.UnreserveLife(true);
    OpenRestartLevelWindow(game::library::LevelLibrary::Instance()->LevelsByOrder()[1], [](auto...) {});
    EXPECT_FALSE(IsOpen("RestartLevelWindow/Life/Broken"));
}

// Whatever the opening count, and without the start boosters of the dearer packs.
TEST_F(Answers, TurnsThatWerePaidLateComeBeforeAnyAreSold) {
    using game::library::BoostLibrary;
    auto& player = *game::player::Player::Instance();
    // One unit of turns that are already paid for, waiting to be handed out by the next window.
    player.Boosts()->ChangeBoostData(BoostLibrary::EXTRA_TURNS_ON_LEVEL, 1, true);
    const int keys = player.Money()->GetHardCount();
    std::vector<std::pair<int, size_t>> got;
    // Both rounds use the third opening. The first finds the stored turns and asks 0; the second
    // finds none left and asks the usual 202, which shows that the unit was used up.
    for (const char* price : {"0", "202"}) {
        OutOfTurnsWindow::OutOfTurnsWindowArgs args;
        args.OpeningCount = 2;
        args.InternalCloseCallback = [&](int turns, const auto& boosts) { got.emplace_back(turns, boosts.size()); };
        const engine::Ref<OutOfTurnsWindow> window = &OpenOutOfTurnsWindow(args);
        ground.hand.Wait(0.6f);
        EXPECT_EQ(ground.hand.Read("OutOfTurnsWindow/Buy"), price);
        // Only the first window is bought from. The second is opened just to read its price, so a
        // single answer of 5 turns with no boosters is expected and the keys stay as they were.
        if (got.empty()) Tap("OutOfTurnsWindow/Buy");
        window->CloseAsSoonAsPossible();
        ground.hand.Wait(0.6f);
    }
    EXPECT_THAT(got, ElementsAre(std::pair(5, 0u)));
    EXPECT_EQ(player.Boosts()->GetBoostCount(BoostLibrary::EXTRA_TURNS_ON_LEVEL), 0);
    EXPECT_EQ(player.Money()->GetHardCount(), keys);
}

TEST_F(Answers, WhoTestsALevelHearsWhyThereIsNoAdvert) {
    engine::OnlineStatus::Instance()->Force(false);
    OutOfTurnsWindow::OutOfTurnsWindowArgs args;
    args.DebugMode = true;
    OpenOutOfTurnsWindow(args);
    Tap("OutOfTurnsWindow/Watch");
    EXPECT_TRUE(IsOpen("InternetAlertWindow"));
    // Lifts the forced state again, because the status is shared and would otherwise stay offline
    // for whatever runs next in this process.
    engine::OnlineStatus::Instance()->Force({});
}

TEST_F(Answers, ALostBombIsUndoneForKeysOrGivenUp) {
    LevelFailByMechWindow::LevelFailByMechWindowArgs args;
    args.MechId = match3::MechId::TIMER_BOMB;
    args.InternalCloseCallback = [this](bool success) { answers.emplace_back(success ? "undone" : "lost"); };
    engine::Ref<LevelFailByMechWindow> window = &OpenLevelFailByMechWindow(args);
    EXPECT_EQ(ground.hand.Read("LevelFailByMechWindow/Title"), "Boom!");
    Tap("LevelFailByMechWindow/Buy");
    window->CloseAsSoonAsPossible();
    OpenLevelFailByMechWindow(args);
    // Half a second is still too early, so the tap on the cross that follows must be disregarded.
    // The tap beside does nothing either, and only the later, unhurried tap gives the answer
    // "lost".
    ground.hand.Wait(0.5f);
    ground.hand.Tap("LevelFailByMechWindow/Close");  // it was meant for the board
    TapBeside();
    Tap("LevelFailByMechWindow/Close");
    EXPECT_THAT(answers, ElementsAre("undone", "lost"));
}

// There it takes a tap.
TEST_F(Answers, TheBackKeyPressesTheCrossUnlessThatGivesSomethingUp) {
    ConfirmWindow::ConfirmWindowArgs leave, update;
    update.OnCancelClick = Say("the game ends");
    LevelFailByMechWindow::LevelFailByMechWindowArgs bomb;
    bomb.InternalCloseCallback = [this](bool) { answers.emplace_back("lost"); };
    // Pairs a way to open a window with whether the back key may close it. The two questions
    // differ only in having a cancel callback: with one, cancelling has a consequence, so the key
    // must leave the window alone.
    const std::pair<core::Action, bool> windows[] = {{[] { OpenBankWindow(); }, true},
                                                     {[&] { OpenConfirmWindow(leave); }, true},
                                                     {[&] { OpenConfirmWindow(update); }, false},
                                                     {[&] { OpenLevelFailByMechWindow(bomb); }, false}};
    for (const auto& [open, isLeft] : windows) {
        open();
        // Long enough that a window which stays does so by its own rule and not because the key
        // came too early.
        ground.hand.Wait(1.5f);
        WindowManager::Instance()->GoBack();
        ground.hand.Wait(1);
        EXPECT_EQ(WindowManager::Instance()->HasOpenedWindows(), !isLeft);
        // Clears away whatever stayed, so that the next pass starts with no window. This must not
        // call the callbacks either, as the empty list at the end checks.
        WindowManager::Instance()->CloseAllWindows(true);
    }
    EXPECT_TRUE(answers.empty());
}

// A tap may be meant for what stood there before: the board, or the button that has opened the window.
TEST_F(Answers, KeysAreTakenFromWhoeverHasNoticedTheWindow) {
    auto& money = *game::player::Player::Instance()->Money();
    money.ChangeMoneyDatas(1, 500);
    for (const char* name :
         {"OutOfTurnsWindow", "LevelFailByMechWindow of a bomb", "LivesBuyWindow", "BoostBuyWindow"}) {
        SCOPED_TRACE(name);
        const int keys = money.GetHardCount();
        // Presses the place where the button is after a chosen delay, without the generous pauses
        // of Tap.
        const auto tapInHasteAfter = [&](float seconds) {
            ground.hand.Wait(seconds);
            ground.hand.PressAt(engine::Hand::PlaceOf(*engine::Hand::Find("Buy")));
            ground.hand.Release();
        };
        (*std::ranges::find(windows::All(), name, &windows::Sample::name))->open();
        // The taps fall at about 0.35, 0.7 and 1.05 s. The last is later than the 0.9 s after
        // which Tap succeeds on a fresh window, so every hasty tap has to prolong the wait; a
        // fixed delay from the opening would let the third one buy.
        for (int taps = 0; taps < 3; ++taps) tapInHasteAfter(0.35f);
        EXPECT_EQ(money.GetHardCount(), keys);
        // Covers the window for a while. Once uncovered it counts as unnoticed again, so the first
        // tap after that must not buy.
        OpenAlertWindow("", "", "", {}, true, false);
        ground.hand.Wait(1);
        WindowManager::Instance()->TopWindow()->Close();
        tapInHasteAfter(0.9f);
        EXPECT_EQ(money.GetHardCount(), keys) << "a single tap, as it comes back from below another window";
        // Turning the screen must not start the wait over, or the tap 0.6 s later could be lost.
        ground.stage.window.SetSize(960, 540);  // while the price drops in
        ground.hand.Wait(0.6f);
        ground.hand.Tap("Buy");
        EXPECT_LT(money.GetHardCount(), keys) << "a turned screen is the same window";
        WindowManager::Instance()->CloseAllWindows(true);
        // Turns the screen back, since the next window in the loop should begin as this one did.
        ground.Hold(true);
    }
}

TEST_F(Answers, KeysAreEnoughUnlessAnEntryOfTheDocumentHasTooFew) {
    auto& entries = game::player::Player::Instance()->GetData().moneyData.currencyCounts;
    // With no entry at all there is nothing that has too few, so the keys count as enough.
    entries.clear();
    EXPECT_TRUE(MayTakeKeys(10, [] {}));
    // The same currency stands here twice. One entry with 5 is less than 10, so the answer is no
    // although the other holds 50, and the callback is called.
    entries = {{1, 5}, {1, 50}};
    EXPECT_FALSE(MayTakeKeys(10, Say("too few")));
    EXPECT_THAT(answers, ElementsAre("too few"));
}

// Changes one row of a library table for a test. It copies all rows, lets the caller alter the one
// with the given id and loads the copies as the new table, so the rows in use are not edited in
// place. The id must exist, as the result of the search is used unchecked.
template <class Table>
void ChangeRow(int id, auto change) {
    using Row = std::remove_cvref_t<decltype(*Table::Instance()->GetItem(id))>;
    auto rows = std::make_shared<std::vector<Row>>();
    for (const auto& row : Table::Instance()->EnumerateItems()) rows->push_back(*row);
    change(*std::ranges::find(*rows, id, &Row::id));
    Table::Instance()->Load(rows);
}

// Tables of a later version may bring what this one can't give. The question comes all the same, and gives the rest.
TEST_F(Answers, WhatIsSoldInALevelMayBeHalfUnknown) {
    using namespace game::library;
    // Makes this booster one for the start of a level, so that it can't be handed out in the
    // middle of one, and then puts it into the first pack of turns.
    ChangeRow<BoostLibrary>(BoostLibrary::ID_CRYSTALLIZATION, [](auto& boost) { boost.type = boost.START_TYPE; });
    ChangeRow<MarketLibrary>(MarketLibrary::OUT_OF_TURNS_IDS[0], [](auto& pack) {
        pack.drop[0].data.boost.push_back({BoostLibrary::ID_CRYSTALLIZATION, 1});
    });
    // The packs for the lost bomb and for the whip get an extra drop with nothing but an id in it.
    // The pack is looked up by what it gives, and its id is passed by value, so it stays good when
    // the table is replaced.
    for (const int boost : {MarketLibrary::ID_TIMER_BOMB_LOSE, BoostLibrary::ID_WHIP})
        ChangeRow<MarketLibrary>(MarketLibrary::Instance()->GetItemWithBoostDrop(boost)->id,
                                 [](auto& pack) { pack.drop.push_back({._id = 9}); });

    game::player::Player::Instance()->Money()->ChangeMoneyDatas(1, 500);
    const auto& stock = *game::player::Player::Instance()->Boosts();
    const int before = stock.GetBoostCount(BoostLibrary::ID_WHIP);
    OpenBoostBuyWindow(BoostLibrary::Instance()->GetItem(BoostLibrary::ID_WHIP), "inside_level");
    Tap("BoostBuyWindow/Buy");
    // The known part of the pack must still arrive, whatever the added drop is.
    EXPECT_GT(stock.GetBoostCount(BoostLibrary::ID_WHIP), before);

    OutOfTurnsWindow::OutOfTurnsWindowArgs outOfTurns;
    outOfTurns.InternalCloseCallback = [this](int turns, const auto&) { answers.push_back(std::to_string(turns)); };
    const engine::Ref<OutOfTurnsWindow> window = &OpenOutOfTurnsWindow(outOfTurns);
    Tap("OutOfTurnsWindow/Buy");
    window->CloseAsSoonAsPossible();
    LevelFailByMechWindow::LevelFailByMechWindowArgs lost;
    lost.MechId = match3::MechId::TIMER_BOMB;
    lost.InternalCloseCallback = [this](bool success) { answers.emplace_back(success ? "undone" : "lost"); };
    OpenLevelFailByMechWindow(lost);
    Tap("LevelFailByMechWindow/Buy");
    EXPECT_THAT(answers, ElementsAre("5", "undone"));
}

TEST_F(Answers, AWonLevelAnswersOnceHoweverItIsLeft) {
    // The callback tells whether the window was closed or the next level chosen, and whether a new
    // zone follows. The level at index 10 is the one expected to bring a zone; the one at index 3
    // does not.
    auto open = [this](int level) {
        OpenLevelCompleteWindow(
            game::library::LevelLibrary::Instance()->LevelsByOrder()[level], 3, [this](bool closed, bool comics) {
                answers.emplace_back(std::string(closed ? "map" : "next") + (comics ? "+zone" : ""));
            });
    };
    open(3);
    Tap("LevelCompleteWindow/Play");
    open(10);
    Tap("LevelCompleteWindow/Play");
    open(3);
    Tap("LevelCompleteWindow/Close");
    open(3);
    // Leaving by a tap beside has to count as the cross does, as "map" and not as "next".
    TapBeside();
    EXPECT_THAT(answers, ElementsAre("next", "next+zone", "map", "map"));
}

TEST_F(Answers, ChosenBoostsStayWhenTheScreenTurnsAndMissingOnesAreSold) {
    using game::library::BoostLibrary;
    auto& player = *game::player::Player::Instance();
    // Takes the player's stock of this booster away, so that its slot has to offer a purchase
    // first.
    player.Boosts()->ChangeBoostData(BoostLibrary::ID_BOMB_AND_LINE, -3, true);
    player.Boosts()->ChangeBoostData(BoostLibrary::ID_COIN, 1, true);
    player.Money()->ChangeMoneyDatas(1, 100);  // enough keys for a pack
    OpenStartLevelWindow(game::library::LevelLibrary::Instance()->LevelsByOrder()[3], 0,
                         [this](bool play, IStartLevelWindow& chosen) {
                             answers.emplace_back(play ? "play" : "leave");
                             if (!play) return;
                             for (const auto& boost : chosen.ChosenBoosts()) answers.push_back(boost->title);
                         });
    Tap("StartLevelWindow/4");
    // Two taps on the same slot choose the booster and put it back, so it must not turn up among
    // the chosen ones.
    Tap("StartLevelWindow/2");
    Tap("StartLevelWindow/2");
    Tap("StartLevelWindow/3");
    Tap("BoostBuyBankWindow/Close");  // in packs of the store only
    Tap("StartLevelWindow/1");
    // Buying only fills the stock. The slot needs another tap to choose the booster, and that tap
    // comes after the screen has turned.
    Tap("BoostBuyWindow/Buy");
    ground.Hold(false);
    Tap("StartLevelWindow/1");
    Tap("StartLevelWindow/Play");
    // Play does not close the window, so the cross can still be tapped and adds its own answer.
    Tap("StartLevelWindow/Close");
    // The boosters come in the order of choosing and not of the slots: "Coins" from slot 4 was
    // tapped before "Bomb and line" from slot 1.
    EXPECT_THAT(answers, ElementsAre("play", "Coins", "Bomb and line", "leave"));
}

// Also what is meant for others, and after a developer's test, which had all for free.
TEST_F(Answers, ALostLevelSellsEachMissingBoostToEverybody) {
    using game::library::BankLibrary;
    auto packs = std::make_shared<std::vector<game::library::BankLibItem>>();
    for (const auto& pack : BankLibrary::Instance()->EnumerateItems()) {
        packs->push_back(*pack);
        // Aims every pack at players who have lost exactly 99 levels in a row, which this one has
        // not. The slot must offer the missing booster all the same.
        packs->back().targeting = {{.data = {.levelsFailedInARow = {99, 99}}}};
    }
    BankLibrary::Instance()->Load(packs);
    for (const bool isTest : {false, true}) {
        OpenRestartLevelWindow(game::library::LevelLibrary::Instance()->LevelsByOrder()[3],
                               [this](bool, const auto& boosts) { answers.push_back(std::to_string(boosts.size())); },
                               0, {.debugMode = isTest});
        Tap("RestartLevelWindow/4");
        Tap("BoostBuyBankWindow/Close");
        Tap("RestartLevelWindow/Play");
        Tap("RestartLevelWindow/Close");
    }
    // Each of the two passes answers twice, for Play and for the cross. No boosters are handed
    // over, because the missing one was offered but never bought, and the developer's mode must
    // not give it for free either.
    EXPECT_THAT(answers, ElementsAre("0", "0", "0", "0"));
}

TEST_F(Answers, ABoosterThatTheTablesLackHasNoSlot) {
    using game::library::BoostLibrary, game::library::BoostLibItem;
    auto boosts = std::make_shared<std::vector<BoostLibItem>>();
    for (const auto& boost : BoostLibrary::Instance()->EnumerateItems())
        if (boost->id != BoostLibrary::ID_COLOR_BOMB) boosts->push_back(*boost);
    BoostLibrary::Instance()->Load(boosts);
    OpenStartLevelWindow(game::library::LevelLibrary::Instance()->LevelsByOrder()[3], 0, [](bool, auto&) {});
    ground.hand.Wait(0.6f);
    // The slots close up: with one of the four boosters gone, the other three fill slots 1 to 3
    // and leave no gap.
    EXPECT_TRUE(IsOpen("StartLevelWindow/3"));
    EXPECT_FALSE(IsOpen("StartLevelWindow/4"));
}

// A lesson would be left in its midst.
TEST_F(Answers, ATapBesideLeavesALevelsStartOnceTheTutorialHasShownIt) {
    auto& tutorial = *game::player::Player::Instance()->Tutorial();
    // The untaught pass has to come first, since a closed step stays closed for the rest of the
    // test.
    for (const bool isTaught : {false, true}) {
        if (isTaught) tutorial.CloseStep(13);
        OpenStartLevelWindow(game::library::LevelLibrary::Instance()->LevelsByOrder()[2], 0, [](bool, auto&) {});
        TapBeside();
        EXPECT_EQ(IsOpen("StartLevelWindow"), !isTaught);
        WindowManager::Instance()->CloseAllWindows(true);
    }
}

// The old look shrinks away, then the new one comes up; a tap meanwhile turns it round.
TEST_F(Answers, ASlotHasOneLookAtATime) {
    OpenStartLevelWindow(game::library::LevelLibrary::Instance()->LevelsByOrder()[3], 0, [](bool, auto&) {});
    ground.hand.Wait(1);
    // Names the looks that the slot has at this moment and marks one that is drawn below full
    // size. If both were there at once, the text would hold both names and match none of the
    // expected ones.
    const auto look = [] {
        std::string seen;
        for (const char* name : {"Usual", "Chosen"}) {
            const engine::Object* part = engine::Hand::Find(std::string("StartLevelWindow/2/") + name);
            if (part) seen += name + std::string(part->transform.Scale().x < 1 ? " small" : "");
        }
        return seen;
    };
    EXPECT_EQ(look(), "Usual");
    // Taps without the usual pauses, which would outlast the whole change.
    const auto tap = [&](float seconds) {
        ground.hand.Tap("StartLevelWindow/2");
        ground.hand.Wait(seconds);
        return look();
    };
    // Counted from the tap, the old look is still full at 0.09 s, shrinking at 0.21 s, replaced by
    // a small new one at 0.3 s, and the new one is full by 0.5 s.
    EXPECT_EQ(tap(0.09f), "Usual");
    ground.hand.Wait(0.12f);
    EXPECT_EQ(look(), "Usual small");
    ground.hand.Wait(0.09f);
    EXPECT_EQ(look(), "Chosen small");
    ground.hand.Wait(0.2f);
    EXPECT_EQ(look(), "Chosen");
    // The second tap comes 0.1 s after the first, while the slot is still changing. The two cancel
    // out, so it ends as it began, chosen.
    tap(0.1f);
    EXPECT_EQ(tap(0.6f), "Chosen");
}

TEST_F(Answers, ASavedGameIsChosenByAWordInAnyLetters) {
    game::shared::InitControlData texts;
    texts.window.versionAlert.confirmationDictionary = {"Всё понятно и потому согласен", "Yes"};
    auto open = [&] {
        OpenVersionControlWindow(texts, {}, {}, 0,
                                 [this](bool isLocal) { answers.emplace_back(isLocal ? "here" : "server"); });
    };
    // The field is tapped first so that the letters go to it. They are added to what is already
    // there.
    auto type = [this](const char* word) {
        Tap("VersionAlertWindow/Typed");
        ground.hand.Type(word);
        Tap("VersionAlertWindow/Confirm");
    };
    open();
    // Choosing a side only opens the alert. Closing that takes the choice back, so the later one
    // on the left decides the first answer.
    Tap("VersionControlWindow/Right");
    Tap("VersionAlertWindow/Close");
    Tap("VersionControlWindow/Left");
    // A mere beginning of an accepted word is not enough, and confirming it must give no answer.
    type("y");
    EXPECT_TRUE(answers.empty());
    ground.Hold(false);
    // Added to the "y" that has to survive the turned screen, this makes "yES", which matches
    // "Yes" when case is disregarded.
    type("ES");
    ground.Hold(true);
    open();
    Tap("VersionControlWindow/Right");
    // Capitals outside the Latin alphabet have to match as well, so comparing by ASCII rules alone
    // would not do.
    type("ВСЁ ПОНЯТНО И ПОТОМУ СОГЛАСЕН");
    EXPECT_THAT(answers, ElementsAre("here", "server"));
}

TEST_F(Answers, BothSavedGamesHaveTheDateOfThePlayersPlace) {
    constexpr int64_t Evening = 1765061940;  // the 6th of December, 22:59 UTC
    // Sets the time to 20 days later, in milliseconds, with the player's place three hours ahead
    // of UTC, in seconds. There it was already 01:59 on the 7th, so a date taken in UTC would read
    // 06.12.2025.
    engine::Clock::Instance().TakeInHand((Evening + 20 * 86'400) * 1000, 3 * 3600);
    OpenVersionControlWindow({}, {.stamp = Evening}, {}, Evening, [](bool) {});
    // The clock is shared by the whole process, so it must not stay in hand for the tests that
    // follow.
    engine::Clock::Instance().FollowReal();
    ground.hand.Wait(1);
    for (const char* game : {"Here", "There"})
        EXPECT_EQ(ground.hand.Read(std::string("VersionControlWindow/") + game + "/Date"), "07.12.2025");
}

TEST_F(Answers, AFoundFriendIsStillThereWhenTheScreenTurns) {
    OpenFriendInviteWindow();
    Tap("FriendInviteWindow/Typed");
    ground.hand.Type("2147483647");
    EXPECT_EQ(ground.hand.Read("FriendInviteWindow/Typed/Letters"), "2147483647") << "the largest number there is";
    // One stroke for each of the ten digits, which leaves the field empty for the next number.
    for (int i = 0; i < 10; ++i) ground.hand.Strike(engine::Key::Backspace);
    ground.hand.Type("2");
    ground.hand.Tap("FriendInviteWindow/Find");
    ground.hand.WaitUntil([this] { return IsOpen("FriendInviteWindow/Found"); });
    ground.Hold(false);
    EXPECT_TRUE(IsOpen("FriendInviteWindow/Found"));

    // Once invited, they are in the list also when that was asked for just now and nobody has waited for the answer.
    using Top = game::meta::TopController;
    for (int i = 0; i < 2; ++i) Top::Instance()->Get(Top::Board::Friends);
    // Delays the server's answer to the invitation, so that the window is already gone when it
    // comes. The friends list has to be brought up to date without it.
    ground.server.Plan(devserver::ReadFault("followers.addFollower=late:1"));
    ground.hand.Tap("FriendInviteWindow/Invite");
    WindowManager::Instance()->CloseAllWindows(true);
    // This wait is the check itself: it is over only when the list holds somebody.
    ground.hand.WaitUntil([] { return !Top::Instance()->Entries(Top::Board::Friends).empty(); });
}

}  // namespace

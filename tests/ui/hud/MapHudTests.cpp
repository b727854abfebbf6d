/*
 * Plays through the panels around the map as a user does: a hand finds things by name, taps them
 * and waits, while the device is turned, windows open and answers arrive late. The fixture starts
 * the ground with its screens and server, puts a plain map in place of the game's own, and adds
 * the HUD and the controller that flies rewards. Results are read back from what can be seen, from
 * what the map was asked for and from what the controllers report when something lands or is paid.
 * Most panels exist once for an upright and once for a lying screen, told apart by the end of
 * their names.
 */
#include "ui/hud/map/MapHud.h"

#include <gtest/gtest.h>

#include "TempFolder.h"
#include "game/assets/DownloadDispatcher.h"
#include "game/map/IMapGame.h"
#include "game/meta/clans/ClanController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"
#include "game/shared/IApp.h"
#include "server/Faults.h"
#include "services/analytics/AnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/components/rewards/GameHudDropController.h"
#include "ui/components/rewards/GameHudPriceController.h"
#include "ui/framework/UiCanvas.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/clans/ClansWindow.h"
#include "ui/windows/gifts/RewardGetOverlay.h"
#include "windows/Sample.h"

namespace {

using namespace game;
using engine::Hand;

// Stands in for the map and the app, with fixed answers, and notes down the few calls that the
// tests look at.
struct Map final : map::IMapGame, shared::IApp {
    int current = 7, raw = 7, asked = 0, returns = 0;
    bool isBeingPlayed = true;

    int CurrentLevelOrder() const override { return current; }
    int RawCurrentLevelOrder() const override { return raw; }
    void TryPlayCertainLevel(const shared::LevelWish& wish) override {
        // Turns the id into the number of the place on the map, so that tests can compare it with
        // the level on the button.
        asked = library::LevelLibrary::Instance()->GetItem(wish.levelId)->pointId;
    }
    void TryReloadGame(const shared::ReloadWish&) override {}

    int LastPlayedLevelId() const override { return 0; }
    int GetStars(const library::LevelLibItem&) const override { return 0; }
    bool IsAvailable(const library::LevelLibItem&) const override { return true; }
    bool IsBonusLevelPassed(const library::LevelLibItem&) const override { return false; }
    void SetComicsShowed(bool) override {}
    void OpenStatue(const library::StatueLibItem&, bool) override {}
    void OnChangeLocationManual() override { ++returns; }
    void OnChangeLocationLastLevel() override {}
    void OnChangeLocationNavigator() override {}
    bool IsMapBeingPlayed() const override { return isBeingPlayed; }
    bool IsMapCovered() const override { return false; }
    void ShowMapUI() override {}
    void ShowMapPopups() override {}
    void HideMapUI() override {}
    void TryShowAutoEvent() override {}
    void OnHardcoreEventDone() override {}
    void ShowEventUI() override {}
    void HideEventUI() override {}
    void LockCanvas(bool) override {}
    void ShowTextPopup(const std::string&, engine::Vec2) override {}
    void ShowNewZoneComics(const library::ZoneLibItem&) override {}
    void OpenInternetAlert(std::function<void()>) override {}
    void OpenBundlesDownload(std::function<void()>, std::function<void(bool)>) override {}
};

struct MapPanels : testing::Test {
    // Names the visible panels in their order below the lower layer, with a space after each name.
    // A panel that is active but has no opacity, as in the middle of a change, isn't named.
    std::string Seen() {
        std::string seen;
        for (const ui::Panel* panel : ui::UiCanvas::Instance()->UiLowerLayer().GetAllInChildren<ui::Panel>())
            if (panel->object.Active() && panel->object.Get<engine::OpacityGroup>()->Opacity() > 0)
                seen += panel->object.name + " ";
        return seen;
    }
    // The members depend on each other in this order: the ground uses the folder, the controller
    // asks for the canvas while it is being made, and its callback writes to the string declared
    // before it. They go in reverse, the HUD first.
    TempFolder user;
    windows::Ground ground{user.path, "en"};
    engine::Hand& hand = ground.hand;
    Map map;
    std::string landed;
    // Writes each part as kind and amount once it has landed: kind 1 is money, 2 a boost and 3
    // lives, so "1:1 " is one piece of money.
    ui::GameHudDropController flights{ui::UiCanvas::Instance()->UiUpperLayer(), [this](const auto& part, int) {
                                          landed += std::to_string(part.type) + ":" + std::to_string(part.value) + " ";
                                      }};
    ui::MapHud hud;
};

TEST_F(MapPanels, AreThoseThatFitTheScreen) {
    std::string upright, lying;
    for (const std::string panel :
         {"NavigatorOnMapPanel", "ProfilePanel", "LivesPanel", "HardCurrencyPanel", "SettingsPanel",
          "ChestForLevelPanel", "FullscreenPanel", "ChestForStarsPanel", "AdvPanel", "GamePanel"}) {
        upright += panel + "Vertical ";
        lying += panel + "Horizontal ";
    }
    EXPECT_EQ(Seen(), "");
    hud.Show();
    hand.WaitUntil([] { return Hand::Find("AdvPanelVertical") != nullptr; });  // once there are adverts
    hand.Wait(1);
    EXPECT_EQ(Seen(), upright);
    ground.Hold(false);
    EXPECT_EQ(Seen(), lying);
    // From one lying side to the other the same panels stay, so they mustn't fade out and in
    // again. The opacity is checked in each of six frames, as a short dip would be over by the
    // end.
    engine::Screen::Instance().SetOrientation(engine::Orientation::LandscapeRight);
    for (int frame = 0; frame < 6; ++frame) {
        hand.Wait();
        EXPECT_EQ(Hand::Find("LivesPanelHorizontal")->Get<engine::OpacityGroup>()->Opacity(), 1) << "after half a turn";
    }
    engine::Screen::Instance().SetOrientation(engine::Orientation::Auto);
    hud.Hide();
    hand.Wait(0.2f);
    // The turn happens while the HUD is hidden: it must not bring panels up, yet the next Show has
    // to pick those for the new side.
    ground.Hold(true);
    EXPECT_EQ(Seen(), "");
    hud.Show();
    hand.Wait(0.2f);
    // The order to hide is taken back before a frame has run, so the panels have to end up as if
    // it hadn't come.
    hud.Hide();
    hud.Show();
    hand.Wait(1);
    EXPECT_EQ(Seen(), upright);
}

// The arrows are seen only where a place ends.
TEST_F(MapPanels, LeaveRoomForTheArrowsToOtherPlaces) {
    hud.Show();
    for (const bool isUpright : {true, false}) {
        ground.Hold(isUpright);
        hand.Wait(1);
        for (const char* arrow : {"Top", "Bottom"}) {
            const std::string name =
                std::string("NavigatorOnMapPanel") + (isUpright ? "Vertical/" : "Horizontal/") + arrow;
            // Makes the arrow touchable by hand, since no place ends here. The press then has to
            // reach it without an exception, which shows that no panel lies in its way.
            Hand::Find(name)->Get<engine::OpacityGroup>()->SetCatchesInput(true);
            EXPECT_NO_THROW(hand.Press(name)) << name;
            // The finger leaves the arrow before it is lifted, so that this isn't a tap on it.
            hand.MoveTo({});  // there is no map to leave
            hand.Release();
        }
    }
}

TEST_F(MapPanels, HaveFriendsBesideThemOnALyingScreen) {
    // One panel is kept by reference through all the turns; it is there on a lying screen and gone
    // on an upright one.
    const auto& ribbon = hud.CreateFriendsFeedPanel();
    hud.Show();
    hand.Wait(1);
    for (const bool isUpright : {true, false, true, false}) {
        ground.Hold(isUpright);
        hand.Wait(1);
        EXPECT_EQ(ui::IsThere(ribbon), !isUpright);
    }
    // Coming and going with the turns doesn't count as use by the player, but the tap on the
    // handle does.
    EXPECT_FALSE(ribbon.IsUserInteracted());
    hand.Tap("PlatformFriendsPanelHorizontal/Handle");
    EXPECT_TRUE(ribbon.IsUserInteracted());
    hud.Hide();
    hand.Wait(1);
    EXPECT_FALSE(ui::IsThere(ribbon));
}

TEST_F(MapPanels, StandAroundTheEndlessEventToo) {
    // Set before Show. Compared with the map itself, the navigator and the chest for levels are
    // missing, and the panel that leads back is there instead.
    map.isBeingPlayed = false;
    hud.Show();
    hand.WaitUntil([] { return Hand::Find("AdvPanelVertical") != nullptr; });
    hand.Wait(1);
    EXPECT_EQ(Seen(),
              "ProfilePanelVertical LivesPanelVertical HardCurrencyPanelVertical SettingsPanelVertical "
              "AutoEventPanelVertical FullscreenPanelVertical ChestForStarsPanelVertical AdvPanelVertical "
              "GamePanelVertical ");
    hand.Tap("AutoEventPanelVertical/Button");
    EXPECT_EQ(map.returns, 1);
}

// However it is held meanwhile, and also if their place is left before the shop is closed.
TEST_F(MapPanels, GiveWayToTheShop) {
    hud.Show();
    hand.WaitUntil([] { return Hand::Find("AdvPanelVertical") != nullptr; });
    hand.Wait(1);
    const std::string upright = Seen();
    hand.Tap("GamePanelVertical/Shop");
    hand.Wait(2);
    EXPECT_EQ(Seen(), "");
    // Turning picks other panels, and these have to stay away as well while the shop is open.
    ground.Hold(false);
    EXPECT_EQ(Seen(), "");
    ground.Hold(true);
    hand.Wait(1);
    hand.Tap("BankWindow/Close");
    hand.Wait(2);
    EXPECT_EQ(Seen(), upright);
    // Takes five lives and all of the hard currency, so that the counter offers lives for sale and
    // the purchase there leads on to the shop.
    player::Player::Instance()->Lives()->ChangeLiveDatas(-5);
    player::Player::Instance()->Money()->ChangeMoneyDatas(1, -player::Player::Instance()->Money()->GetHardCount());
    hand.Tap("LivesPanelVertical/Counter");
    hand.Wait(2);
    // An ordinary window leaves the panels where they are; it is the shop that sends them away.
    EXPECT_EQ(Seen(), upright);
    hand.Tap("LivesBuyWindow/Buy");
    hand.Wait(2);
    EXPECT_EQ(Seen(), "") << "the shop stands above another window";
    hand.Tap("BankWindow/Close");
    hand.Wait(2);
    // The window for lives is still open below. The panels return as soon as the shop has gone,
    // without waiting for that window.
    EXPECT_EQ(Seen(), upright);
    hand.Tap("LivesBuyWindow/Close");
    hand.Wait(2);
    hand.Tap("HardCurrencyPanelVertical/Counter");
    hand.Wait(2);
    EXPECT_EQ(Seen(), "");
    // The HUD is hidden while the shop keeps its panels away. Closing the shop must not undo that.
    hud.Hide();
    hand.Tap("BankWindow/Close");
    hand.Wait(2);
    EXPECT_EQ(Seen(), "");
}

TEST_F(MapPanels, LeadToTheNextLevelAsLongAsThereIsOne) {
    hud.Show();
    hand.Wait(1);
    EXPECT_EQ(hand.Read("GamePanelVertical/Play"), "Level 7");
    hand.Tap("GamePanelVertical/Play");
    hand.Wait(0.1f);
    EXPECT_EQ(map.asked, 7);
    map.asked = 0;
    // The number for the raw order now runs ahead of the current one, which is how the map says
    // that no further level exists. The button then opens a message and doesn't ask the map; 0 in
    // the field before shows that no call came.
    map.raw = 8;
    hand.Tap("GamePanelVertical/Play");
    hand.Wait(1);
    EXPECT_EQ(map.asked, 0);
    hand.Tap("AlertWindow/Ok");
}

TEST_F(MapPanels, ReceiveRewardsWhereTheyStandNow) {
    hud.Show();
    // Turned right after Show, so that the icons have to aim at the lying panels and not at those
    // that were chosen first.
    ground.Hold(false);
    hand.Wait(1);
    player::Drops reward = player::Drops::CreateMoneyDrop(1);
    reward.boosts = {player::BoostDropItem(2, 1)};
    reward.lives = player::LivesDropItem(1);
    flights.ShowHudDrop(reward, {{}}, 1, 1);
    const auto icons = ui::UiCanvas::Instance()->UiUpperLayer().Children();
    // New icons are added at the end of the layer, so its last three children are the money, the
    // boost and the life, in the order of the receivers below.
    const std::vector<engine::Ref<engine::Object>> inTheAir(icons.end() - 3, icons.end());
    hand.Wait(0.95f);  // all have arrived, and none has vanished yet
    const char* receivers[] = {"HardCurrencyPanelHorizontal/Key", "ProfilePanelHorizontal/Face",
                               "LivesPanelHorizontal/Icon"};
    for (size_t i = 0; i < 3; ++i) {
        const engine::Vec2 way = Hand::PlaceOf(*inTheAir[i]) - Hand::PlaceOf(*Hand::Find(receivers[i]));
        // The distances across and up are added, so an icon may be less than 2 units off in total.
        EXPECT_LT(std::abs(way.x) + std::abs(way.y), 2) << receivers[i];
    }
    // Arriving isn't landing yet: the callback comes after the icon has stood at its receiver for
    // a moment.
    EXPECT_EQ(landed, "");
    hand.Wait(1);
    EXPECT_EQ(landed, "1:1 2:1 3:1 ");

    // Opening a list or a window ends the flights early. The parts still have to be reported in
    // full, and within the next frame, so that no reward is lost.
    for (const bool isList : {true, false}) {
        landed.clear();
        flights.ShowHudDrop(reward, {{}}, 1, 1);
        if (isList)
            hand.Tap("Compass");
        else
            ui::OpenAlertWindow("All done", "More will come", "Fine");
        hand.Wait();
        EXPECT_EQ(landed, "1:1 2:1 3:1 ") << "nothing flies over a list or a window";
    }
}

// Behind a window they are dark, so there the overlay stays until all has landed on its own.
TEST_F(MapPanels, ReceiveRewardsWithoutDarkness) {
    hud.Show();
    hand.Wait(1);
    // In front of the bare map the overlay fades right after the tap, while behind a window it
    // stays visible until the reward has landed.
    for (const bool isBehindWindow : {false, true}) {
        landed.clear();
        bool isDone = false;
        if (isBehindWindow) ui::OpenAlertWindow("All done", "More will come", "Fine");
        ui::ShowRewardGetOverlay(player::Drops::CreateMoneyDrop(1), {}, [&] { isDone = true; });
        hand.Wait(1.5f);
        hand.Tap("AllGoalCompleteOverlay/Take");
        // After 0.3 seconds the free overlay can't be seen any more but still exists to catch
        // taps; after 0.45 it has gone. The reward is still on its way at both times.
        hand.Wait(0.3f);
        const engine::Object* overlay = Hand::Find("AllGoalCompleteOverlay");
        EXPECT_EQ(engine::OpacityGroup::Opacity(overlay) > 0, isBehindWindow);
        EXPECT_TRUE(overlay) << "a quick second tap mustn't reach the map";
        hand.Wait(0.15f);
        EXPECT_EQ(Hand::Find("AllGoalCompleteOverlay") != nullptr, isBehindWindow);
        EXPECT_EQ(landed, "");
        EXPECT_FALSE(isDone) << "who waits may open a window";
        hand.Wait(1.5f);
        EXPECT_EQ(landed, "1:1 ");
        // The one who waits is called after the landing in both cases, even though the overlay has
        // gone much earlier in the first.
        EXPECT_TRUE(isDone);
    }
}

TEST_F(MapPanels, ShowAnEmptyChestOnceItsRewardHasGone) {
    // Counts the records about the chest among all that are delivered; the cast gives null for
    // events of another type.
    int records = 0;
    const Subscription listening =
        services::AnalyticsController::OnDelivered.Add([&](const services::EventData& event, const auto&) {
            const auto* record = dynamic_cast<const services::DropChangedMetaData*>(&event);
            if (record && record->own.type == "star_chest") ++records;
        });
    int& stars = player::Player::Instance()->GetData().chestData.newStarsGet;
    // Enough stars to fill the chest, written into the player's data before the panels are shown
    // and read it.
    stars = 40;
    hud.Show();
    hand.Wait(2);
    hand.Tap("ChestForStarsPanelVertical/Button");
    EXPECT_LT(stars, 40) << "so that no end of the game gives it twice";
    hand.Wait(4.5f);
    // The stars have been taken off already, but the chest keeps its full look as long as the
    // overlay with the reward is open. The record waits for the end of it too.
    EXPECT_TRUE(Hand::Find("ChestForStarsPanelVertical/Ready"));
    EXPECT_EQ(records, 0);
    hand.Tap("ChestRewardGetOverlay/Take");
    hand.WaitUntil([] { return !Hand::Find("ChestRewardGetOverlay"); });
    EXPECT_FALSE(Hand::Find("ChestForStarsPanelVertical/Ready"));
    EXPECT_EQ(records, 1);
}

TEST_F(MapPanels, GiveAwayWhatIsPaid) {
    std::string paid;
    ui::GameHudPriceController payments{ui::UiCanvas::Instance()->UiUpperLayer(), [&](const auto& part, int) {
                                            paid += std::to_string(part.type) + ":" + std::to_string(part.value) + " ";
                                        }};
    hud.Show();
    hand.Wait(1);
    player::Price price;
    // The 25 are split into icons of at most 10, so they are paid as 10, 10 and 5. Currency 9 has
    // no counter on the screen to fly from, so its 3 are paid before ApplyHudPrice returns.
    price.moneyPriceItems = {player::MoneyPriceItem(1, 25), player::MoneyPriceItem(9, 3)};
    price.lives = player::LivesPriceItem(1);
    payments.ApplyHudPrice(price, {}, 1, 10);
    EXPECT_EQ(paid, "1:3 ") << "nobody shows that currency";
    // The life comes last in the price, so its icon is the last child, and it starts from the
    // panel that shows the lives.
    const engine::Object& last = *ui::UiCanvas::Instance()->UiUpperLayer().Children().back();
    EXPECT_EQ(Hand::PlaceOf(last), Hand::PlaceOf(*Hand::Find("LivesPanelVertical/Icon")));
    hand.Wait(0.95f);
    // The parts leave one after the other: two tens are through by now, and the rest of the money
    // and the life need a little longer.
    EXPECT_EQ(paid, "1:3 1:10 1:10 ");
    hand.Wait(0.3f);
    EXPECT_EQ(paid, "1:3 1:10 1:10 1:5 3:1 ");
}

TEST_F(MapPanels, LeadToDownloadsUntilAllHaveCome) {
    auto& book = *assets::AssetsDownloadDispatcher::Instance();
    // One bundle serves both rounds. The first leaves it failed and the second adds it again.
    const shared::BundleLibItem place{.id = 1, .file = {.size = 1}};
    hud.Show();
    hand.Wait(1);
    auto isThere = [this] { return Seen().find("BundleUpdatePanel") != std::string::npos; };
    EXPECT_FALSE(isThere());
    for (const bool fails : {true, false}) {
        book.AddAsset(place);
        hand.Wait(1);
        EXPECT_TRUE(isThere());
        fails ? book.SetError(place) : book.SetDownloaded(place);
        hand.Wait(1);
        // A failed download keeps the panel, as there is still something to fetch; a finished one
        // takes it away.
        EXPECT_EQ(isThere(), fails);
    }
}

// The compass opens the list of places, also on a device that is turned meanwhile; a tap beside it closes it.
TEST_F(MapPanels, ShowThePlacesThatOneCanGoTo) {
    hud.Show();
    hand.Wait(1);
    hand.Tap("GamePanelVertical/Compass");
    hand.Wait(1);
    EXPECT_EQ(hand.Read("GamePanelVertical/1/Levels"), "1-10");
    // The map answers 0 stars for each level, and ten levels with three stars each make 30.
    EXPECT_EQ(hand.Read("GamePanelVertical/1/Stars"), "0/30");
    EXPECT_FALSE(hand.Find("GamePanelVertical/0/Go")->Get<engine::Button>()->IsInteractive());
    ground.Hold(false);
    hand.Wait(1);
    // The open list has moved below the lying bar and has kept what it shows.
    EXPECT_EQ(hand.Read("GamePanelHorizontal/1/Levels"), "1-10");
    for (const bool closes : {false, true}) {
        // The same tap at the left edge is made twice, and the flag alone decides whether it
        // closes the list.
        Hand::Find("GamePanelHorizontal/Navigator")->Get<ui::SubPanel>()->SetClosedByHiderClick(closes);
        hand.PressAt({2, engine::Screen::Instance().Size().y / 2});
        hand.Release();
        hand.Wait(1);
        EXPECT_EQ(Hand::Find("Navigator") == nullptr, closes);
    }
    // With the list gone the bar has to take taps again.
    hand.Tap("GamePanelHorizontal/Play");
}

// Whichever way the other one is opened, on a device that is turned meanwhile, and after a visit to the shop.
TEST_F(MapPanels, OpenOneListAtATimeAboveNothingButTheBar) {
    // Lists the sub panels that are there, without spaces, so two at once would show as one joined
    // name.
    auto open = [] {
        std::string names;
        for (const ui::SubPanel* panel : ui::UiCanvas::Instance()->UiLowerLayer().GetAllInChildren<ui::SubPanel>())
            if (ui::IsThere(*panel)) names += panel->object.name;
        return names;
    };
    hud.Show();
    hand.Wait(1);
    hand.Tap("GamePanelVertical/Compass");
    hand.Wait(1);
    EXPECT_EQ(Seen(), "GamePanelVertical Navigator ");
    // The second list is opened from the bar without closing the first. The change has to go
    // straight over: after 0.1 seconds, in the middle of it, the other panels must not have been
    // let back in.
    hand.Tap("GamePanelVertical/Best");
    hand.Wait(0.1f);
    EXPECT_EQ(Seen().find("LivesPanel"), std::string::npos) << "nothing comes up between two lists";
    hand.Wait(1);
    EXPECT_EQ(open(), "TopPanel");
    ground.Hold(false);
    hand.Wait(1);
    EXPECT_EQ(open(), "TopPanel");
    EXPECT_EQ(Seen(), "GamePanelHorizontal TopPanel ");
    // The path shows that the list now belongs to the lying bar and hasn't been left with the
    // upright one.
    EXPECT_TRUE(Hand::Find("GamePanelHorizontal/TopPanel"));
    hand.Tap("GamePanelHorizontal/Shop");
    hand.Wait(3);
    // The list is still found: the shop makes it invisible but doesn't close it, so it can come
    // back afterwards, and under the other bar if the screen was turned.
    EXPECT_EQ(engine::OpacityGroup::Opacity(Hand::Find("TopPanel")), 0) << "the shop covers all";
    ground.Hold(true);
    hand.Wait(1);
    hand.Tap("BankWindow/Close");
    hand.Wait(3);
    EXPECT_EQ(open(), "TopPanel");
    EXPECT_TRUE(Hand::Find("GamePanelVertical/TopPanel"));
    EXPECT_EQ(Seen(), "GamePanelVertical TopPanel ");
    // Tells whether there was a list to close, so the second call below answers false.
    EXPECT_TRUE(hud.CloseSubPanel());
    hand.Wait(1);
    EXPECT_EQ(open(), "");
    EXPECT_NE(Seen().find("LivesPanelVertical"), std::string::npos);
    EXPECT_FALSE(hud.CloseSubPanel());
}

// Each answer comes when the screen has turned since the question.
TEST_F(MapPanels, ShowRankingsAndFriendsHoweverTheScreenIsHeldByThen) {
    const auto waitFor = [this](const char* name) {
        hand.WaitUntil([=] { return Hand::Find(name) != nullptr; });
        hand.Wait(1);
    };
    // Plans the delay before the tap, as the request leaves with it, and turns the screen while
    // the answer is outstanding. What shows the answer then stands in another bar than the one
    // that asked.
    const auto tapAndTurn = [this](const char* button, const char* method, bool isUpright) {
        ground.server.Plan(devserver::ReadFault(method + std::string("=late:1")));
        hand.Tap(button);
        ground.Hold(isUpright);
    };
    hud.Show();
    hand.Wait(1);
    ground.server.Plan(devserver::ReadFault("getUserTop=late:1"));
    hand.Tap("GamePanelVertical/Best");
    hand.Tap("TopPanel/Players");  // another tab may have been looked at last
    ground.Hold(false);
    // While the answer is awaited the throbber turns; the cat stands for an empty list and must
    // not be shown before that is known. Once there are rows, both have to be gone.
    EXPECT_TRUE(Hand::Find("TopPanel/Throbber") && !Hand::Find("TopPanel/Cat"));
    waitFor("GamePanelHorizontal/TopPanel/0");
    EXPECT_FALSE(Hand::Find("TopPanel/Throbber") || Hand::Find("TopPanel/Cat"));

    hand.Tap("TopPanel/Friends");
    hand.Tap("TopPanel/Invite");
    hand.Wait(1);
    hand.Tap("FriendInviteWindow/Typed");
    hand.Type("2");
    hand.Tap("FriendInviteWindow/Find");
    waitFor("FriendInviteWindow/Found");
    tapAndTurn("FriendInviteWindow/Invite", "followers.addFollower", true);
    waitFor("AlertWindow/Ok");
    // Takes away the message and the window for invitations together. The new friend must then be
    // in the list, below the bar for the upright screen.
    ui::WindowManager::Instance()->CloseAllWindows(true);
    waitFor("GamePanelVertical/TopPanel/0");

    hand.Tap("TopPanel/0/Remove");
    hand.Wait(1);
    // This fault stays until it is taken back, so that asking again can't help. The friend has to
    // remain in the list, since the next try taps the same row.
    ground.server.Plan(devserver::ReadFault("followers.removeFollower=missing,always"));
    hand.Tap("ConfirmWindow/Confirm");
    waitFor("AlertWindow/Ok");
    EXPECT_EQ(hand.Read("AlertWindow/Description"), "There is no internet connection.");
    hand.Tap("AlertWindow/Ok");
    hand.Wait(1);
    ground.server.ForgetFaults();
    hand.Tap("TopPanel/0/Remove");
    hand.Wait(1);
    tapAndTurn("ConfirmWindow/Confirm", "followers.removeFollower", false);
    // This time the removal succeeds, on a screen turned in the meantime. It was the only friend,
    // so the cat takes the place of the rows.
    hand.WaitUntil([] { return !Hand::Find("GamePanelHorizontal/TopPanel/0"); });
    EXPECT_TRUE(Hand::Find("TopPanel/Cat"));
}

TEST_F(MapPanels, TellAboveTheChatThatAMessageCantBeLonger) {
    // A chat needs a team, so the player is given a higher level and founds one first. The server
    // answers later, hence the wait before the window is opened.
    player::Player::Instance()->SetLevel(20, 2);
    server::ClanCreateRequest::RequestData wanted;
    wanted.title = "Two Cats";
    wanted.icon = wanted.minLevel = 1;
    meta::ClanController::Instance()->CreateClan(wanted, [](const auto&) {});
    hand.WaitUntil([] { return meta::ClanController::Instance()->InClan(); });
    hud.Show();
    ui::OpenClansWindow();
    hand.WaitUntil([] { return Hand::Find("ChatPage") != nullptr; });
    hand.Wait(1);
    hand.Tap("ChatPage/Typed");
    // Typing adds to what is there. The first 60 letters fit and bring no message, but the next 60
    // go over the limit, and the message has to be visible above the chat.
    for (const float seen : {0.f, 1.f}) {
        hand.Type(std::string(60, 'o'));
        hand.Wait(1);
        EXPECT_EQ(engine::OpacityGroup::Opacity(Hand::Find("PopUpMessagePanelVertical/Message")), seen);
    }
}

TEST_F(MapPanels, RankPlayersAndTeamsEachWhereThePlayerHasChosen) {
    // The button of the current choice can't be pressed, so a dead country button means that the
    // country is ranked.
    const auto isLocal = [] { return !Hand::Find("TopPanel/Country")->Get<engine::Button>()->IsInteractive(); };
    hud.Show();
    hand.Wait(1);
    hand.Tap("GamePanelVertical/Best");
    hand.Wait(1);
    hand.Tap("TopPanel/Players");
    hand.Tap("TopPanel/Country");
    hand.Tap("TopPanel/Clans");
    // The country was chosen for players, and teams still show the world. Going back to the
    // players must find their choice as it was left.
    EXPECT_FALSE(isLocal());
    hand.Tap("TopPanel/Players");
    EXPECT_TRUE(isLocal());
    hand.Tap("TopPanel/World");
    EXPECT_FALSE(isLocal());
}

TEST_F(MapPanels, RankPlayersAtTheNextLookIfAnAnswerWasLost) {
    hud.Show();
    hand.Wait(1);
    // The loss lasts until the faults are forgotten, so repeated requests fail as well and the
    // list ends up with the cat.
    ground.server.Plan(devserver::ReadFault("getUserTop=lost,always"));
    hand.Tap("GamePanelVertical/Best");
    hand.Tap("TopPanel/Players");
    hand.WaitUntil([] { return Hand::Find("TopPanel/Cat") != nullptr; });
    ground.server.ForgetFaults();
    // Tapping the tab that is already open has to ask the server again. A lost answer kept as an
    // empty ranking would leave the cat there.
    hand.Tap("TopPanel/Players");
    hand.WaitUntil([] { return Hand::Find("TopPanel/0") != nullptr; });
}

TEST_F(MapPanels, SayAtItsRowThatATeamCantBeSeenForLackOfANetwork) {
    hud.Show();
    hand.Wait(1);
    hand.Tap("GamePanelVertical/Best");
    hand.Wait(1);
    hand.Tap("TopPanel/Clans");
    hand.WaitUntil([] { return Hand::Find("TopPanel/1"); });
    // Planned after the rows have come, so just the question about the one team fails.
    ground.server.Plan(devserver::ReadFault("clan.getClanById=lost"));
    hand.Tap("TopPanel/1");
    hand.WaitUntil([] { return Hand::Find("TextPopup"); });
    EXPECT_EQ(hand.Read("TextPopup"), "No connection");
    // The text has to appear within 5 units of the height of the tapped row, so that the player
    // sees which team it is about, and no window may open for it.
    EXPECT_NEAR(Hand::PlaceOf(*Hand::Find("TextPopup/Body")).y, Hand::PlaceOf(*Hand::Find("TopPanel/1")).y, 5);
    EXPECT_FALSE(Hand::Find("AlertWindow"));
}

TEST_F(MapPanels, TellOfEachOpeningOnceAndOfEachTapOnATab) {
    std::string told;
    // Joins status and tab of the ranking's records to one string; other events are skipped by the
    // cast.
    const Subscription listening =
        services::AnalyticsController::OnDelivered.Add([&](const services::EventData& event, const auto&) {
            const auto* record = dynamic_cast<const services::LeaderBoardMetaData*>(&event);
            if (record) told += record->own.status + " " + record->own.tab + ", ";
        });
    hud.Show();
    hand.Wait(1);
    hand.Tap("GamePanelVertical/Best");
    hand.Wait(1);
    hand.Tap("TopPanel/Friends");
    hand.Tap("TopPanel/Clans");
    hand.Tap("TopPanel/Close");
    hand.Wait(1);
    // The first visit just serves to leave the teams as the last tab, so its records are dropped.
    told.clear();
    hand.Tap("GamePanelVertical/Best");
    hand.Wait(1);
    // Turning moves the open list to the other bar, which must not be told as another opening.
    ground.Hold(false);
    hand.Wait(1);
    for (int i = 0; i < 2; ++i) hand.Tap("TopPanel/Players");
    // An opening gives two records, one without a tab and one for the tab that was remembered.
    // Both taps on the players are told, although the second changes nothing.
    EXPECT_EQ(told, "open , tab teams, tab players, tab players, ");
}

}  // namespace

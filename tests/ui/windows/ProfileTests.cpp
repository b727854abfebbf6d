/*
 * Goes through the windows around the player's profile: name, pictures and frames, statues,
 * rating, language and the way to support. The fixture opens a window and leaves it a second to
 * settle; what a tap or a key does is then compared with the player's data and the controllers.
 * The tests often write into that data directly to set the scene, and have a controller or library
 * load it anew where it keeps its own copy or rows. The rating tests build on the same fixture and
 * add a won level and a network that is there.
 */
#include <gtest/gtest.h>

#include <regex>

#include "Flights.h"
#include "TempFolder.h"
#include "engine/device/OnlineStatus.h"
#include "engine/device/Outside.h"
#include "game/library/prompts/RateUsWindowLibrary.h"
#include "game/meta/profile/AvatarsController.h"
#include "game/meta/profile/MyDataController.h"
#include "game/meta/rating/RateUsController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/LevelController.h"
#include "game/player/progress/StatuesController.h"
#include "game/player/resources/MoneyController.h"
#include "services/native/Omnidesk.h"
#include "ui/windows/profile/FramesWindow.h"
#include "ui/windows/profile/LanguageSettingsWindow.h"
#include "ui/windows/profile/MainSettingsWindow.h"
#include "ui/windows/profile/OtherPlayerProfileWindow.h"
#include "ui/windows/profile/ProfileWindow.h"
#include "ui/windows/profile/RateUsWindows.h"
#include "ui/windows/profile/SetUserNameWindow.h"
#include "ui/windows/profile/StatueDescriptionWindow.h"
#include "ui/windows/profile/StatuesWindow.h"
#include "windows/Sample.h"

namespace {

using engine::Hand;
using game::meta::AvatarsController;
using game::meta::MyDataController;
using game::meta::RateUsController;

struct Profile : testing::Test {
    // Takes a plain function pointer, so the lambdas given to it cannot capture anything.
    void Open(void (*open)()) {
        open();
        hand.Wait(1);
    }
    // Leaves time for windows to come and go. Tests that check what holds right after a tap use
    // hand.Tap instead.
    void Tap(const char* name) {
        hand.Tap(name);
        hand.Wait(1);
    }

    TempFolder user;
    windows::Ground ground{user.path, "en"};
    Hand& hand = ground.hand;
    // This and the next reference are bound to singletons when the fixture is built, so they stay
    // below ground, which sets up the game.
    game::player::Player& player = *game::player::Player::Instance();
    MyDataController& me = *MyDataController::Instance();
    Flights flights;
};

// ---- The name

TEST_F(Profile, KeepsWhatIsTypedWhenTheScreenTurnsAndWhenItCloses) {
    me.SetNickname("Player_1001");  // of the guest with whose game this player has begun
    player.Settings().SetId(12);
    me.Init();
    Open([] { ui::OpenProfileWindow(); });
    // The generated name follows the new id: Player_1001 becomes Player_12 and still does not
    // count as a name of the player's own choice.
    EXPECT_EQ(me.Nickname(), "Player_12");
    EXPECT_FALSE(me.NickNameIsSet());
    hand.Tap("ProfileWindow/Edit");
    hand.Type("Old Tom");
    // The turn comes in the middle of typing. What was typed is kept and the field still listens,
    // so "!" is added to it.
    ground.Hold(false);
    hand.Type("!");
    // Typing alone stores nothing; the name is taken when the window closes.
    EXPECT_EQ(me.Nickname(), "Player_12");
    ui::WindowManager::Instance()->CloseCurrent();
    hand.Wait(1);
    EXPECT_EQ(me.Nickname(), "Old Tom!");
    EXPECT_TRUE(me.NickNameIsSet());
}

TEST_F(Profile, WhoHasEnteredANameTypesNoFurtherWhenTheScreenTurns) {
    Open([] { ui::OpenProfileWindow(); });
    // The first round presses Enter and then turns the screen; in the second the screen has only
    // just changed its shape when Enter comes.
    for (const bool turnsAlready : {false, true}) {
        hand.Tap("ProfileWindow/Edit");
        hand.Type("Tom");
        if (turnsAlready) {
            ground.stage.window.SetSize(540, 960);
            hand.Wait(0.1f);
        }
        hand.Strike(engine::Key::Enter);
        ground.Hold(turnsAlready);
        hand.Type("my");
        // Had the field gone on listening after the turn, "my" would have made it "Tommy".
        EXPECT_EQ(hand.Read("ProfileWindow/Name"), "Tom") << turnsAlready;
    }
}

TEST_F(Profile, AsksForANameOnceAndProposesTheOneThatIsThere) {
    player.SetLevel(5, 1);
    EXPECT_TRUE(ui::SetUserNameWindow::IsWantsToOpen());
    me.SetTypedName("Tom");
    int closed = 0;
    ui::OpenSetUserNameWindow([&] { ++closed; });
    hand.Wait(1);
    // Having been shown is enough: the window no longer wants to open although no name has been
    // entered yet.
    EXPECT_FALSE(ui::SetUserNameWindow::IsWantsToOpen());
    hand.Tap("SetUserNameWindow/Typed");
    // The field already holds "Tom". End puts the cursor behind it, so the letters typed next are
    // added: "Tom", "Tomm", "Tommy".
    hand.Strike(engine::Key::End);
    hand.Type("m");
    // Fed in directly, without the hand, so that no frame passes before Enter. The letter has to
    // be taken into the name before Enter closes the window.
    ground.stage.frame.input.Feed({.kind = engine::InputEvent::Kind::Typed, .text = "y"});
    hand.Strike(engine::Key::Enter);  // in the same frame
    hand.Wait(1);
    EXPECT_EQ(me.Nickname(), "Tommy");
    EXPECT_EQ(closed, 1);
}

// ---- Pictures and frames

TEST_F(Profile, SellsAPictureForKeysOrLeadsToTheShop) {
    auto& avatars = *AvatarsController::Instance();
    auto& money = *player.Money();
    // Leaves 149 keys, one short of the price. The tap then takes nothing and opens the shop; with
    // one key more the purchase goes through and 0 remain.
    money.ChangeMoneyDatas(1, 149 - money.GetHardCount());
    Open([] { ui::OpenFramesWindow(); });
    Tap("FramesWindow/Buy");
    EXPECT_FALSE(avatars.IsAvatarOwned(7));
    EXPECT_EQ(money.GetHardCount(), 149);
    hand.Wait(1);
    Tap("BankWindow/Close");
    hand.Wait(1);
    money.ChangeMoneyDatas(1, 1);
    Tap("FramesWindow/Buy");
    // Buying also puts the picture on and closes the window.
    EXPECT_EQ(avatars.GetActiveAvatarId(), 7);
    EXPECT_EQ(money.GetHardCount(), 0);
    EXPECT_FALSE(Hand::Find("FramesWindow"));
}

TEST_F(Profile, WhoGivesUpALoginForThePictureGoesOnChoosing) {
    Open([] { ui::OpenFramesWindow(); });
    Tap("PicturesPage/2/3/Choose");
    EXPECT_EQ(AvatarsController::Instance()->GetSocialAvatarId(), AvatarsController::SocialAvatar::None);
    // Nothing was chosen, so the window has to stay, unlike after a purchase.
    EXPECT_TRUE(Hand::Find("FramesWindow"));
}

TEST_F(Profile, ATapOnThePageThatIsShownLeavesItsListWhereItIs) {
    ground.Hold(false);
    Open([] { ui::OpenFramesWindow(); });
    hand.Drag("FramesWindow/PicturesPage", {0, 150});
    // The list may glide on after the drag; a place read too early would differ from the later one
    // without any tap.
    hand.Wait(2);
    const auto place = [] { return Hand::PlaceOf(*Hand::Find("PicturesPage/2")).y; };
    const float before = place();
    Tap("FramesWindow/Pictures");
    // An exact comparison will do, as the list should not move at all.
    EXPECT_EQ(place(), before);
}

TEST_F(Profile, TakesOldSocialPicturesOutOfTheList) {
    player.GetData().avatarsData = {.avatars = {{8, true}, {2, false}}};
    auto& avatars = *AvatarsController::Instance();
    // The data was replaced behind the controller, which has to read it again.
    avatars.ReloadData(player.GetData());
    // The old entry 8 stood for a social picture. Loading turns it into the social avatar's id and
    // no longer counts it among the owned ones.
    EXPECT_FALSE(avatars.IsAvatarOwned(8));
    EXPECT_EQ(avatars.GetSocialAvatarId(), AvatarsController::SocialAvatar::Facebook);
    avatars.ChangeAvatarsData(5);
    avatars.ChangeAvatarsData(2);
    EXPECT_EQ(avatars.GetActiveAvatarId(), 2);
    // Choosing 5 and then 2 leaves 5 owned but no longer chosen.
    EXPECT_TRUE(avatars.IsAvatarOwned(5) && !avatars.IsAvatarChosen(5));
}

TEST_F(Profile, ShowsOthersWhateverTheyAreMadeOf) {
    ui::OpenOtherPlayerProfileWindow(
        {.nickName = "<b>\n", .rating = "9", .statues = {3, 99, 1}, .frameId = 99, .avatarId = 99}, 12);
    hand.Wait(1);
    EXPECT_EQ(hand.Read("OtherPlayerProfileWindow/Name"), "<b>");
    Tap("OtherPlayerProfileWindow/Statues");
    EXPECT_EQ(hand.Read("OtherPlayerStatuesWindow/View"), "The Harbour Cat");
    EXPECT_FALSE(Hand::Find("OtherPlayerStatuesWindow/Cat"));
    Tap("OtherPlayerStatuesWindow/Close");
    // With nothing but an unknown statue the window shows what it shows for an empty list, the
    // cat. Above, known ones stood beside 99 and there was no cat.
    ui::OpenOtherPlayerStatuesWindow({99});
    hand.Wait(1);
    EXPECT_TRUE(Hand::Find("OtherPlayerStatuesWindow/Cat"));
}

// ---- Statues

TEST_F(Profile, NamesTheLevelsThatAStatueWaitsForAndGivesItsRewardOnce) {
    const auto statue = game::library::StatueLibrary::Instance()->GetItem(3);
    player.SetLevel(12, 1);
    ui::OpenStatueDescriptionWindow(statue, "map");
    hand.Wait(1);
    // At level 12 none of the three levels has been won, so all of them are named and the button
    // says 0/3.
    EXPECT_EQ(hand.Read("StatueDescriptionWindow/Story"), "Win levels 23, 26, 30 first.");
    EXPECT_EQ(hand.Read("StatueDescriptionWindow/Uncharm"), "Break the spell: 0/3");
    Tap("StatueDescriptionWindow/Close");

    player.SetLevel(30, 1);
    // Wins exactly the levels that the statue waits for; without them it could not be collected.
    for (const int id : statue->levels) {
        player.Levels()->SetPlayingLevel(*game::library::LevelLibrary::Instance()->GetItem(id));
        player.Levels()->FinishLevel({.isVictory = true, .starsAquaired = 1});
    }
    player.Statues()->Collect(3);
    // Read after the wins and the collecting, so that the 80 below are the statue's reward alone.
    const int keys = player.Money()->GetHardCount();
    std::string answer;
    // The answers are strung together: a callback that came twice would give "gotgot".
    ui::OpenStatueDescriptionWindow(statue, "map", true, nullptr, [&](bool got) { answer += got ? "got" : "left"; });
    hand.Wait(1);
    hand.Tap("StatueDescriptionWindow/Get");
    EXPECT_EQ(player.Money()->GetHardCount(), keys + 80) << "before it is seen";
    EXPECT_TRUE(player.Statues()->IsDropGot(3));
    hand.Wait(1);
    EXPECT_EQ(answer, "got");
}

TEST_F(Profile, SaysWhyAStatueIsLockedWithoutCoveringTheLock) {
    player.SetLevel(1, 1);
    for (const bool isUpright : {true, false}) {
        ground.Hold(isUpright);
        ui::OpenStatuesWindow();
        hand.Wait(1);
        const auto* list = Hand::Find("StatuesWindow/List");
        for (auto* row : list->GetAllInChildren<ui::StatueItem>()) {
            engine::Object& lock = *row->object.Find("View");
            // Rows that are scrolled out of the list cannot be pressed and are left out.
            if (!engine::Rectangle::Of(*list)->Contains(lock.transform.WorldPosition().xy())) continue;
            hand.PressAt(Hand::PlaceOf(lock));
            // A press of one frame, so the hint comes from a short tap on the lock and not from
            // resting on it.
            hand.Wait();
            hand.Release();
            hand.Wait(1);
            const engine::Vec2 corner = engine::Rectangle::Of(*Hand::Find("HintPopup/Body"))->WorldCorners()[2];
            const engine::Vec2 free = engine::Rectangle::Of(lock)->WorldCorners()[0];
            // Corner 2 is the hint's upper right and corner 0 the lock's lower left. The hint is
            // clear of the lock if it lies below it or to its left; sideways an overlap of less
            // than one unit is let through.
            EXPECT_TRUE(corner.y < free.y || corner.x < free.x + 1) << corner.x - free.x << " " << corner.y - free.y;
            // The hint must be gone before the next row, or its old place would be measured there.
            hand.Wait(2);
        }
        Tap("StatuesWindow/Close");
    }
}

// A later version's reward waits for that version, and the way to the levels is open all the same.
TEST_F(Profile, AStatueKeepsWhatOnlyALaterVersionCanGive) {
    using game::library::StatueLibItem, game::library::StatueLibrary;
    StatueLibItem row = *StatueLibrary::Instance()->GetItem(3);
    row.drop.push_back({._id = 9});
    // The library now holds this one row, a copy of statue 3 with a further reward added.
    StatueLibrary::Instance()->Load(std::make_shared<std::vector<StatueLibItem>>(1, row));
    for (const bool isFree : {false, true}) {
        if (isFree) player.GetData().statuesData.statues = {{.id = 3, .isCollected = true}};
        Open([] { ui::OpenStatueDescriptionWindow(StatueLibrary::Instance()->GetItem(3), "map"); });
        // The button that leads to the levels is there while the statue is not collected. The
        // rewards and the button to get them are missing in both rounds, as one of the rewards
        // cannot be given.
        EXPECT_EQ(Hand::Find("StatueDescriptionWindow/Uncharm") != nullptr, !isFree);
        for (const char* part : {"Rewards", "Get"})
            EXPECT_FALSE(Hand::Find(std::string("StatueDescriptionWindow/") + part)) << part;
        Tap("StatueDescriptionWindow/Close");
    }
}

// ---- The rating

struct Rating : Profile {
    Rating() {
        engine::OnlineStatus::Instance()->Force(true);
        player.GetData().sessionId = 4;
    }
    // Sets the player one level below, wins a level and then lets the rating window open if it
    // wants to. The tests count in done how often that window has reported back.
    void Win(int level) {
        player.SetLevel(static_cast<uint32_t>(level - 1), 1);
        player.Levels()->SetPlayingLevel(
            *game::library::LevelLibrary::Instance()->LevelsByOrder()[static_cast<size_t>(level)]);
        player.Levels()->FinishLevel({.isVictory = true, .starsAquaired = 1});
        ui::OpenRateUsWindowByType([this] { ++done; });
        hand.Wait(1);
    }
    RateUsController& rating = *RateUsController::Instance();
    int done = 0;
};

TEST_F(Rating, FiveStarsAreRewardedAndEndAllQuestions) {
    // Has to come before the win: with gifts promised the window with the stars and the reward
    // opens, without them the one without stars.
    windows::PromiseGiftsForRating();
    Win(12);
    const int keys = player.Money()->GetHardCount();
    hand.Tap("RateUsDropWindow/5");
    EXPECT_EQ(player.GetData().rateUsData.rating, 5);
    EXPECT_EQ(player.Money()->GetHardCount(), keys + 30) << "before it is seen";
    // Puts the last showing far into the past and the session far ahead, so neither waiting time
    // can be the reason; what is left is the rating already given.
    player.GetData().rateUsData.lastShowStamp = 1;
    player.GetData().sessionId = 1000;
    EXPECT_FALSE(rating.CanShowRateWindow());
}

TEST_F(Rating, WhoIsntHappyIsInvitedToWrite) {
    Win(12);
    hand.Tap("RateUsWithoutStarsWindow/Bad");
    hand.Wait(1);
    // The question is over as soon as it is answered, though the invitation to write opens after
    // it.
    EXPECT_EQ(done, 1);
    EXPECT_EQ(player.GetData().rateUsData.rating, 1);
    EXPECT_TRUE(Hand::Find("RateUsReviewWindow"));
}

TEST_F(Rating, WhoDoesntAnswerIsAskedAgainLater) {
    Win(22);
    ui::WindowManager::Instance()->CloseCurrent();
    hand.Wait(1);
    EXPECT_EQ(done, 1);
    EXPECT_EQ(player.GetData().rateUsData.rating, 0);
    // Just shown, so not again yet. With the last showing moved into the past the answer changes
    // to yes, as no rating was stored; without a network it is no once more.
    EXPECT_FALSE(rating.CanShowRateWindow());
    player.GetData().rateUsData.lastShowStamp = 1;
    EXPECT_TRUE(rating.CanShowRateWindow());
    engine::OnlineStatus::Instance()->Force(false);
    EXPECT_FALSE(rating.CanShowRateWindow());
}

TEST_F(Rating, AWinEndsTheStreakOfDefeatsFirst) {
    using game::library::RateUsWindowLibItem, game::library::RateUsWindowLibrary;
    RateUsWindowLibItem row = *RateUsWindowLibrary::Instance()->GetItem(1);
    // The window is now meant for players with 0 to 0 defeats in a row. The streak of 3 set below
    // would rule it out, so it opens only if the win has set the streak back before the question
    // is asked.
    row.showTargeting = {{.targeting = {{.data = {.levelsFailedInARow = {0, 0}}}}}};
    RateUsWindowLibrary::Instance()->Load(std::make_shared<std::vector<RateUsWindowLibItem>>(1, row));
    player.GetData().levels.failStreak = 3;
    Win(12);
    EXPECT_TRUE(Hand::Find("RateUsWithoutStarsWindow"));
}

// ---- Settings

TEST_F(Profile, ChangesTheLanguageOnlyWithANetwork) {
    for (const bool isOnline : {false, true}) {
        engine::OnlineStatus::Instance()->Force(isOnline);
        Open([] { ui::OpenLanguageSettingsWindow(); });
        hand.Tap("LanguageSettingsWindow/ru");
        EXPECT_EQ(player.Settings().Locale(), isOnline ? "ru" : "en");
        // Closes whatever is open in either round, so the second one starts afresh.
        ui::WindowManager::Instance()->CloseAllWindows(true);
        hand.Wait(1);
    }
}

// Whoever knows the login is that player.
TEST_F(Profile, AsksForHelpWithoutItsLogin) {
    // Shared by the whole process and therefore cleared again at the end of the test.
    services::TWSupportHelper::Site = "http://help";
    player.Settings().SetId(12);
    player.Settings().SetMobileId("secret");
    Open([] { ui::OpenSettingsWindow(); });
    hand.Tap("SettingsWindow/Help");
    const std::string asked = dynamic_cast<engine::StandIn&>(*engine::Outside::Instance()->webView).calls.back();
    // Cuts off the values and leaves the names: "a=1&b=2" becomes "a&b". A further parameter, such
    // as one with the login, would show up here whatever its value.
    EXPECT_EQ(std::regex_replace(asked, std::regex("=[^&]*"), ""),
              "Open http://help/site/support.index/?locale&platformId&platform&project&device&build&mobile");
    // What identifies the player is the id, 12, not the mobile id set above.
    EXPECT_NE(asked.find("&platformId=12&"), asked.npos);
    services::TWSupportHelper::Site.clear();
}

TEST(SupportPage, LearnsWhatHelpsAndNoMore) {
    const services::Omnidesk page{.Locale = "en",
                                  .PlatformID = "12",
                                  .Platform = "and",
                                  .Project = "p",
                                  .Device = "Phone & Co 5",
                                  .Build = "1.3.1"};
    // The device's name contains a space and an ampersand. They have to be encoded, or the
    // ampersand would end the value and begin another parameter. The last one, mobile=1, comes
    // from no field of the page.
    EXPECT_EQ(
        page.GetRequestURL("http://help"),
        "http://help/site/support.index/?locale=en&platformId=12&platform=and&project=p&device=Phone%20%26%20Co%205"
        "&build=1.3.1&mobile=1");
}

}  // namespace

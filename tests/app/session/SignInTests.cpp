/*
 * Signs people in and out in a game that runs against a test server, and checks whose stars,
 * purchases, avatar and presents are there afterwards. A Device is one run of the game from a
 * folder, so a second Device on the same folder goes on where the first one stopped. Signing in or
 * out makes the game anew or, where two games compete, opens VersionControlWindow, and
 * WaitForOther ends at either. Tests bend the server with planned faults or by editing its world,
 * and both folders and server last for one test.
 */
#include <gmock/gmock.h>

#include <chrono>

#include "LogLines.h"
#include "Places.h"
#include "TempFolder.h"
#include "game/meta/profile/AvatarsController.h"
#include "game/meta/social/PlayerSocial.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "online/OnlineGame.h"
#include "server/Faults.h"
#include "server/World.h"
#include "services/social/SocialService.h"
#include "ui/windows/profile/MainSettingsWindow.h"
#include "ui/windows/social/SignIn.h"

namespace {

using engine::Hand;
using game::meta::AvatarsController;
using game::player::Player;
using testing::ElementsAre;

// A device on which people sign in to the test network.
struct Device : HiddenGame {
    // `network`: how that answers.
    Device(const std::filesystem::path& folder, const devserver::Server& server, const char* network,
           bool playsAtOnce = true)
        : HiddenGame(
              folder / "zembrel", server,
              {.width = 270, .height = 480, .first = {.playsAtOnce = playsAtOnce}, .answers = {.network = network}}) {
        // With playsAtOnce false the game stays on its first screen, and the constructor returns
        // as soon as PlayBtn is there, so a test can press the login button itself.
        playsAtOnce ? ReachMap() : hand.WaitUntil([] { return Hand::Find("PlayBtn"); }, 30);
    }
    // Until the game has been made anew, for who has signed in or out.
    void WaitForOther() {
        // The old game has to stop first, or the next wait would end at once because that one is
        // still playing. The window ends both waits, since the game then stands still until
        // somebody chooses.
        stage.RunUntil([&] { return !game.IsPlaying() || Hand::Find("VersionControlWindow"); });
        stage.RunUntil([&] { return game.IsPlaying() || Hand::Find("VersionControlWindow"); });
        hand.Wait(1);
    }
    // Returns with either the new game running or VersionControlWindow open. In the second case
    // the caller has to go on with TakeServersGame or Choose.
    void SignIn() {
        ui::SignIn([](bool isDone) { EXPECT_TRUE(isDone); });
        WaitForOther();
    }
    // Where there are two games: the other one.
    void TakeServersGame() {
        Choose("Right");
        // Waits only for the window to go, not for the chosen game to run. Callers follow with
        // ReachMap, WaitForOther or a wait of their own.
        hand.WaitUntil([] { return !Hand::Find("VersionControlWindow"); });
    }
    // A choice counts only after a second window in which "yes" has been typed. "Right" is the
    // server's game and "Left" the one on this device.
    void Choose(const std::string& side) {
        hand.Tap("VersionControlWindow/" + side);
        hand.Wait(1);
        hand.Tap("VersionAlertWindow/Typed");
        hand.Type("yes");
        hand.Tap("VersionAlertWindow/Confirm");
    }
    // The bank id also serves as the timestamp, so two purchases with different ids differ in time
    // as well.
    void Buy(int bankId) { Player::Instance()->AddBilling({.timestamp = bankId, .bankId = bankId, .price = 1}); }
    std::vector<int> Bought() {
        std::vector<int> ids;
        for (const auto& item : Player::Instance()->GetData().billing.items) ids.push_back(item.bankId);
        return ids;
    }
    int Stars() { return static_cast<int>(Player::Instance()->GetData().levels.totalStars); }
    // One star for each level, so Win(20) makes Stars() 20. It sets how far the player has come
    // and doesn't add: Win(25) in a game with 20 stars leads to 25.
    void Win(int levels) { Player::Instance()->SetLevel(static_cast<uint32_t>(levels), 1); }
};

// The folders are declared before the server, so the accounts folder exists when the server is
// built and is removed after it. Devices are locals of the tests and therefore end before both.
struct SignInTest : testing::Test {
    TempFolder mine, others, accounts;
    devserver::Server server{{.content = BuildDir() + "/content", .accounts = accounts.path}};
};

TEST_F(SignInTest, AFriendPlaysOnMyPhoneAndBothKeepTheirGames) {
    {
        // The tablet's block ends before the phone starts, because Player::Instance() names no
        // device and can speak of just one running game.
        Device tablet(others.path, server, "ada");
        tablet.Win(20);
        tablet.Buy(2);
        tablet.SignIn();
        EXPECT_EQ(tablet.Stars(), 20) << "a new account gets the game that is there";
    }
    Device phone(mine.path, server, "ada");
    phone.Win(30);
    phone.Buy(3);
    Player::Instance()->GetData().handedOverPurchases = {"mine"};
    phone.SignIn();
    // Added while the question is still open, so it belongs to the game that is about to be given
    // up. Only "mine", noted before the sign-in, may be left after the choice.
    Player::Instance()->GetData().handedOverPurchases.emplace_back("goes with its goods");
    phone.TakeServersGame();
    phone.ReachMap();
    EXPECT_EQ(phone.Stars(), 20);
    EXPECT_THAT(phone.Bought(), ElementsAre(2));
    EXPECT_THAT(Player::Instance()->GetData().handedOverPurchases, ElementsAre("mine"));
    EXPECT_EQ(Player::Instance()->PlayerId(), "ada");
    phone.hand.WaitUntil([] { return game::meta::PlayerSocial::Instance()->Friends().OnInitialized.Happened(); }, 10);
    EXPECT_EQ(game::meta::PlayerSocial::Instance()->Friends().FriendsCount(), 11);
    phone.Win(25);
    server.Plan(devserver::ReadFault("initV2=missing,always"));  // from the next start on there is no server
    ui::SignOut();
    phone.WaitForOther();
    // The guest's 30 stars and purchase 3 come back although the start gets no answer from the
    // server, so the phone itself must have kept them beside the account's game.
    EXPECT_EQ(phone.Stars(), 30);
    EXPECT_THAT(phone.Bought(), ElementsAre(3));
    EXPECT_FALSE(ui::IsSignedIn());
    server.ForgetFaults();
    phone.ReachMap();
    phone.SignIn();
    phone.TakeServersGame();
    phone.ReachMap();
    // The account had 20 stars when it was taken over and 25 at the sign-out. Finding 25 shows
    // that signing out had sent the last state to the server.
    EXPECT_EQ(phone.Stars(), 25);
    EXPECT_THAT(phone.Bought(), ElementsAre(2));
}

TEST_F(SignInTest, WhoSignsOutChoosesIfAnotherDeviceHasGoneOn) {
    Device phone(mine.path, server, "ada");
    phone.Win(30);
    phone.SignIn();
    // The last player in the server's world is the one this phone plays. With another device's
    // name on the last sync, the server's game counts as continued elsewhere, and signing out has
    // to ask.
    server.Change([](devserver::World& world) { world.players.back().lastSyncDevice = "tablet"; });
    phone.ReachMap();
    phone.Win(35);
    phone.Buy(3);
    ui::OpenSettingsWindow();
    phone.hand.Wait(1);
    phone.hand.Tap("SettingsWindow/SignOut");
    phone.hand.WaitUntil([] { return Hand::Find("VersionControlWindow"); });
    phone.hand.Wait(1);
    phone.TakeServersGame();
    phone.WaitForOther();
    // The guest's own game returns as it was before the sign-in: 30 stars and no purchase. The 35
    // stars and purchase 3 were made in the account's game.
    EXPECT_EQ(phone.Stars(), 30);
    EXPECT_THAT(phone.Bought(), ElementsAre());
    phone.SignIn();
    phone.TakeServersGame();
    phone.ReachMap();
    // Choosing the server's game put the account back from 35 stars to 30, but purchase 3 was
    // added to it all the same.
    EXPECT_EQ(phone.Stars(), 30);
    EXPECT_THAT(phone.Bought(), ElementsAre(3)) << "which no choice takes back";
}

// The server greets with its words; a game that has started without it is greeted late.
TEST_F(SignInTest, WhoSignsOutAfterAStartWithoutTheServerIsAskedInWords) {
    // This device lasts for one statement. It leaves an account on the server and a signed-in game
    // in the folder, from which the phone below starts.
    Device(mine.path, server, "ada").SignIn();
    server.Change([](devserver::World& world) { world.players.back().lastSyncDevice = "tablet"; });
    server.Plan(devserver::ReadFault("initV2=http,always"));
    Device phone(mine.path, server, "ada");
    phone.Win(30);
    server.ForgetFaults();
    ui::SignOut();
    phone.hand.WaitUntil([] { return Hand::Find("VersionControlWindow"); });
    // That the window opens isn't enough: its button must already show the server's word, though
    // the start went without the greeting that brings it.
    EXPECT_EQ(phone.hand.Read("VersionControlWindow/Left"), "Choose");
}

// Or the other player's game would end their level.
TEST_F(SignInTest, WhoHasChosenBeginsNothingUntilTheServerHasThatGame) {
    Device phone(mine.path, server, "ada");
    // The second round needs the first: that one begins as a guest and ends signed in, so the next
    // can sign out on the same phone.
    for (const bool isGuest : {true, false}) {
        SCOPED_TRACE(isGuest);
        phone.Win(30);
        server.Change([](devserver::World& world) { world.players.back().lastSyncDevice = "tablet"; });
        server.Plan(devserver::ReadFault("sync.setData=late:2"));
        isGuest ? ui::SignIn([](bool) {}) : ui::SignOut();
        phone.hand.WaitUntil([] { return Hand::Find("VersionControlWindow"); });
        phone.hand.Wait(1);
        // The server's game moves on while the question is open, so the choice of "Left" rests on
        // an outdated state and has to be put again.
        server.Change([](devserver::World& world) { ++world.players.back().lastSyncStamp; });
        // Kept to tell the two windows apart. The reference turns empty when the first window is
        // gone; without it the wait below could end at that same window.
        const engine::Ref<engine::Object> first = Hand::Find("VersionControlWindow");
        phone.Choose("Left");
        phone.hand.WaitUntil([&] { return !first && Hand::Find("VersionControlWindow"); });  // the tablet has gone on
        phone.hand.Wait(1);
        phone.TakeServersGame();
        phone.hand.Wait(0.5f);
        // Tap throws if it can't press the button. Half a second after the choice the map is
        // there, but Play has to stay out of reach until the game is made anew.
        EXPECT_ANY_THROW(phone.hand.Tap("GamePanelVertical/Play"));
        phone.WaitForOther();
        phone.ReachMap();
    }
}

TEST_F(SignInTest, TheBackKeyLeavesTheQuestionWhichGameStays) {
    Device phone(mine.path, server, "ada");
    phone.Win(30);
    server.Change([](devserver::World& world) { world.players.back().lastSyncDevice = "tablet"; });
    std::optional<bool> isDone;
    ui::SignIn([&](bool done) { isDone = done; });
    phone.hand.WaitUntil([] { return Hand::Find("VersionControlWindow"); });
    phone.hand.Wait(1);
    phone.hand.Strike(engine::Key::Escape);
    // Tests whether the callback has run at all: an empty optional is false here, while one that
    // holds false would fail the check.
    EXPECT_FALSE(isDone);
    phone.TakeServersGame();
    phone.hand.WaitUntil([&] { return isDone.has_value(); });
    EXPECT_TRUE(*isDone);
}

TEST_F(SignInTest, WhoHasGivenUpIsntAskedWhichGameStays) {
    Device phone(mine.path, server, "ada");
    phone.Win(30);
    server.Change([](devserver::World& world) { world.players.back().lastSyncDevice = "tablet"; });
    server.Plan(devserver::ReadFault("sync.getData=late:1,always"));
    std::optional<bool> isDone;
    ui::SignIn([&](bool done) { isDone = done; });
    phone.hand.Wait(1);
    phone.hand.Strike(engine::Key::Escape);
    // Unlike a plain EXPECT_FALSE, this fails for an empty optional, so the callback must have run
    // and have reported false.
    EXPECT_EQ(isDone, false);
    // That no window opens can be judged only after the late answer has had time to come in, so
    // two seconds of real time go by first.
    const auto answered = std::chrono::steady_clock::now() + std::chrono::seconds(2);
    phone.hand.WaitUntil([&] { return std::chrono::steady_clock::now() > answered; });
    EXPECT_FALSE(Hand::Find("VersionControlWindow"));
}

TEST_F(SignInTest, WhoTriesAgainAtOnceIsAskedOnce) {
    Device phone(mine.path, server, "ada");
    phone.Win(30);
    server.Change([](devserver::World& world) { world.players.back().lastSyncDevice = "tablet"; });
    server.Plan(devserver::ReadFault("sync.getData=late:1,always"));
    std::optional<bool> isDone;
    ui::SignIn([](bool) {});
    phone.hand.Wait(1);
    phone.hand.Strike(engine::Key::Escape);
    phone.hand.Wait(0.5f);
    // Begins half a second after the first attempt was given up, when that one's late answer may
    // still be under way. Only this attempt sets isDone, so a second question would leave it
    // empty.
    ui::SignIn([&](bool done) { isDone = done; });
    phone.hand.WaitUntil([] { return Hand::Find("VersionControlWindow"); });
    phone.hand.Wait(1);
    phone.TakeServersGame();
    phone.hand.WaitUntil([&] { return isDone.has_value(); });
    EXPECT_TRUE(*isDone);
}

TEST_F(SignInTest, WhoCantSignOutStaysAsTheyWere) {
    using Face = AvatarsController::SocialAvatar;
    Device phone(mine.path, server, "ada");
    phone.SignIn();
    phone.ReachMap();
    AvatarsController::Instance()->ChangeAvatarsData(Face::Facebook);
    server.Plan(devserver::ReadFault("sync.setData=empty"));
    ui::OpenSettingsWindow();
    phone.hand.Wait(1);
    phone.hand.Tap("SettingsWindow/SignOut");
    phone.hand.WaitUntil([] { return Hand::Find("InternetAlertWindow"); }, 30);
    phone.hand.Wait(1);
    phone.hand.Tap("InternetAlertWindow/Ok");
    EXPECT_TRUE(ui::IsSignedIn());
    // A sign-out that succeeds gives back the guest's avatar, so finding the chosen one shows that
    // nothing was changed before the server had confirmed the game.
    EXPECT_EQ(AvatarsController::Instance()->GetSocialAvatarId(), Face::Facebook);
}

TEST_F(SignInTest, AFaceThatIsChosenOnTheWayInIsntTheGuests) {
    using Face = AvatarsController::SocialAvatar;
    const auto face = [] { return AvatarsController::Instance()->GetSocialAvatarId(); };
    Device phone(mine.path, server, "ada");
    // The avatar is chosen in the callback, while the change of player is under way, when it could
    // still end up in the guest's data.
    ui::SignIn([](bool) { AvatarsController::Instance()->ChangeAvatarsData(Face::Facebook); });
    phone.WaitForOther();
    EXPECT_EQ(face(), Face::Facebook);
    phone.ReachMap();
    ui::SignOut();
    phone.WaitForOther();
    EXPECT_EQ(face(), Face::None);
}

// A login on the first screen begins the game once more, which is no visit.
TEST_F(SignInTest, ThePresentForTheSecondVisitComesThen) {
    const auto presents = [] { return Player::Instance()->GetData().serverGifts.size(); };
    for (const bool hasVisited : {false, true}) {
        SCOPED_TRACE(hasVisited);
        TempFolder own;
        // Both rounds share one server, so each has its own person. Otherwise the second would
        // find the account that the first has made.
        const char* person = hasVisited ? "bob" : "ada";
        if (hasVisited) Device(own.path, server, person);
        {
            Device phone(own.path, server, person, false);
            phone.hand.Tap("FBLoginBtn");
            phone.stage.RunUntil([&] { return !phone.game.IsPlaying(); });
            phone.ReachMap();
            // For ada the start after the login is still the first visit, so there are 0 presents.
            // For bob, who was here once before, it is the second, so there is 1.
            EXPECT_EQ(presents(), hasVisited);
        }
        Device phone(own.path, server, person);
        EXPECT_EQ(presents(), 1);
    }
}

// The server forgets one that it has heard of.
TEST_F(SignInTest, APresentIsInTheGameThatStays) {
    const auto presents = [] { return Player::Instance()->GetData().serverGifts.size(); };
    {
        Device tablet(others.path, server, "ada");
        tablet.Win(20);
        tablet.SignIn();
    }
    Device phone(mine.path, server, "ada");
    phone.Win(30);
    // Fails the first authorize only, so the sign-in goes through without the server naming the
    // account's other game, and the phone keeps its 30 stars.
    server.Plan(devserver::ReadFault("authorize=http"));
    phone.SignIn();
    phone.ReachMap();
    EXPECT_EQ(presents(), 1);
    EXPECT_EQ(phone.Stars(), 30) << "nobody has been asked yet";
    Player::Instance()->Settings().OnSocialIdChanged();  // begins anew
    phone.WaitForOther();
    phone.TakeServersGame();
    phone.ReachMap();
    EXPECT_EQ(phone.Stars(), 20);
    // The present was given to the game with 30 stars, yet the one with 20 was chosen. It has to
    // be carried over, as the server won't give it again.
    EXPECT_EQ(presents(), 1);
}

// Logins end, and some networks forget them.
TEST_F(SignInTest, TheSamePersonGoesOnWithTheSameGame) {
    Device phone(mine.path, server, "ada");
    phone.Win(30);
    phone.SignIn();
    // Ends the login at the network only. The game still belongs to ada, so her next login brings
    // the same id and leaves nothing to choose between.
    services::FacebookSocialService::Instance()->Logout();
    phone.SignIn();
    EXPECT_FALSE(Hand::Find("VersionControlWindow"));
    EXPECT_TRUE(ui::IsSignedIn());
    EXPECT_EQ(phone.Stars(), 30);
}

// Whatever a login comes to, the player goes on as before, and the next one works.
TEST_F(SignInTest, ALoginThatComesToNothingLeavesTheButtons) {
    for (const char* answer : {"cancel", "fail", "silent", "not/an id"}) {
        SCOPED_TRACE(answer);
        // Made before the device, so it already listens when the login button is pressed. The line
        // looked for at the end proves that the tap reached the button.
        const LogLines log;
        TempFolder own;
        Device phone(own.path, server, answer, false);
        const std::string id = Player::Instance()->PlayerId();
        phone.hand.Tap("FBLoginBtn");
        phone.hand.Wait(1);
        if (Hand::Find("AlertWindow")) phone.hand.Tap("AlertWindow/Ok");
        // A silent network never answers, so the player has to leave the wait with the back key.
        // The std::string makes this compare text and not pointers.
        if (answer == std::string("silent")) phone.hand.Strike(engine::Key::Escape);
        phone.hand.WaitUntil([] { return Hand::Find("FBLoginBtn"); }, 10);
        phone.hand.Wait(1);
        phone.hand.Tap("PlayBtn");
        phone.hand.Wait(1);
        phone.hand.Tap("SocialLoginWindow/Play");
        phone.ReachMap();
        EXPECT_EQ(Player::Instance()->PlayerId(), id);
        EXPECT_THAT(log, testing::Contains("I: WelcomeOverlay OnSocialBtnClick"));
    }
}

// What has to be said comes in front of them.
TEST_F(SignInTest, ALoginThatComesToNothingLeadsBackToTheSettings) {
    for (const char* answer : {"cancel", "fail", "silent"}) {
        SCOPED_TRACE(answer);
        TempFolder own;
        Device phone(own.path, server, answer);
        ui::OpenSettingsWindow();
        phone.hand.Wait(1);
        // The second attempt shows that the first left SettingsWindow open with a SignIn button
        // that works.
        for (int attempt = 0; attempt < 2; ++attempt) {
            phone.hand.Tap("SettingsWindow/SignIn");
            phone.hand.Wait(1);
            if (answer == std::string("fail")) phone.hand.Tap("AlertWindow/Ok");
            if (answer == std::string("silent")) phone.hand.Strike(engine::Key::Escape);
            phone.hand.Wait(1);
        }
        EXPECT_TRUE(ui::CanSignIn());
        EXPECT_TRUE(Hand::Find("SettingsWindow"));
    }
}

TEST_F(SignInTest, AFullDiskLeavesWhoeverPlays) {
    Device phone(mine.path, server, "ada");
    const auto place = mine.path / "zembrel/settings", away = mine.path / "away";
    std::filesystem::create_directory(mine.path / "zembrel-network");  // nor can the network note who has logged in
    for (const bool isGuest : {true, false}) {
        SCOPED_TRACE(isGuest);
        const std::string id = Player::Instance()->PlayerId();
        // Without its settings folder the game can't save, which stands in for a full disk. The
        // folder returns before the next sign-in or start, since those have to write again.
        std::filesystem::rename(place, away);
        isGuest ? ui::SignIn([](bool isDone) { EXPECT_FALSE(isDone); }) : ui::SignOut();
        phone.hand.WaitUntil([] { return Hand::Find("AlertWindow"); }, 30);
        phone.hand.Wait(1);
        phone.hand.Tap("AlertWindow/Ok");
        phone.hand.Wait(1);
        std::filesystem::rename(away, place);
        EXPECT_EQ(Player::Instance()->PlayerId(), id);
        EXPECT_EQ(ui::IsSignedIn(), !isGuest);
        // The failed attempt has left a guest, so a real sign-in follows to give the second round
        // somebody who can sign out.
        if (isGuest) phone.SignIn();
        phone.ReachMap();
    }
}

// What the server hasn't got would be lost with the next player's game.
TEST_F(SignInTest, NobodyElseBeginsBeforeTheServerHasThisGame) {
    Device phone(mine.path, server, "ada");
    const std::string id = Player::Instance()->PlayerId();
    // Whether the answer is lost or comes back empty, the game can't count as stored. Both rounds
    // use one phone, so the second also shows that the first changed nobody.
    for (const char* fault : {"sync.setData=lost", "sync.setData=empty"}) {
        SCOPED_TRACE(fault);
        phone.Win(30);
        server.Plan(devserver::ReadFault(fault));
        std::optional<bool> isDone;
        ui::SignIn([&](bool done) { isDone = done; });
        phone.hand.WaitUntil([] { return Hand::Find("InternetAlertWindow"); }, 30);
        phone.hand.Wait(1);
        phone.hand.Tap("InternetAlertWindow/Ok");
        phone.hand.WaitUntil([&] { return isDone.has_value(); }, 10);
        EXPECT_FALSE(*isDone);
        EXPECT_TRUE(ui::CanSignIn());
        EXPECT_EQ(Player::Instance()->PlayerId(), id);
    }
}

}  // namespace

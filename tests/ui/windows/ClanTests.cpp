/*
 * Drives the clan windows and ClanController as a player would, by taps and typing, against a
 * devserver::World that the tests can change directly. A test plans faults for named requests,
 * acts through the window or the controller, calls Refresh to bring the server's state to the
 * client, and then checks pages, keys and messages. Planned faults, the world and the singletons
 * are shared within a test, so a fault has to be planned before the action that sends its request.
 * Talk builds on the same fixture for the chat line, where unsent text and late answers meet.
 */
#include <gtest/gtest.h>

#include "TempFolder.h"
#include "engine/canvas/InputField.h"
#include "engine/canvas/Label.h"
#include "engine/device/OnlineStatus.h"
#include "game/library/ControlLibrary.h"
#include "game/meta/clans/ClanController.h"
#include "game/meta/mail/MailController.h"
#include "game/player/Player.h"
#include "game/player/resources/MoneyController.h"
#include "server/Faults.h"
#include "server/World.h"
#include "services/analytics/AnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/clans/ClanMembersWindow.h"
#include "ui/windows/clans/ClansWindow.h"
#include "windows/Sample.h"

namespace {

using game::meta::ClanController;

struct Clans : testing::Test {
    // The body runs after the members below are built, so the level is set on the player that
    // exists once ground is up.
    Clans() { game::player::Player::Instance()->SetLevel(20, 2); }

    // Returns when the controller calls back, whatever the outcome, because the answer is ignored.
    // Callers have to look at InClan or Keys to learn what happened. The wait also keeps isDone
    // alive for the callback, which holds it by reference.
    void Found(const std::string& title) {
        game::server::ClanCreateRequest::RequestData wanted;
        wanted.title = title;
        wanted.icon = wanted.minLevel = 1;
        bool isDone = false;
        clans.CreateClan(wanted, [&](const auto&) { isDone = true; });
        ground.hand.WaitUntil([&] { return isDone; });
    }
    // Asks the server for the player's clan and blocks until that is over. The callback carries no
    // result, so a failed request ends the wait as well and leaves the controller to decide what
    // it still believes.
    void Refresh() {
        bool isDone = false;
        clans.GetPlayerCurrentClan([&] { isDone = true; });
        ground.hand.WaitUntil([&] { return isDone; });
    }
    // What others do to the player in a team of neighbours; without a rank they exclude them.
    void SetRank(std::optional<int> rank) {
        // The world keeps member ids as int, hence the cast before comparing and inserting.
        const auto uid = static_cast<int>(game::player::Player::Instance()->Settings().Id());
        ground.server.Change([&](devserver::World& world) {
            auto& members = world.clans.front().members;
            // Erasing first keeps the player in the list at most once, and a new rank puts them at
            // its end. Other tests count on this: members.front() stays a neighbour as long as the
            // clan has one.
            std::erase_if(members, [uid](const auto& member) { return member.uid == uid; });
            if (rank) members.push_back({uid, *rank});
        });
        // The change has happened on the server alone; without this the client would go on with
        // the old rank.
        Refresh();
    }
    // An object can be found before it can be used, so a further Wait(1) follows to let a page or
    // window come in before the caller taps it.
    void WaitFor(const char* name) {
        ground.hand.WaitUntil([name] { return engine::Hand::Find(name) != nullptr; });
        ground.hand.Wait(1);
    }
    // Stops with the name typed and the create page open. Nothing has been sent yet, so callers
    // can plan faults or change other fields before they tap CreatePage/Create.
    void NameANewClan() {
        ui::OpenClansWindow();
        WaitFor("CreateButton");
        ground.hand.Tap("CreateButton");
        ground.hand.Tap("NameTyped");
        ground.hand.Type("Two Cats");
    }
    static int Keys() { return game::player::Player::Instance()->Money()->GetHardCount(); }

    // The order of these members matters: ground needs the folder's path, and the controller and
    // the price are fetched when ground is ready. Destruction runs backwards, so the folder
    // outlives ground.
    TempFolder user;
    windows::Ground ground{user.path, "en"};
    ClanController& clans = *ClanController::Instance();
    const int price = game::library::ControlLibrary::Instance()->Client()->clan.createPrice;
};

// Payment follows the clan and not the request. The founding that fails leaves the keys alone; the
// one whose answer is lost has still taken place on the server, so the price is due once the
// client finds the clan.
TEST_F(Clans, OnlyWhoHasFoundedOnePaysAndOnce) {
    const int before = Keys();
    ground.server.Plan(devserver::ReadFault("clan.create=http"));
    Found("Two Cats");
    Refresh();
    EXPECT_FALSE(clans.InClan());
    EXPECT_EQ(Keys(), before);
    ground.server.Plan(devserver::ReadFault("clan.create=lost"));
    Found("Two Cats");
    Refresh();
    EXPECT_TRUE(clans.InClan());
    EXPECT_EQ(Keys(), before - price);
    // A further look at the same clan must not be taken for another founding, so the keys stay at
    // before - price.
    Refresh();
    EXPECT_EQ(Keys(), before - price);
}

// Which of two foundings the server has heard, and whether the player has paid for it, nobody knows until it answers.
TEST_F(Clans, ASecondTryCostsNothingMore) {
    // Adds enough keys for two foundings. If the second try were charged too, the count would show
    // before - 2 * price instead of the charge failing for want of keys.
    game::player::Player::Instance()->Money()->ChangeMoneyDatas(1, 2 * price);
    const int before = Keys();
    // With both requests missing, the client learns neither from the founding nor from the
    // question after it whether there is a clan. Both faults are planned first because the
    // question may follow the founding at once.
    for (const char* method : {"clan.create", "clan.getMyClan"})
        ground.server.Plan(devserver::ReadFault(std::string(method) + "=missing"));
    Found("Two Cats");
    Refresh();
    Found("Two Cats");
    Refresh();
    EXPECT_TRUE(clans.InClan());
    EXPECT_EQ(Keys(), before - price);
    // Here the player is in the clan already, so a founding without an answer must not be booked
    // as a new one.
    ground.server.Plan(devserver::ReadFault("clan.create=lost"));
    Found("Two Cats");  // the button was still there
    Refresh();
    EXPECT_EQ(Keys(), before - price);
}

TEST_F(Clans, ASecondTryFindsWhatTheFirstHasFounded) {
    Refresh();  // after the game's own first one
    const int before = Keys();
    for (const char* fault : {"clan.create=lost", "clan.getMyClan=http"})
        ground.server.Plan(devserver::ReadFault(fault));
    // The server founds the clan, but the lost answer and the failing question keep that from the
    // client. No Refresh comes in between, so the second Found has to discover the clan by itself,
    // and it is paid for once.
    Found("Two Cats");
    EXPECT_FALSE(clans.InClan());
    Found("Two Cats");
    EXPECT_TRUE(clans.InClan());
    EXPECT_EQ(Keys(), before - price);
}

TEST_F(Clans, KeysThatAreSpentMeanwhileCantBeTaken) {
    NameANewClan();
    // The delay leaves room to press Escape and to change the keys while the founding is under
    // way.
    ground.server.Plan(devserver::ReadFault("clan.create=late:4"));
    ground.hand.Tap("CreatePage/Create");
    ground.hand.Wait(1);
    EXPECT_TRUE(engine::Hand::Find("ClocksLoaderOverlay"));
    // Escape must not close the window during the request, or the player would lose sight of a
    // clan that is being paid for.
    ground.hand.Strike(engine::Key::Escape);
    EXPECT_TRUE(engine::Hand::Find("ClansWindow"));
    // The second argument is a difference: a player with 500 keys gets -490 and has 10 left. When
    // the answer comes, the price takes what there is and the count ends at 0, not below.
    game::player::Player::Instance()->Money()->ChangeMoneyDatas(1, 10 - Keys());
    WaitFor("ChatPage");
    EXPECT_FALSE(engine::Hand::Find("ClocksLoaderOverlay"));
    EXPECT_EQ(Keys(), 0);
}

TEST_F(Clans, WhoHasFoundedOneIsInItWithTheAnswer) {
    NameANewClan();
    // No question about the player's clan gets through in this test, so the chat page can come
    // from the founding's own answer and from nothing else.
    ground.server.Plan(devserver::ReadFault("clan.getMyClan=missing,always"));
    ground.hand.Tap("CreatePage/Create");
    WaitFor("ChatPage");
}

// A private clan takes a request and an open one takes the player in at once, so a lost answer
// means something different in each. In the first case the player is told and can ask again; in
// the second the client finds out that the player is a member and shows the chat.
TEST_F(Clans, ALostAnswerToJoiningLeavesNoDoubt) {
    const auto join = [this](bool isPrivate) {
        ground.server.Change([=](devserver::World& world) {
            for (auto& player : world.players) player.isBot = false;  // nobody lets the player in
            for (auto& clan : world.clans) clan.isPrivate = isPrivate;
        });
        ui::OpenClansWindow();
        WaitFor("ClansPage/Join");
        // The fault waits for clan.join.request, which the info window's button sends. The tap on
        // the list before it opens that window and doesn't use the fault up.
        ground.server.Plan(devserver::ReadFault("clan.join.request=lost"));
        ground.hand.Tap("ClansPage/Join");
        WaitFor("ClanInfoWindow/Join");
        ground.hand.Tap("ClanInfoWindow/Join");
    };
    join(true);
    WaitFor("AlertWindow/Ok");
    EXPECT_EQ(ground.hand.Read("AlertWindow/Title"), "Oops!");
    ground.hand.Tap("AlertWindow/Ok");
    ground.hand.Wait(1);
    ground.hand.Tap("ClanInfoWindow/Join");
    WaitFor("AlertWindow/Ok");  // the team has been asked already
    // Clears the alert and the info window, so that the second round starts from a newly opened
    // clans window.
    ui::WindowManager::Instance()->CloseAllWindows(true);
    join(false);
    WaitFor("ChatPage");
}

TEST_F(Clans, ARequestThatArrivesTwiceIsSent) {
    ground.server.Change([](devserver::World& world) {
        for (auto& player : world.players) player.isBot = false;  // nobody answers it
        for (auto& clan : world.clans) clan.isPrivate = true;
    });
    ui::OpenClansWindow();
    WaitFor("ClansPage/Join");
    ground.hand.Tap("ClansPage/Join");
    WaitFor("ClanInfoWindow/Join");
    // Puts the player's request into the clans while the info window is still open. The tap below
    // is then the second one for the server, and the client has to treat it as sent: it tells the
    // player and closes the info window.
    ground.server.Change([uid = static_cast<int>(game::player::Player::Instance()->Settings().Id())](auto& world) {
        for (auto& clan : world.clans) clan.messages.push_back({.uid = uid, .type = "join"});
    });
    ground.hand.Tap("ClanInfoWindow/Join");
    WaitFor("AlertWindow");
    EXPECT_FALSE(engine::Hand::Find("ClanInfoWindow"));
}

// An empty answer is not the same as having no clan. Taking it so would throw a member out of the
// chat page because of one bad reply.
TEST_F(Clans, AnAnswerThatSaysNothingExcludesNobody) {
    Found("Two Cats");
    ui::OpenClansWindow();
    ground.hand.WaitUntil([] { return engine::Hand::Find("ChatPage") != nullptr; });
    ground.server.Plan(devserver::ReadFault("clan.getMyClan=empty"));
    Refresh();
    // Gives the window time to change pages, since a wrong switch could come some frames after the
    // Refresh.
    ground.hand.Wait(0.5f);
    EXPECT_TRUE(clans.InClan());
    EXPECT_TRUE(engine::Hand::Find("ChatPage"));
}

// Walks one open window through three changes from outside: taken in while founding a clan,
// demoted while in the settings, and excluded. Each has to move the player off a page that no
// longer fits.
TEST_F(Clans, PagesFollowWhatOthersDoMeanwhile) {
    ui::OpenClansWindow();
    WaitFor("CreateButton");
    ground.hand.Tap("CreateButton");
    SetRank(devserver::Clan::Deputy);
    WaitFor("ChatPage");
    ground.hand.Tap("TeamButton");
    ground.hand.Tap("TeamPage/Settings");
    WaitFor("SettingsPage");
    // Ordinary members have no settings page, so the window falls back to the chat.
    SetRank(devserver::Clan::Ordinary);
    WaitFor("ChatPage");
    // An empty optional removes the player without adding them again, which is how exclusion is
    // played.
    SetRank({});
    WaitFor("AlertWindow");
    EXPECT_FALSE(engine::Hand::Find("ClansWindow"));
}

// Whoever looks at somebody, or leaves the team, goes on while the server takes its time.
TEST_F(Clans, PagesStayAndOpenWithoutWaitingForTheServer) {
    SetRank(devserver::Clan::Ordinary);
    ui::OpenClansWindow();
    WaitFor("ChatPage");
    ground.hand.Tap("TeamButton");
    // From here on every question about the clan takes a while, so a page that waited for one
    // would fail the checks made right after a tap.
    ground.server.Plan(devserver::ReadFault("clan.getMyClan=late:2,always"));
    // An alert on top covers the window for a moment; when it closes, the team page must still be
    // the one that is open.
    ui::OpenAlertWindow("", "", "", {}, true, false);
    WaitFor("AlertWindow");
    ground.hand.Tap("AlertWindow/Ok");
    ground.hand.Wait(1);
    EXPECT_TRUE(engine::Hand::Find("TeamPage"));
    // Looks for FindPage with no wait after the tap, then again after a Refresh, because a late
    // answer must not switch the page back. It is used both as a member and after leaving.
    const auto expectToFind = [this] {
        ground.hand.Tap("FindButton");
        EXPECT_TRUE(engine::Hand::Find("FindPage"));
        Refresh();
        ground.hand.Wait(0.1f);
        EXPECT_TRUE(engine::Hand::Find("FindPage"));
    };
    expectToFind();
    ground.hand.Tap("TeamButton");
    ground.hand.Tap("TeamPage/Leave");
    WaitFor("ConfirmWindow");
    ground.hand.Tap("ConfirmWindow/Confirm");
    ground.hand.WaitUntil([this] { return !clans.InClan(); });
    ground.hand.Wait(0.5f);
    expectToFind();
}

TEST_F(Clans, TheSettingsFollowWhoHasGoneAndKeepWhatIsChosen) {
    using devserver::Clan;
    SetRank(Clan::Deputy);
    ui::OpenClansWindow();
    WaitFor("ChatPage");
    ground.hand.Tap("TeamButton");
    ground.hand.Tap("TeamPage/Settings");
    WaitFor("SettingsPage");
    // Changes the level without saving it, so the later Refresh has something to overwrite if it
    // handled the page carelessly.
    ground.hand.Tap("Level/Right");
    const std::string members = ground.hand.Read("SettingsPage/Members"),
                      level = ground.hand.Read("LevelTyped/Letters");
    ground.server.Change([](devserver::World& world) {
        auto& all = world.clans.front().members;
        // Removes the first ordinary member. The player is a deputy here and can't be the one, but
        // the clan needs at least one ordinary member for erase to get a valid position.
        all.erase(std::ranges::find(all, Clan::Ordinary, &Clan::Member::rank));
    });
    Refresh();
    ground.hand.Wait(0.1f);
    EXPECT_NE(ground.hand.Read("SettingsPage/Members"), members);
    EXPECT_EQ(ground.hand.Read("LevelTyped/Letters"), level);
}

TEST_F(Clans, AnalyticsHearOfTheTeamsPageAlsoWhenItsSettingsLeadThere) {
    // Declared before the subscription, so it is still there for as long as the handler can be
    // called.
    int seen = 0;
    const Subscription listening =
        services::AnalyticsController::OnDelivered.Add([&](const services::EventData& event, const auto&) {
            // Other events make the cast give null, and the && then adds 0. A record for the teams
            // tab adds 1.
            const auto* record = dynamic_cast<const services::TeamMetaData*>(&event);
            seen += record && record->own.tab == "teams";
        });
    Found("Two Cats");
    ui::OpenClansWindow();
    WaitFor("ChatPage");
    // The first round reaches the team page by its button, the second by saving the settings. The
    // count must equal the round, so one visit is one record.
    for (const int visits : {1, 2}) {
        ground.hand.Tap(visits == 1 ? "TeamButton" : "SettingsPage/Save");
        WaitFor("TeamPage");
        // Comes before the check so that a turn of the screen isn't counted as another visit; the
        // second round passes false, which turns it.
        ground.Hold(visits == 1);
        EXPECT_EQ(seen, visits);
        ground.hand.Tap("TeamPage/Settings");
        WaitFor("SettingsPage");
    }
}

TEST_F(Clans, PagesAreFilledInTheFirstFrameThatShowsThem) {
    const auto isThere = [](const std::string& name) { return engine::Hand::Find(name) != nullptr; };
    // Runs at every draw while frames is alive, and compares the page with its first entry. A page
    // drawn even once without entries fails, which a look after WaitFor would miss.
    const auto frames = ground.stage.frame.onDraw.Add([isThere] {
        for (const std::string page : {"ClansPage", "TeamPage"}) EXPECT_EQ(isThere(page), isThere(page + "/0"));
    });
    ui::OpenClansWindow();
    WaitFor("ClansPage");
    SetRank(devserver::Clan::Ordinary);
    WaitFor("ChatPage");
    ground.hand.Tap("TeamButton");
    WaitFor("TeamPage");
}

// The server has let the player go but the answer is lost, so the next news is a clan list without
// them. That looks just like an exclusion; the client has to remember that the player asked to
// leave and show no alert.
TEST_F(Clans, WhoLeavesIsntExcluded) {
    SetRank(devserver::Clan::Ordinary);
    ui::OpenClansWindow();
    WaitFor("ChatPage");
    ground.server.Plan(devserver::ReadFault("clan.leaveClan=lost"));
    clans.LeaveClan(clans.CurrentClan()->id, [](const auto&) {});
    WaitFor("ClansPage");
    EXPECT_FALSE(engine::Hand::Find("AlertWindow"));
}

TEST_F(Clans, WhoLeavesASecondTimeIsntExcludedEither) {
    SetRank(devserver::Clan::Ordinary);
    ui::OpenClansWindow();
    WaitFor("ChatPage");
    // The failing question keeps the client believing in the clan after the first round. That is
    // why CurrentClan can still be used in the second, where the server no longer knows the player
    // as a member.
    for (const char* fault : {"clan.leaveClan=lost", "clan.getMyClan=http"})
        ground.server.Plan(devserver::ReadFault(fault));
    for (int i = 0; i < 2; ++i) {
        bool isDone = false;
        clans.LeaveClan(clans.CurrentClan()->id, [&](const auto&) { isDone = true; });
        ground.hand.WaitUntil([&] { return isDone; });
    }
    Refresh();
    WaitFor("ClansPage");
    EXPECT_FALSE(engine::Hand::Find("AlertWindow"));
}

// The page is built anew at a turn, so the emblem, the level, the text and the typing itself have
// to be carried over. One turn happens under the emblem window and the other in the middle of a
// word.
TEST_F(Clans, ATurnedScreenKeepsThePageAndWhatWasTyped) {
    ui::OpenClansWindow();
    ground.hand.WaitUntil([] { return engine::Hand::Find("CreateButton") != nullptr; });
    ground.hand.Wait(1);
    ground.hand.Tap("CreateButton");
    ground.hand.Tap("ChooseEmblem");
    WaitFor("ClanGeraldWindow");
    ground.Hold(false);
    ground.server.Plan(devserver::ReadFault("clan.getMyClan=late:5"));  // the page doesn't wait for that
    ground.hand.Tap("ClanGeraldItem");
    WaitFor("CreatePage");
    ground.hand.Tap("Level/Right");
    ground.hand.Tap("NameTyped");
    ground.hand.Type("Two Ca!");
    ground.Hold(true);
    // The field refuses the exclamation mark, so "Two Ca!" stands as "Two Ca", and these letters
    // complete it to "Two Cats" without another tap on the field.
    ground.hand.Type("ts");
    EXPECT_EQ(ground.hand.Read("NameTyped/Letters"), "Two Cats");
    EXPECT_EQ(ground.hand.Read("LevelTyped/Letters"), "2");
    // A cast to a reference throws if some other window is on top, which ends the test instead of
    // reading from the wrong one.
    auto& window = dynamic_cast<ui::ClansBaseWindow&>(*ui::WindowManager::Instance()->TopWindow());
    EXPECT_EQ(window.SaveStruct().CreateClanTabSaveStruct.GeraldId, 12);
}

TEST_F(Clans, ThoseThatWereLookedForComeAlsoWhenTheScreenHasTurned) {
    ui::OpenClansWindow();
    WaitFor("FindButton");
    ground.hand.Tap("FindButton");
    ground.hand.Tap("FindPage/Typed");
    ground.hand.Type("a");
    // The search is answered after the turn, so the result has to reach the page that exists by
    // then and not the one that asked.
    ground.server.Plan(devserver::ReadFault("clan.search=late:1"));
    ground.hand.Tap("FindPage/Find");
    ground.Hold(false);
    // Shows that no result was there yet; otherwise the wait below would prove nothing about the
    // turn.
    EXPECT_FALSE(engine::Hand::Find("FindPage/0"));
    WaitFor("FindPage/0");
}

TEST_F(Clans, TheLevelIsTypedAnewAlsoWhileTheScreenTurns) {
    NameANewClan();
    ground.hand.Tap("LevelTyped");
    // A level of 0 is corrected to 1. That 1 is not kept as a first digit: typing 1 and then 2
    // gives 12, even with a turn between the two.
    ground.hand.Type("0");
    EXPECT_EQ(ground.hand.Read("LevelTyped/Letters"), "1");
    ground.hand.Type("1");
    ground.Hold(false);
    ground.hand.Type("2");
    ground.hand.Tap("CreatePage/Create");
    ground.hand.WaitUntil([this] { return clans.InClan(); });
    // Checks the founded clan and not the field, so the typed level is known to have gone out with
    // the request.
    EXPECT_EQ(clans.CurrentClan()->minLevel, 12);
}

TEST_F(Clans, WhoEndsTheTypingOnceTheScreenHasTurnedHasEndedIt) {
    NameANewClan();
    ground.hand.Tap("LevelTyped");
    // Resizes the window directly while the level is being typed. The field must still take keys
    // after the page is rebuilt, and Enter must end that for good instead of the rebuilt page
    // starting it again.
    ground.stage.window.SetSize(960, 540);
    ground.hand.Wait(0.3f);
    EXPECT_TRUE(engine::InputField::TakesKeys());
    ground.hand.Strike(engine::Key::Enter);
    ground.hand.Wait(1);
    EXPECT_FALSE(engine::InputField::TakesKeys());
}

TEST_F(Clans, OpenNothingThatThePlayerNoLongerWaitsFor) {
    // Taps with a delayed answer and, halfway through the delay, presses near the corner, away
    // from the button, as a player does who has lost patience. The last wait brings the time close
    // to the answer.
    const auto tapAndGiveUp = [this](const char* button, const char* fault) {
        ground.server.Plan(devserver::ReadFault(fault));
        ground.hand.Tap(button);
        ground.hand.Wait(0.5f);
        ground.hand.PressAt({1, 1});
        ground.hand.Release();
        ground.hand.Wait(0.5f);
    };
    ui::OpenClansWindow();
    WaitFor("ClansPage/Join");
    tapAndGiveUp("ClansPage/Join", "clan.getClanById=late:1");
    Refresh();  // comes after that answer
    ground.hand.Wait(1);
    EXPECT_FALSE(engine::Hand::Find("ClanInfoWindow"));

    // The same button without a fault opens the window, so giving up before hasn't blocked it.
    ground.hand.Tap("ClansPage/Join");
    WaitFor("ClanInfoWindow/Join");
    tapAndGiveUp("ClanInfoWindow/Join", "clan.join.request=late:1");
    ui::WindowManager::Instance()->CloseAllWindows(true);
    Refresh();
    ground.hand.Wait(1);
    // The joining counts although the player closed everything, but its answer must not open a
    // window.
    EXPECT_TRUE(clans.InClan());
    EXPECT_FALSE(engine::Hand::Find("ClansWindow"));
}

TEST_F(Clans, SayWhyAMembersProfileDoesntCome) {
    ui::OpenClansWindow();
    WaitFor("ClansPage/Join");
    ground.hand.Tap("ClansPage/Join");
    WaitFor("ClanInfoWindow/RankName");
    // An empty profile answer has to end the loader without opening a window that has nothing to
    // show.
    ground.server.Plan(devserver::ReadFault("user.getProfile=empty"));
    ground.hand.Tap("ClanInfoWindow/RankName");
    ground.hand.WaitUntil([] { return !engine::Hand::Find("ClocksLoaderOverlay"); });
    ground.hand.Wait(1);
    EXPECT_FALSE(engine::Hand::Find("OtherPlayerProfileWindow")) << "the server has said nothing of that player";
    // The second tap is made offline, and there the player gets a reason instead of silence.
    engine::OnlineStatus::Instance()->Force(false);
    ground.hand.Tap("ClanInfoWindow/RankName");
    WaitFor("InternetAlertWindow");
}

// A tap on a row in the members window is for changing ranks, so it must not open that member's
// profile as well.
TEST_F(Clans, WhoChangesRanksOpensNoProfileInPassing) {
    SetRank(devserver::Clan::Head);
    ui::OpenClanMembersWindow();
    ground.hand.Wait(1);
    ground.hand.Tap("ClanMembersWindow/0");
    Refresh();  // comes after a profile's answer
    ground.hand.Wait(0.1f);
    EXPECT_FALSE(engine::Hand::Find("OtherPlayerProfileWindow"));
}

TEST_F(Clans, AMessageWhoseAnswerWasLostIsSaidOnce) {
    Found("Two Cats");
    ui::OpenClansWindow();
    WaitFor("ChatPage");
    // Returns what is left in the field afterwards: empty if the line is regarded as said, the
    // text if it came back. A null fault plans nothing.
    const auto say = [this](const char* text, const char* fault) {
        if (fault) ground.server.Plan(devserver::ReadFault(fault));
        ground.hand.Tap("ChatPage/Typed");
        ground.hand.Type(text);
        ground.hand.Tap("ChatPage/Send");
        Refresh();  // comes after that answer
        ground.hand.Wait(0.3f);
        return ground.hand.Read("ChatPage/Letters");
    };
    EXPECT_EQ(say("hi", nullptr), "");
    EXPECT_EQ(say("hi", "clan.message=missing"), "hi") << "the first one isn't this one";
    // Types nothing more, so it sends the "hi" that came back. The server hears it though the
    // answer is lost, which makes two in the chat: the first call's and this one's.
    EXPECT_EQ(say("", "clan.message=lost"), "") << "everybody has it";
    const auto isHi = [](const auto& message) { return message.text == "hi"; };
    EXPECT_EQ(std::ranges::count_if(clans.CurrentClan()->messages, isHi), 2);
}

TEST_F(Clans, ALifeThatTheChatTellsOfIsInTheMail) {
    SetRank(devserver::Clan::Ordinary);
    ui::OpenClansWindow();
    WaitFor("ChatPage");
    // Plants a help request of the player's, a minute old, for a neighbour to answer. The chat
    // then tells of the life, and the mail has to be fetched without anyone opening it.
    ground.server.Change([uid = static_cast<int>(game::player::Player::Instance()->Settings().Id())](auto& world) {
        world.clans.front().helpRequests.push_back({.stamp = std::time(nullptr) - 60, .userId = uid, .type = 1});
    });
    Refresh();  // a neighbour helps
    ground.hand.Wait(0.1f);
    Refresh();  // comes after the mail
    EXPECT_TRUE(game::meta::MailController::Instance()->HasLivesMails());
}

// Who reads older lines keeps them before the eyes; who sees the newest one goes on to the next.
TEST_F(Clans, WhatOthersSayTakesNoLineAway) {
    SetRank(devserver::Clan::Ordinary);
    int lines = 0;
    const auto say = [&](int count) {
        ground.server.Change([&](devserver::World& world) {
            auto& clan = world.clans.front();
            for (const int last = lines + count; lines < last; ++lines)
                clan.messages.push_back({.id = "line" + std::to_string(lines),
                                         .uid = clan.members.front().uid,
                                         .type = "text",
                                         .text = "Line " + std::to_string(lines),
                                         .creation = 4'000'000'000'000 + lines});
        });
        Refresh();
        ground.hand.Wait(0.3f);
    };
    // Looks among the labels in the content and throws if the line isn't there, so a vanished line
    // ends the test instead of giving a false place.
    const auto placeOf = [](const std::string& line) {
        for (const auto* label : engine::Hand::Find("ChatPage/Content")->GetAllInChildren<engine::Label>())
            if (label->Text() == line) return engine::Hand::PlaceOf(label->object).y;
        throw std::runtime_error("nobody has said " + line);
    };
    say(20);
    ui::OpenClansWindow();
    WaitFor("ChatPage");
    const float newest = placeOf("Line 19");
    say(1);
    EXPECT_NEAR(placeOf("Line 20"), newest, 1);
    ground.hand.Drag("ChatPage/Messages", {0, -150});
    ground.hand.Wait(4);  // until it rests
    const float read = placeOf("Line 14");
    // Makes sure that the drag really left the newest line, which now lies more than 50 lower.
    // Without that, the checks below would say nothing about reading older lines.
    EXPECT_LT(placeOf("Line 20"), newest - 50);
    say(2);
    EXPECT_NEAR(placeOf("Line 14"), read, 1);
    for (const char* gone : {"line10", "line22"}) {  // one above it, one below
        ground.server.Change([&](devserver::World& world) {
            std::erase_if(world.clans.front().messages, [&](const auto& message) { return message.id == gone; });
        });
        say(0);
        EXPECT_NEAR(placeOf("Line 14"), read, 1) << gone;
    }
}

TEST_F(Clans, AMessageThatOthersWouldSeeAsEmptyIsntSent) {
    Found("Two Cats");
    ui::OpenClansWindow();
    WaitFor("ChatPage");
    ground.hand.Tap("ChatPage/Typed");
    ground.hand.Type("🐈 ❤️");
    ground.hand.Tap("ChatPage/Send");
    // A sent line leaves the field, so finding the text still there shows that Send refused it.
    EXPECT_EQ(ground.hand.Read("ChatPage/Letters"), "🐈 ❤️");
}

TEST_F(Clans, AMessageThatNobodyGotComesBack) {
    Found("Two Cats");
    ui::OpenClansWindow();
    ground.hand.WaitUntil([] { return engine::Hand::Find("ChatPage") != nullptr; });
    ground.hand.Wait(1);
    ground.hand.Tap("ChatPage/Typed");
    ground.hand.Type("hello. who is there");
    ground.server.Plan(devserver::ReadFault("clan.message=missing"));
    ground.hand.Tap("ChatPage/Send");
    // The line comes back as the field has corrected it, with a capital after the full stop, so it
    // is compared in that form.
    ground.hand.WaitUntil([&] { return ground.hand.Read("ChatPage/Letters") == "hello. Who is there"; });
}

// Starts in a newly founded clan with the chat open and its field taking keys, so tests can type
// at once. The new clan is the last in the world, which is why these tests clear
// world.clans.back().
struct Talk : Clans {
    Talk() {
        Found("Two Cats");
        ui::OpenClansWindow();
        WaitFor("ChatPage");
        ground.hand.Tap("ChatPage/Typed");
    }
    // All in one frame, as from quick fingers or a slow machine.
    void Type(std::string_view lines) {
        // Goes through the text char by char, so it suits ASCII; a longer UTF-8 character would be
        // split. A newline becomes Enter pressed and released, which sends the line.
        for (const char letter : lines)
            if (letter == '\n')
                for (const auto kind : {engine::InputEvent::Kind::KeyDown, engine::InputEvent::Kind::KeyUp})
                    ground.stage.frame.input.Feed({.kind = kind, .key = engine::Key::Enter});
            else
                ground.stage.frame.input.Feed({.kind = engine::InputEvent::Kind::Typed, .text = {letter}});
        ground.hand.Wait();
    }
    std::string Typed() { return ground.hand.Read("ChatPage/Letters"); }
    // Reads the client's copy of the messages, so a Refresh has to come first. Each line ends in a
    // slash: "One/Two/" means two lines in that order.
    std::string Heard() {  // of the player: neighbours talk, too
        std::string all;
        for (const auto& message : clans.CurrentClan()->messages)
            if (message.type == "text" && ClanController::IsPlayer(message.uid)) all += message.text + "/";
        return all;
    }
    void WaitForTyped(const std::string& text) {
        ground.hand.WaitUntil([&] { return Typed() == text; });
    }
};

// The second line is sent before the first has been answered, and a third is begun. A line that
// didn't arrive goes in front of what is being typed, with a blank: "One" and "no" become "One
// no", and the w at the end makes "One now".
TEST_F(Talk, GoesOnLineAfterLineAndLosesNone) {
    const struct {
        const char* fault;  // of the first line
        std::string heard, typed;
    } cases[] = {{nullptr, "One/Two/", "now"},
                 {"clan.message=late:1", "One/Two/", "now"},
                 {"clan.message=lost", "One/Two/", "now"},
                 {"clan.message=missing", "Two/", "One now"}};
    for (const auto& [fault, heard, typed] : cases) {
        // Empties the player's own clan, so that Heard tells of this case alone.
        ground.server.Change([](devserver::World& world) { world.clans.back().messages.clear(); });
        if (fault) ground.server.Plan(devserver::ReadFault(fault));
        Type("One\nTwo\nno");
        for (int i = 0; i < 3; ++i) Refresh();  // comes after all that the page has asked for
        Type("w");
        EXPECT_EQ(Heard(), heard) << (fault ? fault : "");
        EXPECT_EQ(Typed(), typed) << (fault ? fault : "");
        while (!Typed().empty()) ground.hand.Strike(engine::Key::Backspace);
    }
}

// Nobody can tell yet whether the line was heard: both answers were lost.
TEST_F(Talk, TakesBackWhatWasHeardAfterAll) {
    for (const char* fault : {"clan.message=lost", "clan.getMyClan=http,always"})
        ground.server.Plan(devserver::ReadFault(fault));
    // The server hears "One", but the client can't know and puts it back before the t. After the w
    // the field holds "One tw"; once a Refresh shows the line in the chat, "One " is taken out and
    // the o completes "two".
    Type("One\nt");
    WaitForTyped("One t");
    Type("w");
    ground.server.ForgetFaults();
    Refresh();
    Type("o");
    EXPECT_EQ(Typed(), "two");
}

TEST_F(Talk, TellsTwoLinesWithTheSameWordsApart) {
    // The faults go to the two lines in order. In all three pairs one "Hi" arrives and the other
    // doesn't, so one must be in the chat and one in the field, whichever of them it was.
    const char* cases[][2] = {{"late:0", "missing"}, {"missing", "late:0"}, {"missing", "lost"}};
    for (const auto& [first, second] : cases) {
        ground.server.Change([](devserver::World& world) { world.clans.back().messages.clear(); });
        for (const std::string fault : {first, second})
            ground.server.Plan(devserver::ReadFault("clan.message=" + fault));
        Type("Hi\nHi\n");
        for (int i = 0; i < 3; ++i) Refresh();  // comes after all that the page has asked for
        EXPECT_EQ(Heard(), "Hi/") << first << " " << second;
        EXPECT_EQ(Typed(), "Hi") << first << " " << second;
        while (!Typed().empty()) ground.hand.Strike(engine::Key::Backspace);
    }
}

TEST_F(Talk, HasWhatDidntArriveWaitWhileALongLineIsTyped) {
    const std::string begin = "Please tell me", end = " which booster helps there";
    // With 14 characters in begin this makes 105, and 105 + 1 + 14 fills the field's 120.
    const std::string lost(119 - begin.size(), 'x');  // with the blank between them there is no more room
    ground.server.Plan(devserver::ReadFault("clan.message=missing"));
    Type(lost + "\n" + begin);
    WaitForTyped(lost + " " + begin);
    ground.hand.Strike(engine::Key::Home);
    // There is no room for this letter, and at the start it isn't a continuation of the player's
    // own line, so nothing moves aside for it.
    Type("a");
    EXPECT_EQ(Typed(), lost + " " + begin);
    ground.hand.Strike(engine::Key::End);
    // Typing on at the end does make room: the lost line steps back and the field holds the 40
    // characters of begin and end. Once those are sent, the lost line returns.
    Type(end);
    EXPECT_EQ(Typed(), begin + end);
    Type("\n");
    EXPECT_EQ(Typed(), lost);
    Refresh();
    EXPECT_EQ(Heard(), begin + end + "/");
}

TEST_F(Talk, KeepsWhatDidntArriveUntilItIsSaidAnewOrChanged) {
    const auto fail = [this](int times) {
        while (times-- > 0) ground.server.Plan(devserver::ReadFault("clan.message=missing"));
    };
    const std::string longest(
        static_cast<size_t>(game::library::ControlLibrary::Instance()->Client()->clan.messageCharacterLimit), 'x');
    // One fault for each of the two lines, as a planned fault is used up by one request.
    fail(2);
    Type("One\n" + longest + "\n");
    // Lines that didn't arrive have to outlive the window, since the failures may come in while it
    // is closed.
    ui::WindowManager::Instance()->CloseAllWindows(true);
    Refresh();
    Refresh();
    ui::OpenClansWindow();
    WaitFor("ChatPage");
    EXPECT_EQ(Typed(), "One") << "there is no room for the second one";
    ground.hand.Tap("ChatPage/Typed");
    // Goes behind the returned "One" with a blank between, so "One more" is sent. That empties the
    // field and lets the longest line come back.
    Type("more\n");
    WaitForTyped(longest);
    // A changed line counts as the player's own typing and is no longer kept, so leaving the page
    // drops it.
    ground.hand.Strike(engine::Key::Backspace);
    ground.hand.Tap("TeamButton");
    ground.hand.Tap("ChatButton");
    ground.hand.Wait(0.3f);
    EXPECT_EQ(Typed(), "") << "what was typed goes with the page";
    Refresh();
    EXPECT_EQ(Heard(), "One more/");
}

TEST_F(Talk, LetsWhatDidntArriveBeJoinedWithWhatWasTypedSince) {
    using enum engine::Key;
    // Two ways to join "Cat s": delete the blank from before the s, or delete both and type the s
    // again. The blank was put in for the player and must not return once removed.
    const struct {
        std::vector<engine::Key> keys;
        std::string_view letters;
    } cases[] = {{{Left, Backspace}, ""}, {{Backspace, Backspace}, "s"}};
    for (const auto& [keys, letters] : cases) {
        ground.server.Plan(devserver::ReadFault("clan.message=missing"));
        Type("Cat\ns");
        WaitForTyped("Cat s");
        for (const engine::Key key : keys) ground.hand.Strike(key);
        Type(letters);
        EXPECT_EQ(Typed(), "Cats");
        // The first case leaves the cursor before the s. Backspace wouldn't reach it from there,
        // and the loop below would never end.
        ground.hand.Strike(End);
        while (!Typed().empty()) ground.hand.Strike(Backspace);
    }
}

TEST_F(Talk, StaysWhereItIsHeldWhenTheAnswerComes) {
    // Twenty lines give the list enough to scroll.
    for (int i = 0; i < 20; ++i) Type("Line\n");
    Refresh();
    ground.server.Plan(devserver::ReadFault("clan.message=late:1"));
    Type("New\n");
    ground.hand.Wait(0.1f);
    // The pointer goes down and isn't released, so the answer arrives while the list is held. A
    // jump to the new line would pull it from under the finger.
    ground.hand.Press("ChatPage/Messages");
    const engine::Object& lines = *engine::Hand::Find("ChatPage/Content");
    const engine::Vec2 newest = engine::Hand::PlaceOf(*lines.Children().back());
    ground.hand.MoveTo(newest + engine::Vec2{0, -200}, 0.3f);
    // Kept by reference across the refreshes, so the row has to stay the same object when the
    // messages are updated.
    const engine::Object& read = *lines.Children()[10];
    const float held = engine::Hand::PlaceOf(read).y;
    while (!Heard().ends_with("New/")) Refresh();
    ground.hand.Wait(0.3f);
    EXPECT_NEAR(engine::Hand::PlaceOf(read).y, held, 1);
}

}  // namespace

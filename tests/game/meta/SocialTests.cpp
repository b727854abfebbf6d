/*
 * Tests how friends on a platform turn into letters in the mailbox and into keys. The fixture
 * opens a player with three controllers on a temporary folder; Know hands a made-up list of
 * friends to PlayerSocial, MailController builds its suggestions from them, and a reported
 * invitation pays into the player's money. Letters and Keys sum up the two results for the tests.
 * The friends have to be known before the letters are created, and the day's limits follow the
 * clock of the server where there is one.
 */
#include "game/meta/social/PlayerSocial.h"

#include <gtest/gtest.h>

#include "ServerTime.h"
#include "engine/Clock.h"
#include "engine/device/OnlineStatus.h"
#include "game/meta/clans/ClanController.h"
#include "game/meta/mail/MailController.h"
#include "game/player/PlayerRun.h"
#include "game/player/TestDialogs.h"
#include "game/player/resources/MoneyController.h"

namespace {

using namespace game::meta;
using Action = EPlatformActionType;

// The row with id 1 pays 10 keys for an invitation, three times a day; that is where the 20, 30
// and 40 below come from.
constexpr const char* SocialTables = R"({
    "control":{"client":{"postbox":{"postboxLvl":10,"levelForGenerate":0},"lastLevel":9}},
    "platformAction":[
        {"id":1,"action":{"param":[{"dropList":[{"limit":3,"drop":[{"id":1,"data":{"currency":[{"currencyID":1,"count":10}]}}]}]}]}},
        {"id":2,"action":{"param":[{"dropList":[{"limit":9,"drop":[{"id":1,"data":{"currency":[{"currencyID":1,"count":1}]}}]}]}]}}]})";

// So many friends "out1" ... who don't play, and "in1" ... who do.
struct SocialFriends : testing::Test {
    void Know(int out, int in) {
        std::vector<services::SocialNetwork::Person> people;
        std::vector<std::string> players;
        for (int i = 1; i <= out; ++i) people.push_back({.uid = "out" + std::to_string(i)});
        // The later in the list, the longer away: with in = 3 the values of lastOnline are 2, 1
        // and 0.
        for (int i = 1; i <= in; ++i) {
            players.push_back("in" + std::to_string(i));
            people.push_back({.uid = players.back(), .lastOnline = static_cast<uint64_t>(in - i)});
        }
        // An id that belongs to none of the people, so the list of players also holds a stranger.
        players.emplace_back("nobody");
        PlayerSocial::Instance()->Friends().GetFriendsInfo(people);
        PlayerSocial::Instance()->Friends().FriendsUseApp(players);
    }
    // "invites+requests"
    std::string Letters() {
        const auto of = [&](Action type) {
            return std::to_string(
                std::ranges::count(mails.FakeMails(), type, &MailController::PlatformFakeMail::actionType));
        };
        return of(Action::invite) + "+" + of(Action::request);
    }

    // Declared before run, which works in this folder until it is destroyed.
    TempFolder device;
    engine::OnlineStatus online;
    TestDialogs dialogs;
    PlayerRun run{device.path, SocialTables, {}, [] {
                      game::player::Areas areas;
                      areas.push_back(std::make_unique<ClanController>());
                      areas.push_back(std::make_unique<PlayerSocial>());
                      areas.push_back(std::make_unique<MailController>());
                      return areas;
                  }};
    // This reference and the next need the controllers that run has made, so they stay below it.
    SocialActionsController& actions = PlayerSocial::Instance()->Actions();
    MailController& mails = *MailController::Instance();
    int Keys() { return run.player.Money()->GetHardCount(); }
};

TEST_F(SocialFriends, EachBringsARewardOnceADayUpToTheLimit) {
    // a and b count once each, 2 times 10; of the next four, b has been paid already and the limit
    // of three leaves room for one more.
    actions.onInviteSuccess("a,,a,b");
    EXPECT_EQ(Keys(), 20) << "at once, each friend once, and an empty id never";
    actions.onInviteSuccess("b,c,d,e");
    EXPECT_EQ(Keys(), 30);
    actions.CheckReload();
    EXPECT_EQ(actions.LeftToday(Action::invite), 0) << "it is the same day";
    engine::Clock::Instance().Pass(86'400);
    actions.CheckReload();
    actions.onInviteSuccess("a");
    EXPECT_EQ(Keys(), 40);
}

// The device may be a month ahead while the server is silent, or where there is none yet.
TEST_F(SocialFriends, ANewDayIsOneOfTheServer) {
    const int64_t today = run.player.OwnClock().GetTimeStamp();
    engine::Clock::Instance().Pass(30 * 86'400);
    actions.CheckReload();
    ServerTime clock;
    run.player.SetServerClock(&clock);
    // The same friend is reported four times, but 30 keys are three payments: days 0, 1 and 2 pay,
    // while the clock that isn't set neither pays nor moves the day on to 30, which would put days
    // 1 and 2 in the past.
    for (const auto& [day, isSet] : {std::pair(0, true), {30, false}, {1, true}, {2, true}}) {
        clock.now = today + day * 86'400;
        clock.isSet = isSet;
        actions.onInviteSuccess("a");
    }
    EXPECT_EQ(Keys(), 30);
    // The clock is local to the test and the player outlives it.
    run.player.SetServerClock(nullptr);
}

TEST_F(SocialFriends, AreSuggestedHalfAndHalfAsFarAsThereAreAny) {
    struct Case {
        int out, in, sent;
        const char* letters;
    };
    // The letters total 10 less sendMessages as long as there are friends enough: 4 sent leaves 6,
    // split 3+3, or 1+5 where one side has a single friend; 10 sent leaves none.
    for (const auto& [out, in, sent, letters] : {Case{3, 20, 4, "3+3"},
                                                 {1, 20, 4, "1+5"},
                                                 {1, 0, 0, "1+0"},
                                                 {0, 4, 0, "0+4"},
                                                 {5, 5, 10, "0+0"},
                                                 {0, 0, 0, "0+0"}}) {
        SCOPED_TRACE(letters);
        // So that no case builds on the friends of the one before.
        PlayerSocial::Instance()->Friends().Clear();
        actions.Gifts() = {.sendMessages = sent};
        Know(out, in);
        mails.TryCreateFakeMails();
        EXPECT_EQ(Letters(), letters);
    }
}

TEST_F(SocialFriends, MakeWayForOthersOnceTheyHaveBeenAsked) {
    Know(4, 0);
    mails.TryCreateFakeMails();
    ASSERT_EQ(Letters(), "4+0");
    // A copy, since the letter it comes from is gone after CheckMails.
    const std::string asked = mails.FakeMails()[1].friend_.Uid;
    actions.onInviteSuccess(asked);
    // Four letters less the one asked would be three, but one of the day's three rewards is used
    // up, so two stay.
    mails.CheckMails();
    EXPECT_EQ(Letters(), "2+0") << "as many as are still rewarded";
    for (auto& mail : mails.FakeMails()) EXPECT_NE(mail.friend_.Uid, asked);
    mails.TryRemoveFakeMail(mails.FakeMails()[0].friend_.Uid);
    // No letter has this id, so only the first removal counts.
    mails.TryRemoveFakeMail("nobody");
    EXPECT_EQ(Letters(), "1+0");
    EXPECT_EQ(actions.Gifts().sendMessages, 1);
}

TEST_F(SocialFriends, AFewAreDrawnTheSameOnesEachTime) {
    using Users = game::meta::PlatformFriendsController::Users;
    Know(3, 40);
    const auto& friends = PlayerSocial::Instance()->Friends();
    const auto names = [](const Users& users) {
        std::vector<std::string> uids;
        for (const auto& user : users) uids.push_back(user.Uid);
        return uids;
    };
    const std::string first = friends.FriendsNotInGame()[0].Uid;
    // The first argument names those to leave out, the second asks for friends who are online now.
    const auto others = names(friends.GetRandomFriendsNotInGame({first}, false));
    EXPECT_EQ(others.size(), 2u) << "of so few all the others";
    EXPECT_EQ(std::ranges::count(others, first), 0);
    const auto playing = names(friends.GetRandomFriendsInGame({}, false));
    EXPECT_LE(playing.size(), 5u);
    EXPECT_GT(playing.size(), 1u);
    // Two calls with the same friends have to agree, in their order, too.
    EXPECT_EQ(playing, names(friends.GetRandomFriendsInGame({}, false)));
    EXPECT_LE(friends.GetRandomFriends({}, false).size(), 5u);
    EXPECT_TRUE(friends.GetRandomFriends({}, true).empty()) << "nobody is there just now";
}

TEST_F(SocialFriends, ComeInTheOrderOfTheirLastVisit) {
    Know(2, 3);
    const auto& friends = PlayerSocial::Instance()->Friends();
    // in3 has the smallest lastOnline, 0, so the one longest away leads.
    EXPECT_EQ(friends.FriendsInGame()[0].Uid, "in3");
    EXPECT_EQ(friends.FriendsNotInGame().size(), 2);
}

}  // namespace

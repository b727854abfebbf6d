/*
 * Sends the game's own requests to a development server in the same process and checks answers,
 * error codes and the world behind them. Neighbours registers two players; As chooses whose login
 * the following requests carry, and Ask turns the asynchronous answer into a return value. What
 * would take real time, or can't be reached by a request, is set directly in the world through
 * server.Change. ClanLife does without the network and calls the server's clan functions on a
 * small world of its own.
 */
#include <gmock/gmock.h>

#include <fstream>
#include <thread>

#include "Places.h"
#include "TempFolder.h"
#include "engine/device/Gzip.h"
#include "engine/device/Http.h"
#include "game/library/TestLibrary.h"
#include "game/server/requests/Billing.h"
#include "game/server/requests/Connection.h"
#include "game/server/requests/Friends.h"
#include "game/server/requests/Mail.h"
#include "server/Server.h"
#include "server/World.h"
#include "server/methods/ClanLife.h"

namespace {

using namespace game::server;
using testing::ElementsAre, testing::IsEmpty;

// Players who have to do with each other, by way of the development server.
struct Neighbours : testing::Test {
    Neighbours() {
        for (const char* name : {"anna", "ben"}) {
            // An empty login makes the server create a player, whose new login and uid the answer
            // brings. Without this line the second round would greet the server as anna again, if
            // she were still logged in.
            As("");
            const auto game = Ask(InitConnectionRequest::Send("", {"", "", ""}, 1)).data.game;
            players[name] = {game.authvars.platformId, static_cast<int>(game.userId)};
            server.Change([&](devserver::World& world) {
                // The player just registered is the last in the world, so ben stays at the back
                // once the fixture is built. Tests rely on that.
                world.players.back().nickName = name;
                world.players.back().level = 30;
            });
        }
    }
    // Whose requests follow.
    void As(const std::string& name) { controller.GetAuthData().platformId = players[name].platformId; }
    int Uid(const std::string& name) { return players[name].uid; }

    // Polls the devices until the handler has stored a copy of the result, for five seconds at
    // most. After that it returns an error with the code "no answer", so a dead server fails a
    // test instead of hanging it.
    template <class T>
    RequestResult<T> Ask(const Sent<T>& sent) {
        std::optional<RequestResult<T>> answer;
        sent->Handle([&](const RequestResult<T>& result) { answer = result; });
        for (const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(5);
             !answer && std::chrono::steady_clock::now() < end;) {
            engine::OnPollDevices()();
            std::this_thread::yield();
        }
        return answer ? *answer : RequestResult<T>{{}, RequestError{.Code = "no answer"}, {}};
    }
    // Gives "" for success. A timeout has a code too, so it can't pass for a success.
    template <class T>
    std::string ErrorOf(const Sent<T>& sent) {
        const auto result = Ask(sent);
        return result.error ? result.error->Code : "";
    }

    struct Known {
        std::string platformId;
        int uid = 0;
    };
    std::map<std::string, Known> players;
    // The order of these members matters: the server needs the path of the folder, the client the
    // server's certificate, and the controller the server's host. They are destroyed in reverse,
    // so the folder outlives the server that keeps its accounts there.
    TempFolder accounts;
    devserver::Server server{{.content = BuildDir() + "/content", .accounts = accounts.path}};
    engine::Http http{server.Certificate()};
    TestDevice device;
    TestLibrary library{R"({"bank":[{"id":7,"identificator":"keys.small"}]})"};
    RequestController controller{{"vaderuzoza", SERVER_KEY, "", "and", server.Host(), "", "", "", "en"}};
};

// Makes one text of each member's name and rank, such as "anna 2", in the order of the answer, so
// that a single comparison covers all three.
std::vector<std::string> Names(const ClanGetCurrentResponse& clan) {
    std::vector<std::string> names;
    for (auto& member : clan.members) names.push_back(member.MemberName() + " " + std::to_string(member.rank));
    return names;
}

TEST_F(Neighbours, JoinAClanAndHelpEachOther) {
    As("anna");
    ClanCreateRequest::RequestData wanted;
    wanted.title = "Lighthouse & Co";
    // A private clan takes nobody at once: ben's request below leaves him with clan id 0 until
    // anna accepts it.
    wanted.private_ = true;
    const int clan = Ask(ClanCreateRequest::Send(wanted)).data.id;
    As("ben");
    // Finds "Lighthouse & Co" by a part of its title in lower case. The ampersand has to travel
    // encoded, or it would end the argument early.
    const auto found = Ask(ClanFindRequest::Send("lighthouse &", 29, 200)).data.result;
    ASSERT_EQ(found.size(), 1);
    EXPECT_EQ(found[0].id, clan);
    EXPECT_EQ(Ask(ClanJoinRequestRequest::Send(clan, "hello")).data.result.id, 0);
    // Asking again while the first request is still open is refused.
    EXPECT_EQ(ErrorOf(ClanJoinRequestRequest::Send(clan, "hello")), "612");

    As("anna");
    const auto asked = Ask(ClanFindByIDRequest::Send(clan)).data.messages;
    ASSERT_EQ(asked.size(), 1);
    EXPECT_EQ(asked[0].type + " " + asked[0].text, "join hello");
    // Who is accepted is taken from the message itself, by the uid of its sender.
    EXPECT_EQ(ErrorOf(ClanJoinAcceptRequest::Send(asked[0].SenderUid())), "");
    EXPECT_THAT(Names(Ask(ClanChangePlayerRankRequest::Send(Uid("ben"), 1)).data), ElementsAre("anna 2", "ben 1"));
    // At rank 2 and with ben still in the clan, anna is refused; ben leaves without an error
    // further down.
    EXPECT_EQ(ErrorOf(ClanLeaveRequest::Send()), "620");

    As("ben");
    EXPECT_EQ(ErrorOf(ClanAskHelpRequest::Send(1)), "635") << "who is new has to wait";
    // Moves the time at which ben entered far enough back that his wait is over, without the test
    // having to sit it out.
    server.Change([](devserver::World& world) { world.players.back().clanEnterStamp -= 100000; });
    EXPECT_EQ(ErrorOf(ClanAskHelpRequest::Send(1)), "");
    EXPECT_EQ(ErrorOf(ClanMessageRequest::Send("a life, please!")), "");
    As("anna");
    EXPECT_EQ(ErrorOf(ClanHelpSendRequest::Send(Uid("ben"), 1)), "");
    EXPECT_EQ(ErrorOf(ClanHelpSendRequest::Send(Uid("ben"), 1)), "632");
    // Another kind of request for the same help, with its arguments the other way round. It has to
    // keep the same rule, or help could be given twice by changing the method.
    EXPECT_EQ(ErrorOf(ClanSendHelpRequest::Send(1, std::to_string(Uid("ben")))), "632") << "the same once more";
    const auto after = Ask(ClanFindByIDRequest::Send(clan)).data;
    EXPECT_EQ(after.messages.back().text, "a life, please!");
    EXPECT_THAT(after.helpRequests.list.at(0).helpedUids, ElementsAre(Uid("anna")));

    As("ben");
    const auto mails = Ask(MailGetRequest::Send()).data.userMail;
    ASSERT_EQ(mails.size(), 1);
    // The help arrives as a mail from anna, and its id is the 1 that ben asked for.
    EXPECT_EQ(mails[0].senderFullName + " " + std::to_string(mails[0].id), "anna 1");
    EXPECT_THAT(Ask(MailRemoveRequest::Send(mails[0].mailId)).data.userMail, IsEmpty());
    EXPECT_EQ(ErrorOf(ClanLeaveRequest::Send()), "");
    // An id of 0 means that the player is in no clan.
    EXPECT_EQ(Ask(ClanGetCurrentRequest::Send()).data.id, 0);
}

TEST_F(Neighbours, WishForNoOtherClanOnceTheyHaveFoundedOne) {
    As("ben");
    Ask(ClanJoinRequestRequest::Send(103, ""));
    ClanCreateRequest::RequestData wanted;
    wanted.title = "Lighthouse & Co";
    EXPECT_GT(Ask(ClanCreateRequest::Send(wanted)).data.id, 0);
    // The world is looked at inside Change, as it belongs to the server. Founding a clan has to
    // withdraw ben's open request to clan 103.
    server.Change([&](devserver::World& world) { EXPECT_FALSE(world.FindClan(103)->HasAsked(Uid("ben"))); });
}

TEST_F(Neighbours, HelpOneByOneAndSpeakOnlyToMembers) {
    As("anna");
    Ask(ClanJoinRequestRequest::Send(101, ""));
    server.Change([](devserver::World& world) { world.players.back().clanEnterStamp = 1; });
    const auto talk = Ask(ClanGetCurrentRequest::Send()).data;
    EXPECT_GT(std::ranges::count(talk.messages, "text", &ClanGetCurrentResponse::Message::type), 2);
    // Comparing two conditions checks both directions at once: anna's own pid is filled in, and
    // that of each other member is empty.
    for (auto& member : talk.members) EXPECT_EQ(member.pid.empty(), member.uid != Uid("anna"));

    server.Change([&](devserver::World& world) {
        // Replaces the clan's requests for help with a single one, which anna made 150 seconds ago
        // and nobody has answered yet.
        world.clans.front().helpRequests = {{"h", std::time(nullptr) - 150, Uid("anna"), {}, 1}};
    });
    // Asks more often than there are helpers to come, to show that their number follows the time
    // passed and not the number of requests: 150 seconds give two, which fits one a minute.
    for (int i = 0; i < 5; ++i) Ask(ClanGetCurrentRequest::Send());
    EXPECT_EQ(Ask(ClanGetCurrentRequest::Send()).data.helpRequests.list.front().helpedUids.size(), 2)
        << "in two minutes and a half";
    // The request is now about 1150 seconds old, far more than four helpers need at that pace, yet
    // ten more requests bring no fifth.
    server.Change([](devserver::World& world) { world.clans.front().helpRequests.front().stamp -= 1000; });
    for (int i = 0; i < 9; ++i) Ask(ClanGetCurrentRequest::Send());
    EXPECT_EQ(Ask(ClanGetCurrentRequest::Send()).data.helpRequests.list.front().helpedUids.size(), 4)
        << "the last place is for people";

    As("ben");
    // ben is not a member of this clan, so he sees who is in it but not what they say.
    const auto seen = Ask(ClanFindByIDRequest::Send(101)).data;
    EXPECT_THAT(seen.messages, IsEmpty());
    EXPECT_FALSE(seen.members.empty());
    // With std::greater the order is from high to low, and equal rates may stand side by side.
    EXPECT_TRUE(std::ranges::is_sorted(seen.members, std::greater(), &ClanGetCurrentResponse::Member::rate))
        << "medals are for those with most stars";
    EXPECT_EQ(Ask(ClanFindRequest::Send("коты", 0, 9)).data.result.size(), 1) << "whatever letters it begins with";
}

// A clan of one player and two who fill the world, on a server whose tables are empty.
struct ClanLife : testing::Test {
    // The members are built before this body runs, so content gets the path of a folder that is
    // still empty. These files are there only for what it reads later: a list that names one file
    // of tables, and that file, zipped, with an empty object in it.
    ClanLife() {
        std::ofstream(folder.path / "LibraryList.txt")
            << R"({"response":{"localeDefault":"en","files":[{"locale":"en","fileName":"tables"}]}})";
        std::ofstream(folder.path / "Library_en.bin") << engine::Gzip("{}");
    }

    const TempFolder folder;
    const devserver::Content content{folder.path};
    const devserver::Call call{.platformId = "anna"};
    devserver::World world{
        .players = {{.uid = 1, .platformId = "anna"}, {.uid = 2, .isBot = true}, {.uid = 3, .isBot = true}},
        .clans = {{.members = {{1}, {2}, {3}}}}};
    // Refers into the vector of clans, so a test must not add a clan: the vector could move its
    // elements and leave this reference dangling.
    devserver::Clan& clan = world.clans.front();
    const Json texts = Json::Record{{"en", Json::Record{{"chat", Json::List{"hello", "well", "bye"}}}}};
    devserver::Context context{call, world, content, texts, "", 1'000'000, false};
};

TEST_F(ClanLife, HasNoHelpThatTheTablesLack) {
    devserver::clans::LetOthersAct(context, clan);
    EXPECT_THAT(clan.helpRequests, IsEmpty());
}

TEST_F(ClanLife, HasAlwaysAnotherWordFromSomebodyElseAndKeepsWishesToJoin) {
    // The wish of player 4, who is no member, is the oldest message and so the first that a plain
    // cut of the list would lose.
    devserver::clans::Say(context, clan, {.uid = 4}, "join", "");
    for (int day = 0; day < 150; ++day) {
        // The time is in milliseconds, and 24 * 60 * 60 * 1000 of them make a day.
        context.now += 86'400'000;
        // A newcomer has to be in both lists, as a player of the world and as a member of the
        // clan. Until then only two bots can take turns.
        if (day == 3) world.players.push_back({.uid = 5, .isBot = true}), clan.members.push_back({5});
        devserver::clans::LetOthersAct(context, clan);
        // After the first day there are not yet two words from the others to compare.
        if (day == 0) continue;
        const auto last = clan.messages.end() - 1, before = last - 1;
        ASSERT_NE(last->text, before->text) << day;
        ASSERT_NE(last->uid, before->uid) << day;
    }
    // A word a day and the wish would make 151 messages. Fewer than 150 mean that old ones are
    // dropped, while the wish has to stay.
    EXPECT_LT(clan.messages.size(), 150);
    EXPECT_TRUE(clan.HasAsked(4));
}

TEST_F(Neighbours, BefriendEachOtherAndSendGifts) {
    As("anna");
    // A uid that nobody has gives an error, whereas a mail to an unknown address below gives only
    // a false result.
    EXPECT_EQ(ErrorOf(FriendGetRequest::Send(1234567)), "1");
    EXPECT_EQ(Ask(FriendGetRequest::Send(Uid("ben"))).data.user.FriendNickName(), "ben");
    EXPECT_EQ(Ask(FriendInviteRequest::Send(Uid("ben"))).data.user.level, 30);
    const auto friends = Ask(GetFriendsTopRequest::Send()).data.result;
    ASSERT_EQ(friends.size(), 1);
    // Friends see ben under another id than his login. Otherwise each friend could log in as him;
    // mail still reaches him by this id.
    EXPECT_NE(friends[0].platformId, players["ben"].platformId) << "by which ben logs in";
    EXPECT_TRUE(Ask(MailSendRequest::Send(2, friends[0].platformId)).data.result);
    EXPECT_FALSE(Ask(MailSendRequest::Send(2, "nobody")).data.result);
    EXPECT_EQ(ErrorOf(FriendRemoveRequest::Send(Uid("ben"))), "");
    EXPECT_THAT(Ask(GetFriendsTopRequest::Send()).data.result, IsEmpty());
    As("ben");
    const auto mail = Ask(MailGetRequest::Send()).data.userMail.at(0);
    EXPECT_EQ(mail.id, 2);
    // The sender's address in a mail is itself one that mail can be sent to.
    EXPECT_TRUE(Ask(MailSendRequest::Send(1, mail.from)).data.result) << "that can be answered";
    const auto profile = Ask(UserGetProfileRequest::Send(1)).data;  // of one who was there before
    const auto top = Ask(GetUserTopRequest::Send(true, 200)).data.result;
    const auto first = std::ranges::find(top, 1, &GetUserTopResponse::FriendData::id);
    // Has to stop the test here, since first is dereferenced below.
    ASSERT_NE(first, top.end());
    // The profile carries the rating as text and the list as a number, so the number is converted
    // before they are compared.
    EXPECT_EQ(std::to_string(first->rating), profile.rating);
    EXPECT_EQ(first->clan.title, profile.clan.title);
    EXPECT_TRUE(std::ranges::is_sorted(top, std::greater(), &GetUserTopResponse::FriendData::rating));
}

// The same id is one player of the server, and another one of the social network.
TEST_F(Neighbours, AreKnownByTwoKindsOfIds) {
    As("anna");
    // Only the name of the platform changes and the login stays anna's, so the server has to tell
    // players apart by both.
    controller.GetAuthData().platformName = "fb";
    const auto greet = [] { return InitConnectionRequest::Send("", {"", "", ""}, 1); };
    const auto social = Ask(greet()).data.game;
    EXPECT_NE(static_cast<int>(social.userId), Uid("anna"));
    EXPECT_EQ(social.authvars.platformId, players["anna"].platformId);
    // Greeting a second time finds the player made by the first greeting instead of creating
    // another.
    EXPECT_EQ(Ask(greet()).data.game.userId, social.userId);
    EXPECT_EQ(ErrorOf(FriendInviteRequest::Send(Uid("anna"))), "");
    // Without a platform name the same login leads back to the first anna, who now has the other
    // one as a friend although she asked for nothing.
    controller.GetAuthData().platformName.clear();
    EXPECT_EQ(static_cast<int>(Ask(greet()).data.game.userId), Uid("anna"));
    const auto friends = Ask(GetFriendsTopRequest::Send()).data.result;
    ASSERT_EQ(friends.size(), 1) << "both see it";
    EXPECT_EQ(friends[0].id, static_cast<int>(social.userId));
}

TEST_F(Neighbours, AreFoundInNoSocialNetwork) {
    As("anna");
    EXPECT_THAT(Ask(FriendsGetRequest::Send(0)).data.contacts, IsEmpty());
    EXPECT_EQ(ErrorOf(GetPlatformFriendsTopRequest::Send(10)), "");
    // The quotes belong to the expected value: it is the text of the JSON as it came, not the
    // string inside it.
    EXPECT_EQ(Ask(TestSigRequest::Send()).data.value, R"("Hello!")");
}

TEST_F(Neighbours, SendFilesInAForm) {
    As("anna");
    // The length is given because the text contains a zero byte, at which a plain C string would
    // end. The other bytes are those that separate arguments, lines and parts of a form.
    const std::string bytes("a&b=\r\n--\0c", 10);
    Request<TestSigResponse> request("testSig");
    request.AddWWWArgument("id", "1+1=2 & more");
    request.AddBinaryData("value", bytes, "face.png", "image/png");
    const auto echo = Ask(controller.Send(std::move(request))).data;
    // The server echoes the file as value and the plain argument as digitSig, so both ways of
    // packing are checked in one request.
    EXPECT_EQ(echo.value, bytes);
    EXPECT_EQ(echo.digitSig, "1+1=2 & more");
}

TEST_F(Neighbours, BuyEachThingOnce) {
    As("anna");
    EXPECT_EQ(ErrorOf(BillingCallbackRequest::Send("token & more", "app", "keys.small", false)), "");
    // The token tells purchases apart, so the same one is refused the second time.
    EXPECT_EQ(ErrorOf(BillingCallbackRequest::Send("token & more", "app", "keys.small", false)), "104");
    EXPECT_EQ(ErrorOf(BillingCallbackRequest::Send("other", "app", "unknown", false)), "100");
    const auto bought = Ask(BillingGetRequest::Send(0)).data.transactions;
    // Neither of the two refused purchases has left a transaction.
    ASSERT_EQ(bought.size(), 1);
    EXPECT_EQ(bought[0].transaction_id + " " + std::to_string(bought[0].bank_id), "token & more 7");
    EXPECT_EQ(Ask(AbStartRequest::Send({4, 9}, "", 1)).data.abId, 0);
}

}  // namespace

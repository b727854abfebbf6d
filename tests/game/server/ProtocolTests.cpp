/*
 * Follows a request from its signed address to its result, error or event, with a real controller
 * against a scripted server. In Exchanges handlers and events add to one string, told, so the
 * tests compare what happened and in which order. Says has to come before Run, because Run sends a
 * closing request and polls until that is done. As requests go one by one, those sent earlier have
 * then ended as well.
 */
#include <gmock/gmock.h>

#include "LogLines.h"
#include "game/server/RequestController.h"
#include "game/server/RequestLogger.h"
#include "game/server/RequestUrlBuilder.h"
#include "game/server/ScriptedServer.h"

namespace {

using namespace game::server;

AuthData Player(const std::string& host = "api.test") {
    return {"game", "0123456789abcdef01234567", "77", "android", host, "", "", "", "ru"};
}

// The digests were made by another program.
TEST(Address, IsSignedOverItsArgumentsAsTheyWereGiven) {
    AuthData auth = Player();
    BaseRequest request("mail.send");
    // The format comes first and the login and signature last; a request's own arguments stand
    // between these two pieces.
    const std::string asked = R"(?format={"serialize":"json"})",
                      who = R"(&authvars={"platformId":"77","locale":"ru"}&sig=)";
    EXPECT_EQ(RequestUrlBuilder::BuildURL(auth, request),
              "https://api.test/game-android/mail.send" + asked + who + "4c12fdb56ca028db581a81a9f9f719b8");
    request.AddArgument("mailId", "7");
    // The address carries this text encoded, with each byte of a Cyrillic letter escaped by
    // itself, while the signature is made over the plain text. Signing the encoded form would give
    // another digest.
    request.AddArgument("text", "a b&c=имя");
    auth.pid = "p1";
    EXPECT_EQ(RequestUrlBuilder::BuildURL(auth, request), "https://api.test/game-android/p1/mail.send" + asked +
                                                              "&mailId=7&text=a+b%26c%3D%D0%B8%D0%BC%D1%8F" + who +
                                                              "b38c1fef0cfb8e148089b636119967e5");
}

struct Number {
    // Stays 0 when the answer has no value, which is why "{}" counts as a success with "0".
    int value = 0;
    FIELDS(value)
};

struct Exchanges : testing::Test {
    // The flag is static, so without this a fatal error in one test would stop the requests of the
    // next.
    ~Exchanges() override { RequestController::IsExistsFatalError = false; }

    // What came out of a call of a method.
    auto Ask(const std::string& method, bool evenAfterFatalError = false) {
        Request<Number> request(method);
        // The closing request needs this, or Run would wait in vain after a fatal error.
        request.CanSendOnFatalError = evenAfterFatalError;
        auto sent = controller.Send(std::move(request));
        // The name is captured by value because the handler runs after Ask has returned.
        sent->Handle([this, method](const RequestResult<Number>& result) {
            told += method + ":" + (result.error ? result.error->Code : std::to_string(result.data.value)) + " ";
        });
        return sent;
    }
    std::string Run() {
        const auto last = Ask("last", true);
        server.RunUntil([&] { return last->IsDone(); });
        // Hands over what was told and empties it, so the next Run starts afresh.
        return std::exchange(told, {});
    }

    ScriptedServer server;
    RequestController controller{Player(server.host)};
    std::string told;
    // The subscriptions are declared after told and the controller, so they end before what they
    // use.
    Subscription session = controller.OnSessionError.Add([this] { told += "session "; });
    Subscription fatal = controller.OnRequiredParamError.Add([this] { told += "fatal "; });
    int hosts = 0;
    Subscription moves = controller.OnHostChanged.Add([this] { ++hosts; });
};

TEST_F(Exchanges, EndInAnAnswerOrAnErrorWhateverTheServerSays) {
    const std::string good = R"({"response":{"value":1}})";
    for (auto [answer, outcome] : {std::pair{R"({"response":{"value":7}})", "7"},
                                   {"{}", "0"},
                                   {"500", "HttpError"},
                                   {"307", "ParseError"},
                                   {"<html>", "ParseError"},
                                   {R"({"response":{"value":"many"}})", "ParseError"},
                                   {R"({"error":{"code":0,"message":"no"}})", "0"},
                                   {R"({"error":{"code":604}})", "604"},
                                   {R"({"error":{"code":6}})", "6"}}) {
        SCOPED_TRACE(answer);
        // The first answer is for m and the second stays for the closing request. This also shows
        // that neither 500 nor 307 is tried again: m would then get the good answer and tell 1.
        server.Says("", {answer, good});
        Ask("m");
        // Outcomes are plain C strings, so one side has to be a std::string for their text to be
        // compared and not their addresses. Error 6 raises the session event before the handler
        // hears of it.
        EXPECT_EQ(Run(), (outcome == std::string("6") ? "session m:" : "m:") + std::string(outcome) + " last:1 ");
    }
}

TEST_F(Exchanges, GoOneByOneAndOnAfterAHandlerThatThrows) {
    server.Says("", {R"({"response":{"value":1},"system":{"time":5}})"});
    std::string times;
    auto clock = controller.OnSystemGet.Add([&](const SystemData& system) { times += std::to_string(system.time); });
    // This handler comes after the one from Ask, so "a:1" is told before it throws.
    Ask("a")->Handle([](const RequestResult<Number>&) { throw std::runtime_error("oops"); });
    // c is sent while "last" is already waiting, so it goes behind it and shows up only in the
    // second Run.
    Ask("b")->Handle([this](const RequestResult<Number>&) { Ask("c"); });
    EXPECT_EQ(Run(), "a:1 b:1 last:1 ");
    EXPECT_EQ(Run(), "c:1 last:1 ");
    // One 5 for each of the five exchanges: a, b, last, c and last again.
    EXPECT_EQ(times, "55555");
}

// Between 1970 and today there would be a new daily gift each time.
TEST_F(Exchanges, TakeNoTimeInSeconds) {
    LogLines log;
    server.Says("", {R"({"system":{"time":1798753491000}})", R"({"system":{"time":1798753491}})"});
    std::vector<uint64_t> times;
    auto clock = controller.OnSystemGet.Add([&](const SystemData& system) { times.push_back(system.time); });
    Ask("a");
    Run();
    // The first time is in milliseconds and passes unchanged. The second, read as milliseconds,
    // would lie some twenty days after the start of 1970, so listeners get 0 instead.
    EXPECT_THAT(times, testing::ElementsAre(1798753491000, 0));
    EXPECT_THAT(log, testing::Contains(testing::HasSubstr("E: The server's time is in seconds")).Times(1));
}

// Where a network swallows all, each would have ten seconds of its own.
TEST_F(Exchanges, FailAtOnceIfTheyHaveWaitedBehindTwoWithoutAnAnswer) {
    auto& clock = engine::Clock::Instance();
    // The clock is one for the whole program. It has to follow real time again at the end, or
    // later tests would run with a clock that stands still.
    clock.TakeInHand();
    server.Says("", {R"({"response":{"value":1}})"});
    controller.GetAuthData().apiUrl = "127.0.0.1:1";
    Ask("a");
    // The address is right again before c has its turn, so only its long wait can make c fail. The
    // server's list below confirms that c was never sent.
    Ask("b")->Handle([this](const RequestResult<Number>&) { controller.GetAuthData().apiUrl = server.host; });
    Ask("c");
    clock.Pass(8);
    EXPECT_EQ(Run(), "a:NetworkError b:NetworkError c:NetworkError last:1 ");
    EXPECT_THAT(server.Asked(), testing::ElementsAre("/game-android/last"));
    clock.FollowReal();
}

TEST_F(Exchanges, FollowRedirectsButNotForEver) {
    server.Says("", {R"({"redirect":{"host":"HOST","pid":"p2"}})", R"({"response":{"value":3}})"});
    Ask("a");
    EXPECT_EQ(Run(), "a:3 last:3 ");
    // The redirected method is asked again under the new pid, and later requests keep that pid.
    EXPECT_THAT(server.Asked(), testing::ElementsAre("/game-android/a", "/game-android/p2/a", "/game-android/p2/last"));
    EXPECT_EQ(hosts, 1);
    // Two redirects that lead nowhere: one to a server that redirects again each time, since its
    // last answer stays, and one to a port where nothing answers.
    for (const char* nowhere :
         {R"({"redirect":{"host":"HOST","pid":"p3"}})", R"({"redirect":{"host":"127.0.0.1:1"}})"}) {
        server.Says("", {nowhere});
        EXPECT_EQ(Run(), "last:NetworkError ");
        server.Says("", {R"({"redirect":{"pid":"p4"}})", R"({"response":{"value":4}})"});
        // Empties the list of paths, so that the failed attempts don't count below.
        server.Asked();
        EXPECT_EQ(Run(), "last:4 ");
        // The first path still has p2, so a failed redirect has left the old pid in force.
        EXPECT_THAT(server.Asked(), testing::ElementsAre("/game-android/p2/last", "/game-android/p4/last"));
        // The redirect to p4 has worked and would stay, so p2 is restored for the next round.
        controller.GetAuthData().pid = "p2";
    }
}

TEST_F(Exchanges, AreNumberedWhereTheirFailuresAreLogged) {
    const auto failures = testing::HasSubstr("received error");
    const auto fail = [this] {
        server.Says("", {R"({"redirect":{"host":"HOST","pid":"p2"}})", R"({"error":{"code":604}})", "{}"});
        Ask("a");
        EXPECT_EQ(Run(), "a:604 last:0 ");
    };
    LogLines log;
    // The logger is shared by the whole program and goes on counting, so the test measures from
    // where the number stands now.
    const int before = RequestLogger::Instance().GetRequestNumber();
    fail();  // two addresses and a redirect come first
    EXPECT_THAT(log, testing::Contains(testing::HasSubstr(" Request (" + std::to_string(before + 4) + ") id: ")));
    log.clear();
    // Failures stay out of the log while this object lives; the exchanges themselves end as
    // before.
    const SilentRequestLogger silent;
    fail();
    EXPECT_THAT(log, testing::Not(testing::Contains(failures)));
}

TEST_F(Exchanges, QuoteNoLoginOfAnAnswerThatCantBeRead) {
    LogLines log;
    // The text breaks off and can't be parsed, so it is quoted in the log. The login has to be
    // masked even with a space before the colon, while the locale stays readable.
    server.Says("", {R"({"response":{"authvars":{"platformId" : "s3cret","locale":"en"}}, <cut)"});
    Ask("a");
    Run();
    EXPECT_THAT(log, testing::Contains(testing::HasSubstr(R"({"platformId" : "***","locale":"en"})")));
    EXPECT_THAT(log, testing::Not(testing::Contains(testing::HasSubstr("s3cret"))));
}

TEST_F(Exchanges, StopAfterAFatalErrorButForReports) {
    server.Says("", {R"({"error":{"code":4}})", R"({"response":{"value":1}})"});
    Ask("a");
    // The event comes before the handler of the request that failed.
    EXPECT_EQ(Run(), "fatal a:4 last:1 ");
    Ask("b");
    // b is not even told an error: its handler isn't called, while the closing request is let
    // through.
    EXPECT_EQ(Run(), "last:1 ");
}

}  // namespace

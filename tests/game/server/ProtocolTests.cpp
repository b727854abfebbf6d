#include <gmock/gmock.h>
#include <httplib.h>

#include <thread>

#include "LogLines.h"
#include "OwnCertificate.h"
#include "TempFolder.h"
#include "base/Text.h"
#include "game/server/RequestController.h"
#include "game/server/RequestUrlBuilder.h"

namespace {

using namespace game::server;

AuthData Player(const std::string& host = "api.test") {
    return {"game", "0123456789abcdef01234567", "77", "android", host, "", "", "", "ru"};
}

// The digests were made by another program.
TEST(Address, IsSignedOverItsArgumentsAsTheyWereGiven) {
    AuthData auth = Player();
    BaseRequest request("mail.send");
    const std::string asked = R"(?format={"serialize":"json"})",
                      who = R"(&authvars={"platformId":"77","locale":"ru"}&sig=)";
    EXPECT_EQ(RequestUrlBuilder::BuildURL(auth, request),
              "https://api.test/game-android/mail.send" + asked + who + "4c12fdb56ca028db581a81a9f9f719b8");
    request.AddArgument("mailId", "7");
    request.AddArgument("text", "a b&c=имя");
    auth.pid = "p1";
    EXPECT_EQ(RequestUrlBuilder::BuildURL(auth, request), "https://api.test/game-android/p1/mail.send" + asked +
                                                              "&mailId=7&text=a+b%26c%3D%D0%B8%D0%BC%D1%8F" + who +
                                                              "b38c1fef0cfb8e148089b636119967e5");
}

struct Number {
    int value = 0;
    FIELDS(value)
};

// Answers the questions of a test one by one with what it was given for them.
struct Exchanges : testing::Test {
    Exchanges() {
        own.Write(temp.path / "own.pem");
        http.emplace(temp.path / "own.pem");
        server.set_tcp_nodelay(true);
        server.Post(".*", [this](const httplib::Request& request, httplib::Response& answer) {
            asked.push_back(request.path);
            std::string body = answers.empty() ? R"({"response":{"value":1},"system":{"time":5}})" : answers.front();
            if (!answers.empty() && answers.size() > 1) answers.pop_front();
            answer.status = body == "500" ? 500 : 200;
            answer.set_content(text::Replace(body, "HOST", host), "text/plain");
        });
        host = "127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();
        controller.emplace(Player(host));
        session = controller->OnSessionError.Add([this] { told += "session "; });
    }
    ~Exchanges() override {
        RequestController::IsExistsFatalError = false;
        controller.reset();
        http.reset();  // or the server waits for more
        server.stop();
        thread.join();
    }
    // What came out of a call of a method.
    auto Ask(const std::string& method, bool evenAfterFatalError = false) {
        Request<Number> request(method);
        request.CanSendOnFatalError = evenAfterFatalError;
        auto sent = controller->Send(std::move(request));
        sent->Handle([this, method](const RequestResult<Number>& result) {
            told += method + ":" + (result.error ? result.error->Code : std::to_string(result.data.value)) + " ";
        });
        return sent;
    }
    std::string Run() {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(5);
        for (auto last = Ask("last", true); !last->IsDone() && std::chrono::steady_clock::now() < end;) {
            engine::OnPollDevices()();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return std::exchange(told, {});
    }

    TempFolder temp;
    OwnCertificate own;
    httplib::SSLServer server{own.certificate, own.key};
    std::string host;
    std::deque<std::string> answers;  // the last one stays
    std::vector<std::string> asked;
    std::thread thread;
    std::optional<engine::Http> http;
    std::optional<RequestController> controller;
    std::string told;
    Subscription session;
};

TEST_F(Exchanges, EndInAnAnswerOrAnErrorWhateverTheServerSays) {
    const std::string good = R"({"response":{"value":1}})";
    for (auto [answer, outcome] : {std::pair{R"({"response":{"value":7}})", "7"},
                                   {"{}", "0"},
                                   {"500", "HttpError"},
                                   {"<html>", "ParseError"},
                                   {R"({"response":{"value":"many"}})", "ParseError"},
                                   {R"({"error":{"code":0,"message":"no"}})", "0"},
                                   {R"({"error":{"code":604}})", "604"},
                                   {R"({"error":{"code":6}})", "6"}}) {
        SCOPED_TRACE(answer);
        answers = {answer, good};
        Ask("m");
        EXPECT_EQ(Run(), (outcome == std::string("6") ? "session m:" : "m:") + std::string(outcome) + " last:1 ");
    }
}

TEST_F(Exchanges, GoOneByOneAndOnAfterAHandlerThatThrows) {
    std::string times;
    auto clock = controller->OnSystemGet.Add([&](const SystemData& system) { times += std::to_string(system.time); });
    Ask("a")->Handle([](const RequestResult<Number>&) { throw std::runtime_error("oops"); });
    Ask("b")->Handle([this](const RequestResult<Number>&) { Ask("c"); });
    EXPECT_EQ(Run(), "a:1 b:1 last:1 ");
    EXPECT_EQ(Run(), "c:1 last:1 ");
    EXPECT_EQ(times, "55555");
}

TEST_F(Exchanges, FollowRedirectsButNotForEver) {
    answers = {R"({"redirect":{"host":"HOST","pid":"p2"}})", R"({"response":{"value":3}})"};
    Ask("a");
    EXPECT_EQ(Run(), "a:3 last:3 ");
    EXPECT_THAT(asked, testing::ElementsAre("/game-android/a", "/game-android/p2/a", "/game-android/p2/last"));
    answers = {R"({"redirect":{"host":"HOST","pid":"p3"}})"};
    EXPECT_EQ(Run(), "last:NetworkError ");
}

TEST_F(Exchanges, StopAfterAFatalErrorButForReports) {
    answers = {R"({"error":{"code":4}})", R"({"response":{"value":1}})"};
    Ask("a");
    EXPECT_EQ(Run(), "a:4 last:1 ");
    Ask("b");
    EXPECT_EQ(Run(), "last:1 ");
}

}  // namespace

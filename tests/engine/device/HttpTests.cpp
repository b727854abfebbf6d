#include <dlfcn.h>
#include <fmt/core.h>
#include <gtest/gtest.h>
#include <httplib.h>
#include <linux/filter.h>
#include <netdb.h>

#include <atomic>
#include <thread>

#include "TempFolder.h"
#include "base/File.h"
#include "base/Text.h"
#include "engine/device/Gzip.h"
#include "engine/device/Http.h"
#include "server/OwnCertificate.h"

// Atomic, as a look-up may happen on another thread than the one that resets and reads the count.
static std::atomic<int> lookUps = 0;

// Stands before the system's: "game.test" is this machine.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** result) {
    // RTLD_NEXT finds the definition that comes after this one in the search order; a plain call
    // by name would end up here again, without end.
    static const auto real = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    // The name may be null, which getaddrinfo allows when a service is given, and a string_view
    // must not be built from null.
    const bool isGame = name && std::string_view(name) == "game.test";
    lookUps += isGame;
    return real(isGame ? "127.0.0.1" : name, service, hints, result);
}

namespace {

using namespace engine;
using Outcome = HttpAnswer::Outcome;

// 1,048,576 bytes: the size of the /packed body once unpacked, and so the exact edge for the
// limits tried on it.
constexpr size_t Unpacked = 1u << 20;

// A server on this machine while the test runs.
template <class Server>
struct Serving {
    // The arguments go to the server's constructor: none for a plain server, a setup for one with
    // a certificate. Paths are set before the thread starts, so no request can meet a half-filled
    // table.
    template <class... Args>
    explicit Serving(Args&&... args) : server(std::forward<Args>(args)...) {
        server.Get("/text", [](auto&, auto& answer) { answer.set_content("hello", "text/plain"); });
        // The target comes from the query, so a test can send the client from one server to
        // another.
        server.Get("/away", [](auto& request, auto& answer) { answer.set_redirect(request.get_param_value("to")); });
        server.Get("/missing", [](auto&, auto& answer) { answer.status = 404; });
        server.Get("/slow", [](auto&, auto& answer) {
            // Longer than the timeouts of 0.1 seconds in the tests, so those run out first.
            std::this_thread::sleep_for(std::chrono::milliseconds(500));
            answer.set_content("late", "text/plain");
        });
        server.Get("/packed", [](auto& request, auto& answer) {
            // Tells the test through the status whether gzip was asked for; the packed body is
            // sent either way.
            if (request.get_header_value("Accept-Encoding") != "gzip") answer.status = 406;
            answer.set_header("Content-Encoding", "gzip");
            answer.set_content(Gzip(std::string(Unpacked, 'a')), "application/octet-stream");
        });
        server.Get("/named", [](auto& request, auto& answer) {
            // Puts a name of the test's choice on a body that is in truth plain text.
            answer.set_header("Content-Encoding", request.get_param_value("coding"));
            answer.set_content("plain", "text/plain");
        });
        server.Get("/last", [](auto& request, auto& answer) {
            answer.status = std::stoi(request.get_param_value("status"));
            // The connection ends with this answer, so the next request has to open another and
            // needs the server's address for it.
            answer.set_header("Connection", "close");
        });
        server.Get("/whence", [](auto& request, auto& answer) {
            answer.status = std::stoi(request.get_param_value("status"));
            // The port of the client's end: two answers with the same number came over the same
            // connection.
            answer.set_content(std::to_string(request.remote_port), "text/plain");
        });
        server.Post("/form", [](auto& request, auto& answer) {
            // Some web servers refuse a form that comes in pieces.
            if (!request.has_header("Content-Length")) answer.status = 411;
            answer.set_content(request.get_param_value("a&b") + "|" + request.get_param_value("second"), "text/plain");
        });
        server.Post("/files", [](auto&, auto& answer, auto& read) {
            std::string seen;
            read(
                [&](const auto& part) {
                    // A part without file name and type still gets its three spaces, so field "a"
                    // begins as "|a   ".
                    seen += fmt::format("|{} {} {} ", part.name, part.filename, part.content_type);
                    return true;
                },
                [&](const char* data, size_t size) {
                    // The content of a part may come in several pieces, so it is appended, by size
                    // and not up to a zero byte.
                    seen.append(data, size);
                    return true;
                });
            answer.set_content(seen, "text/plain");
        });
        port = server.bind_to_any_port("127.0.0.1");
        // The port is known before the thread starts. The thread keeps this object's address, so a
        // Serving has to stay where it was made. The wait below makes sure that the listening has
        // begun before a test can connect, or reach the destructor and its stop().
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();
    }
    ~Serving() {
        // Stopping comes first: it makes listen_after_bind() return, without which join() would
        // wait forever.
        server.stop();
        thread.join();
    }
    std::string Url(const char* path, const char* scheme = "http") const {
        return fmt::format("{}://127.0.0.1:{}{}", scheme, port, path);
    }
    Server server;
    int port = 0;
    std::thread thread;
};

// Waits without a time limit of its own: a request that is never answered hangs the test. The
// callback writes to a local variable, which holds because the function returns only once the
// answer is there.
HttpAnswer Await(Http& http, const HttpRequest& request) {
    std::optional<HttpAnswer> answer;
    auto call = http.Send(request, [&](HttpAnswer got) { answer = std::move(got); });
    while (!answer) {
        OnPollDevices()();
        // Checked in the turn that brings the answer too, so progress may not pass 1 even at the
        // end.
        EXPECT_LE(call->Progress(), 1);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return *answer;
}

// As a router does: from now on all that is sent on this process's connections vanishes. False where that can't be had.
bool ForgetConnections() {
    // A program of one instruction: keep 0 bytes of an arriving packet, which drops it. The sender
    // gets no refusal, only silence.
    sock_filter nothing{BPF_RET | BPF_K, 0, 0, 0};
    const sock_fprog filter{1, &nothing};
    bool isDone = false;
    // Tries the numbers after the three standard streams. Files, closed numbers and the listening
    // socket have no peer, so getpeername fails and they are passed over; that is why new
    // connections still work afterwards.
    for (int file = 3; file < 1024; ++file) {
        sockaddr_in other{};
        socklen_t size = sizeof other;
        if (getpeername(file, reinterpret_cast<sockaddr*>(&other), &size) == 0 && other.sin_family == AF_INET)
            isDone |= setsockopt(file, SOL_SOCKET, SO_ATTACH_FILTER, &filter, sizeof filter) == 0;
    }
    return isDone;
}

TEST(Http, TellsThreeOutcomesApart) {
    Serving<httplib::Server> serving;
    Http http;
    HttpAnswer good = Await(http, {.url = serving.Url("/text")});
    EXPECT_EQ(good.outcome, Outcome::Success);
    EXPECT_EQ(good.body, "hello");
    HttpAnswer missing = Await(http, {.url = serving.Url("/missing")});
    EXPECT_EQ(missing.outcome, Outcome::ErrorStatus);
    EXPECT_EQ(missing.status, 404);
    // 0.1 seconds against an answer that takes 0.5.
    HttpAnswer late = Await(http, {.url = serving.Url("/slow"), .timeout = 0.1f});
    EXPECT_EQ(late.outcome, Outcome::NetworkFailure);
    EXPECT_FALSE(late.error.empty());
    // The limit is inclusive: "hello" has 5 bytes, so 5 lets it through and 4 does not.
    EXPECT_EQ(Await(http, {.url = serving.Url("/text"), .limit = 5}).body, "hello");
    EXPECT_EQ(Await(http, {.url = serving.Url("/text"), .limit = 4}).outcome, Outcome::NetworkFailure);
    EXPECT_EQ(Await(http, {.url = "http://127.0.0.1:1/"}).outcome, Outcome::NetworkFailure);
    // A scheme that would read this machine's own disk has to fail like an unreachable server.
    EXPECT_EQ(Await(http, {.url = "file:///etc/passwd"}).outcome, Outcome::NetworkFailure);
}

TEST(Http, NoProxyStandsBeforeServersOnThisMachine) {
    Serving<httplib::Server> serving;
    Http http;
    // Nothing is expected to listen on port 1, so a request that went through this proxy would
    // fail. The variable belongs to the whole process and is removed again for the tests that
    // follow.
    setenv("all_proxy", "http://127.0.0.1:1", true);
    EXPECT_EQ(Await(http, {.url = serving.Url("/text")}).body, "hello");
    unsetenv("all_proxy");
}

TEST(Http, PostsFormsWithAnyText) {
    Serving<httplib::Server> serving;
    Http http;
    // The name holds a separator and the values hold "+", "=", "%" and a space, which come back
    // unchanged only if they were escaped; a bare "+" would be read as a space.
    const HttpAnswer answer =
        Await(http, {.url = serving.Url("/form"), .form = {{"a&b", "1+1=2 %"}, {"second", "имя"}}});
    EXPECT_EQ(answer.body, "1+1=2 %|имя");
    EXPECT_EQ(answer.status, 200);
}

TEST(Http, UnpacksWhatComesCompressed) {
    Serving<httplib::Server> serving;
    TempFolder temp;
    Http http;
    // The limit counts unpacked bytes: exactly 1 MiB passes here, and one byte less fails below,
    // though far fewer bytes travel.
    const HttpRequest request{.url = serving.Url("/packed"), .limit = Unpacked};
    EXPECT_EQ(Await(http, request).body, std::string(Unpacked, 'a'));
    EXPECT_EQ(Await(http, {.url = request.url, .file = temp.path / "file"}).status, 200);
    EXPECT_EQ(std::filesystem::file_size(temp.path / "file"), Unpacked);
    EXPECT_EQ(Await(http, {.url = request.url, .limit = Unpacked - 1}).outcome, Outcome::NetworkFailure)
        << "a small answer may become a large one";
    // With .silence set the request must not ask for gzip, which the handler reports as 406.
    EXPECT_EQ(Await(http, {.url = request.url, .silence = 30}).status, 406) << "how much is left has to be known";
}

TEST(Http, ReadsWhatIsWronglyNamedCompressed) {
    Serving<httplib::Server> serving;
    TempFolder temp;
    Http http;
    // Three names that mean no gzip, and then gzip itself over bytes that are not packed: the body
    // has to arrive as it was sent, in memory and in a file.
    for (const char* coding : {"utf-8", "aws-chunked", "identity", "gzip"}) {
        const HttpRequest request{.url = serving.Url("/named?coding=") + coding};
        EXPECT_EQ(Await(http, request).body, "plain") << coding;
        EXPECT_EQ(Await(http, {.url = request.url, .file = temp.path / "file"}).status, 200);
        EXPECT_EQ(ReadFile(temp.path / "file"), "plain") << coding;
    }
}

TEST(Http, NewConnectionAnswersWhereKeptOnesAreForgotten) {
    Serving<httplib::Server> serving;
    Http http;
    constexpr size_t Most = 4;  // of one host
    size_t answers = 0;
    std::vector<std::unique_ptr<HttpCall>> calls(Most);
    // Slow answers keep the four requests open side by side, so that they need a connection each,
    // which can then be kept.
    for (auto& call : calls) call = http.Send({.url = serving.Url("/slow")}, [&](const auto&) { ++answers; });
    while (answers < Most) OnPollDevices()();
    if (!ForgetConnections()) GTEST_SKIP() << "this system's connections take no filter";
    const auto begin = std::chrono::steady_clock::now();
    // The field "second" is missing, so nothing follows the bar in the answer.
    EXPECT_EQ(Await(http, {.url = serving.Url("/form"), .form = {{"a&b", "text"}}}).body, "text|");
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(7));
}

TEST(Http, AsksForTheServersAddressAnewAfterAnErrorOnly) {
    Serving<httplib::Server> serving;
    // A proxy would look the name up itself, and the count would stay at 0.
    setenv("no_proxy", "game.test", true);
    for (const int status : {200, 503}) {
        // A new client for each status, so that no address remembered from the round before plays
        // a part.
        Http http;
        const std::string url = text::Replace(serving.Url("/last?status="), "127.0.0.1", "game.test");
        const auto ask = [&] {
            lookUps = 0;
            EXPECT_EQ(Await(http, {.url = url + std::to_string(status)}).status, status);
            return lookUps > 0;
        };
        EXPECT_TRUE(ask());
        // After 200 the known address is used again without a look-up; after 503 the name is
        // looked up once more.
        EXPECT_EQ(ask(), status == 503) << status;
    }
}

// The old machine of a server that has moved keeps its connections.
TEST(Http, ConnectsAnewAfterAnErrorOnly) {
    Serving<httplib::Server> serving;
    Http http;
    const auto whence = [&](const char* status) {
        return Await(http, {.url = serving.Url("/whence?status=") + status}).body;
    };
    const std::string first = whence("200");
    // The error itself still comes over the kept connection, so the port is the same; only the
    // request after it gets a new one.
    EXPECT_EQ(whence("502"), first);
    EXPECT_NE(whence("200"), first);
}

TEST(Http, FormsMayHaveFiles) {
    Serving<httplib::Server> serving;
    Http http;
    // The length is given because the bytes hold a zero, at which the string would otherwise end.
    const std::string bytes("a\0b\xff", 4);
    EXPECT_EQ(Await(http, {.url = serving.Url("/files"),
                           .form = {{"a", "text"}},
                           .files = {{"b", bytes, "face.png", "image/png"}},
                           .post = true})
                  .body,
              "|a   text|b face.png image/png " + bytes);
}

TEST(Http, FileAppearsOnlyWhenItIsWhole) {
    Serving<httplib::Server> serving;
    TempFolder temp;
    Http http;
    EXPECT_EQ(Await(http, {.url = serving.Url("/text"), .file = temp.path / "file"}).outcome, Outcome::Success);
    EXPECT_EQ(ReadFile(temp.path / "file"), "hello");
    // Neither an error status nor a timeout may touch the file that an earlier download left.
    Await(http, {.url = serving.Url("/missing"), .file = temp.path / "file"});
    Await(http, {.url = serving.Url("/slow"), .file = temp.path / "file", .timeout = 0.1f});
    EXPECT_EQ(ReadFile(temp.path / "file"), "hello");
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(temp.path), {}), 1) << "nothing is left behind";
    auto outcome = Await(http, {.url = serving.Url("/text"), .file = temp.path / "no folder" / "file"}).outcome;
    EXPECT_EQ(outcome, Outcome::NetworkFailure);
    // Rests on the body being written first under the name with ".part" added: the link leads
    // those writes to a device that refuses them for lack of space.
    std::filesystem::create_symlink("/dev/full", temp.path / "full.part");  // as a disk without room
    outcome = Await(http, {.url = serving.Url("/text"), .file = temp.path / "full"}).outcome;
    EXPECT_EQ(outcome, Outcome::NetworkFailure);
    EXPECT_FALSE(std::filesystem::exists(temp.path / "full"));
}

TEST(Http, CallsMayBeDroppedAtAnyMoment) {
    Serving<httplib::Server> serving;
    auto http = std::make_unique<Http>();
    std::unique_ptr<HttpCall> first, second, third;
    int answers = 0;
    // Destroys the three calls and the client from inside the callback of one of them, so the
    // client may not touch itself or the call after the callback returns.
    auto dropAll = [&](HttpAnswer) {
        ++answers;
        first.reset();
        second.reset();
        third.reset();
        http.reset();
    };
    first = http->Send({.url = serving.Url("/text")}, dropAll);
    second = http->Send({.url = serving.Url("/text")}, dropAll);
    third = http->Send({.url = serving.Url("/slow")}, dropAll);
    while (http) OnPollDevices()();
    // The two other calls were dropped before their answers were handed over, even if those had
    // arrived in the same poll.
    EXPECT_EQ(answers, 1);
}

TEST(Http, TrustsAnUnknownServerOnlyWhenTold) {
    OwnCertificate own;
    TempFolder temp;
    own.Write(temp.path / "own.pem");
    Serving<httplib::SSLServer> serving(own.Setup());
    HttpRequest request{.url = serving.Url("/text", "https")};
    // This client is given no certificate, the next one is; each is new, so no connection or trust
    // carries over.
    EXPECT_EQ(Await(*std::make_unique<Http>(), request).outcome, Outcome::NetworkFailure);
    EXPECT_EQ(Await(*std::make_unique<Http>(temp.path / "own.pem"), request).body, "hello");
}

TEST(Http, WhatIsAskedInSecretDoesntLeadIntoTheClear) {
    OwnCertificate own;
    TempFolder temp;
    own.Write(temp.path / "own.pem");
    Serving<httplib::SSLServer> secret(own.Setup());
    Serving<httplib::Server> clear;
    // Knows the server's certificate, so the failure at the end comes from the redirect and not
    // from an unknown server.
    Http http{temp.path / "own.pem"};
    const std::string away = "/away?to=" + clear.Url("/text");
    // The same redirect is followed when it starts from an unencrypted address.
    EXPECT_EQ(Await(http, {.url = clear.Url(away.c_str())}).body, "hello");
    EXPECT_EQ(Await(http, {.url = secret.Url(away.c_str(), "https")}).outcome, Outcome::NetworkFailure);
}

}  // namespace

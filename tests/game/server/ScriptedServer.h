#pragma once
#include <httplib.h>

#include <deque>
#include <functional>
#include <mutex>
#include <thread>

#include "TempFolder.h"
#include "base/Text.h"
#include "engine/device/Http.h"
#include "server/OwnCertificate.h"

// A server on this machine that says what the test tells it to. "HOST" in an answer becomes its own address; "500" is
// an error of HTTP, "307" asks for the same once more.
class ScriptedServer {
public:
    ScriptedServer() {
        _own.Write(_temp.path / "own.pem");
        http.emplace(_temp.path / "own.pem");
        _server.set_tcp_nodelay(true);
        _server.Post(".*", [this](const httplib::Request& request, httplib::Response& answer) {
            const std::string body = Answer(request);
            answer.status = body == "500" ? 500 : body == "307" ? 307 : 200;
            answer.set_header("Location", request.target);
            answer.set_content(text::Replace(body, "HOST", host), "text/plain");
        });
        host = "127.0.0.1:" + std::to_string(_server.bind_to_any_port("127.0.0.1"));
        _thread = std::thread([this] { _server.listen_after_bind(); });
        while (!_server.is_running()) std::this_thread::yield();
    }
    ~ScriptedServer() {
        http.reset();  // or the server waits for more
        _server.stop();
        _thread.join();
    }

    // The answers to a method, one after the other; the last one stays. Those to "" are for all others.
    void Says(const std::string& method, std::deque<std::string> answers) {
        std::lock_guard lock(_mutex);
        _answers[method] = std::move(answers);
    }
    // The paths that games have asked for since the last time.
    std::vector<std::string> Asked() {
        std::lock_guard lock(_mutex);
        return std::exchange(_asked, {});
    }
    std::string LastArgument(const std::string& name) {  // the last value of that argument, in any address or form
        std::lock_guard lock(_mutex);
        return _arguments[name];
    }
    // Polls until it has happened, or for five seconds at most. Says whether it has.
    bool RunUntil(const std::function<bool()>& happened) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(5);
        while (!happened() && std::chrono::steady_clock::now() < end) {
            engine::OnPollDevices()();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return happened();
    }

    std::string host;
    std::optional<engine::Http> http;  // a client that trusts this server

private:
    std::string Answer(const httplib::Request& request) {
        std::lock_guard lock(_mutex);
        _asked.push_back(request.path);
        for (auto& [name, value] : request.params) _arguments[name] = value;
        const auto own = _answers.find(request.path.substr(request.path.rfind('/') + 1));
        auto& answers = own != _answers.end() ? own->second : _answers[""];
        if (answers.empty()) return "{}";
        const std::string answer = answers.front();
        if (answers.size() > 1) answers.pop_front();
        return answer;
    }

    std::mutex _mutex;
    std::map<std::string, std::deque<std::string>> _answers;
    std::map<std::string, std::string> _arguments;
    std::vector<std::string> _asked;
    TempFolder _temp;
    OwnCertificate _own;
    httplib::SSLServer _server{_own.Setup()};
    std::thread _thread;
};

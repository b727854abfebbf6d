/*
 * Plays a social network with the help of the development server, which supplies people, friends
 * and portraits. A login is answered as the constructor was told, or by a choice on the screen,
 * and both ways end in Answer. The id of whoever has logged in is held in memory and in a file,
 * which the constructor reads back. Without a development server the site's address is empty, and
 * the network counts as not initialized.
 */
#include "services/social/TestNetwork.h"

#include <fmt/core.h>

#include "base/Log.h"
#include "core/Config.h"
#include "engine/Guard.h"
#include "engine/device/Folder.h"
#include "game/server/RequestController.h"
#include "services/Outside.h"

namespace services {

// None before the game has found its server.
static std::string SiteOfServer() {
    auto* session = game::server::RequestController::Instance();
    const std::string host = session ? session->GetAuthData().apiUrl : "";
    return core::ServerConfig::IsDevServer(host) ? "https://" + host + "/network/" : "";
}

TestNetwork::TestNetwork(std::filesystem::path book, std::string answer)
    : _book(std::move(book)), _answer(std::move(answer)) {
    // A missing file leaves the id empty, which means that nobody is logged in.
    const engine::Folder folder(_book.parent_path());
    if (const std::string name = _book.filename(); folder.Exists(name)) _userId = folder.Read(name);
}

// For this run alone, if the disk is full.
void TestNetwork::Keep(const std::string& userId) {
    // Memory changes first, and the same id again doesn't touch the disk. Logging out comes here
    // with an empty id, which is written like any other.
    if (std::exchange(_userId, userId) == userId) return;
    engine::Guarded([&] {
        std::filesystem::create_directories(_book.parent_path());
        engine::Folder(_book.parent_path()).Replace(_book.filename().string(), userId);
    });
}

void TestNetwork::Initialize(std::function<void()> onDone) {
    // Answering through the queue keeps the promise that answers come in a later frame.
    _later.Add([this, onDone = std::move(onDone)] {
        _isInitialized = true;
        onDone();
    });
}

// The site is looked up each time, so the result can change along with the game's server.
bool TestNetwork::IsInitialized() const { return _isInitialized && !SiteOfServer().empty(); }

// ---- Logging in

void TestNetwork::LogIn(std::function<void(const LoginResult&)> onDone) {
    // A fixed answer needs no list of people. "ask" without anything that can ask turns into
    // "cancel".
    if (_answer != "ask" || !Outside::Instance()->ask)
        return _later.Add(
            [this, onDone = std::move(onDone)] { Answer(_answer == "ask" ? "cancel" : _answer, onDone); });
    // Holding the call keeps it alive; a new login replaces the one before.
    _people = Get("people", [this, onDone = std::move(onDone)](const auto& all) {
        all ? Ask(all->people, onDone) : onDone({.error = "the test network doesn't answer"});
    });
}

void TestNetwork::Ask(const std::vector<Person>& people, std::function<void(const LoginResult&)> onDone) {
    std::vector<std::string> names, answers;
    for (const Person& person : people) {
        names.push_back(person.firstName + " " + person.lastName);
        answers.push_back(person.uid);
    }
    // These go to the end of both lists, which must stay in step, as the choice comes back as an
    // index. With 12 people, 11 is the last person's id, 12 is "cancel" and 14 is "silent".
    for (const auto& [name, answer] : {std::pair("Cancel", "cancel"), {"Fail", "fail"}, {"No answer", "silent"}}) {
        names.emplace_back(name);
        answers.emplace_back(answer);
    }
    Outside::Instance()->ask("Test network: log in as", names, [this, answers, onDone = std::move(onDone)](int chosen) {
        Answer(answers[static_cast<size_t>(chosen)], onDone);
    });
}

void TestNetwork::Answer(const std::string& answer, const std::function<void(const LoginResult&)>& onDone) {
    // The words are tested first; whatever is none of them is taken as a user id. "silent" drops
    // the callback, as a real network may.
    if (answer == "silent") return;
    if (answer == "cancel") return onDone({.isCancelled = true});
    if (answer == "fail") return onDone({.error = "as was wished"});
    // Kept before the callback, so that IsLoggedIn already holds when the caller looks.
    Keep(answer);
    onDone({.userId = answer});
}

// ---- People

std::unique_ptr<engine::HttpCall> TestNetwork::Get(const std::string& page, OnPeople onDone) {
    return engine::Http::Instance()->Send({.url = SiteOfServer() + page},
                                          [onDone = std::move(onDone)](const engine::HttpAnswer& answer) {
                                              std::optional<Friends> people;
                                              // The status isn't looked at: a body that can't be
                                              // read as Friends leaves the result empty, and the
                                              // callback still runs.
                                              try {
                                                  people = FromJson<Friends>(answer.body);
                                              } catch (const JsonError& error) {
                                                  logs::Error("The test network says {}", error.what());
                                              }
                                              onDone(people);
                                          });
}

void TestNetwork::GetFriends(std::function<void(const Friends&)> onDone) {
    _friends = Get("friends/" + _userId, [onDone = std::move(onDone)](const auto& friends) {
        if (friends) onDone(*friends);
    });
}

std::string TestNetwork::OwnPicture(int width, int height) const {
    // The server is asked for one size, the shorter side: 50 by 80 asks for 50.
    return fmt::format("{}portraits/{}/{}", SiteOfServer(), _userId, std::min(width, height));
}

}  // namespace services

#pragma once
#include <filesystem>
#include <optional>
#include <string>

#include "Places.h"
#include "app/session/Session.h"
#include "engine/Hand.h"
#include "engine/Stage.h"
#include "server/Server.h"

// What a game has to know of a server for developers; without one it is offline.
struct ServerAddress {
    ServerAddress() = default;
    ServerAddress(const devserver::Server& server) : host(server.Host()), certificate(server.Certificate()) {}
    ServerAddress(std::string host, std::filesystem::path certificate)
        : host(std::move(host)), certificate(std::move(certificate)) {}
    std::string host;
    std::filesystem::path certificate;
};

// The game with nobody in front of it, for pictures, measurements and tests: in a window that isn't seen, without a
// sound, and with a hand that plays it. The first frame is theirs.
struct HiddenGame {
    struct How {
        int width = 540, height = 960;
        const char* language = "en";
        app::FirstLevel first = {.playsAtOnce = true};
        services::TestAnswers answers = {};  // how the stand-ins for store, adverts and social network answer
        bool hasPlayer = false;              // see GameHost, as the next one
        std::optional<std::string> libver = {};
        std::filesystem::path content = BuildDir() + "/content";
        float frameSeconds = 1 / 30.f;  // how long a frame is while the hand waits
    };
    HiddenGame(const std::filesystem::path& user, const ServerAddress& server, const How& how);

    void ReachMap();  // goes to the map, and puts aside what comes up there by itself
    void WinLevel();  // wins the level that begins, up to the window that says so

    engine::Stage stage;
    engine::Hand hand;
    app::Session game;
};

struct OwnServer {
    explicit OwnServer(const std::filesystem::path& accounts);
    devserver::Server server;
};

// The hidden game with a server of its own. All that both keep lies in one folder.
struct OnlineGame : OwnServer, HiddenGame {
    OnlineGame(const std::filesystem::path& user, const How& how)
        : OwnServer(user / "server"), HiddenGame(user / "zembrel", server, how) {}
};

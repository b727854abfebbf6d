#pragma once
#include <filesystem>

#include "app/session/Session.h"
#include "engine/Hand.h"
#include "engine/Stage.h"
#include "server/Server.h"

// A game with a server of its own, without a sound and on a clock of its own, for tools that play it. The first frame
// is theirs.
struct OnlineGame {
    struct How {
        int width = 540, height = 960;
        const char* language = "en";
        services::TestAnswers answers = {};
        bool hasTutorial = false;
        float frameSeconds = 1 / 30.f;
    };
    OnlineGame(const std::filesystem::path& user, const How& how);

    engine::Stage stage;
    engine::Hand hand;
    devserver::Server server;
    app::Session game;
};

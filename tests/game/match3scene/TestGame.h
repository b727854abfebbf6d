/*
 * Runs the app's session frame by frame, so that a test decides how much time passes. The members
 * are built from top to bottom and go the other way: the log hears the game start, and the user
 * folder outlasts the session that works in it.
 */
#pragma once
#include <gtest/gtest.h>

#include "LogLines.h"
#include "Places.h"
#include "TempFolder.h"
#include "app/session/Session.h"
#include "engine/Hand.h"
#include "engine/Random.h"
#include "engine/Stage.h"
#include "game/match3scene/Match3Scene.h"
#include "ui/framework/WindowManager.h"

// The game with its levels, on a screen that nobody sees.
struct TestGame {
    explicit TestGame(const app::FirstLevel& first = {.number = 3},
                      const std::filesystem::path& content = BuildDir() + "/content")
        : game({.content = content, .user = user.path, .silent = true, .locale = "en"}, first) {
        engine::random::Seed(5);
    }
    void RunUntil(const std::function<bool()>& happened) { stage.RunUntil(happened); }
    void Pass(float seconds) {
        // Runs whole frames, so the time is rounded up: 0.02 s takes two.
        for (float time = 0; time < seconds; time += 1 / 60.f) stage.Run(1 / 60.f);
    }

    match3::LevelRound& Round() { return *game::match3scene::Match3Scene::Instance()->LevelRound(); }
    match3::MechApi& Api() { return *Round().MechApi(); }
    // Until the board rests, or asks the player whether to go on.
    void Rest() {
        auto rests = [this] { return Api().SystemIsStable() || ui::WindowManager::Instance()->HasOpenedWindows(); };
        // At most 3000 frames, 50 seconds of play. After an open window the board may still be
        // unstable.
        for (int frame = 0; frame < 3000 && !rests(); ++frame) stage.Run(1 / 60.f);
        ASSERT_TRUE(rests());
    }

    LogLines log;
    TempFolder user;
    engine::Stage stage{{.width = 270, .height = 480, .hidden = true}};
    engine::Hand hand{stage, 1 / 60.f};
    app::Session game;
};

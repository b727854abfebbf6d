/*
 * Lets code that opens dialogs run in a test without a window: a reward is finished at once, two
 * kinds of errors are counted, and the choice between two versions of a player is kept as a
 * callback. A test first lets the code under test run, then reads the counters or calls choose to
 * go on.
 */
#pragma once
#include "game/shared/Dialogs.h"

// Dialogs that nobody sees; the player's choice between two games waits for the test.
struct TestDialogs : game::shared::Dialogs {
    void OpenAlert(const std::string&, const std::string&, const std::string&) override {}
    // Calls onDone before it returns, so code that waits for the end of the reward goes on within
    // this call.
    void ShowReward(const game::player::Drops&, std::optional<int>, Action onDone) override { onDone(); }
    void OpenInternetAlertWindow(Action) override {}
    void OpenFatalErrorAlertWindow(int) override {}
    void OpenSessionErrorWindow(Action) override { ++sessionErrors; }
    void OpenSessionAlertWindow() override {}
    void OpenAppVersionErrorWindow(const std::string&, const std::string&, const std::string&, Action) override {
        ++oldApps;
    }
    void OpenLibraryUpdateWindow(const std::string&, const std::string&, const std::string&, const std::string&, Action,
                                 Action) override {}
    void OpenVersionControlWindow(const game::shared::InitControlData&, const game::player::PlayerData&,
                                  const game::player::PlayerData&, int64_t,
                                  std::function<void(bool)> callback) override {
        choose = std::move(callback);
    }

    int sessionErrors = 0, oldApps = 0;
    // Empty until OpenVersionControlWindow has run, and calling it then throws; a second window
    // replaces the callback of the first.
    std::function<void(bool isLocal)> choose;
};

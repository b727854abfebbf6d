/*
 * Plays sixty random rounds with alert windows and, once each round has come to rest, compares the
 * window manager with the fixture's own record. The three vectors run in parallel, with one index
 * for each alert opened in the round: a reference to the window, how often its callback has run,
 * and whether the test has closed it. A round ends by closing all windows and emptying the vectors
 * together, so indices start again at 0.
 */
#include <gmock/gmock.h>

#include <random>

#include "LogLines.h"
#include "TempFolder.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "windows/Sample.h"

namespace {

using namespace ui;

// Alerts that are opened, closed and turned while others still move.
struct Disorder : testing::Test {
    int Any(int count) { return static_cast<int>(random() % static_cast<unsigned>(count)); }

    // The callback keeps an index and not a reference into ends, since a later push_back may move
    // the elements. Its slot is added only after the alert is open, so the callback must not run
    // inside OpenAlertWindow.
    void Open(bool useQueue) {
        const auto number = windows.size();
        windows.push_back(&OpenAlertWindow(
            "", "", "", [this, number] { ++ends[number]; }, true, useQueue));
        ends.push_back(0);
        closed.push_back(0);
    }
    // Needs at least one entry, as Any(0) would divide by zero; the test therefore opens an alert
    // before the first random step. Entries stay in place when their window is gone, and an empty
    // reference is passed over.
    void CloseAny() {
        const int number = Any(static_cast<int>(windows.size()));
        if (!windows[number]) return;
        windows[number]->Close();
        closed[number] = 1;
    }
    void Turn() {
        isUpright = !isUpright;
        ground.stage.window.SetSize(isUpright ? 90 : 160, isUpright ? 160 : 90);
    }
    void DoAnything() {
        switch (Any(5)) {
            case 0: return Open(true);
            case 1: return Open(false);
            case 2: return CloseAny();
            case 3: return Turn();
            // Waits between 0 and 7/30 of a second, so the next step often meets windows that are
            // still moving.
            default: ground.hand.Wait(static_cast<float>(Any(8)) / 30);
        }
    }

    // Only the topmost is seen, in the form that fits; whoever was closed has heard of it once.
    void ExpectOrder() {
        int left = 0, seen = 0;
        for (size_t i = 0; i < windows.size(); ++i) {
            EXPECT_EQ(ends[i], closed[i]) << i;
            EXPECT_EQ(static_cast<bool>(windows[i]), !closed[i]) << i;
            if (!windows[i]) continue;
            ++left;
            // The reference is to one form of the alert; both forms are found through the parent.
            const engine::Object& root = *windows[i]->object.Parent();
            for (const char* twin : {"Vertical", "Horizontal"})
                if (IsSeen(root) && IsSeen(*root.Find(twin))) {
                    ++seen;
                    EXPECT_EQ(WindowManager::Instance()->TopWindow()->object.Find(twin), root.Find(twin)) << i;
                    EXPECT_EQ(std::string(twin), isUpright ? "Vertical" : "Horizontal") << i;
                }
        }
        EXPECT_EQ(WindowManager::Instance()->OpenedWindowsAmount(), left);
        // The bool counts as 0 or 1: exactly one form is seen while any window is left, and none
        // otherwise.
        EXPECT_EQ(seen, left > 0);
        EXPECT_EQ(WindowManager::Instance()->Hider().object.Get<engine::Picture>()->Color().a > 0, left > 0);
    }
    static bool IsSeen(const engine::Object& object) {
        return object.Active() && object.Get<engine::OpacityGroup>()->Opacity() > 0;
    }

    LogLines log;
    TempFolder user;
    windows::Ground ground{user.path, "en"};
    // The fixed seed gives the same sequence of steps in every run, so a failing round can be
    // repeated.
    std::mt19937 random{1};
    bool isUpright = true;
    std::vector<engine::Ref<AlertWindow>> windows;
    std::vector<int> ends, closed;  // how often each
};

TEST_F(Disorder, EndsWithOneWindowOnTopInTheFormThatFits) {
    log.clear();
    for (int round = 0; round < 60 && !HasFailure(); ++round) {
        SCOPED_TRACE(round);
        Open(true);
        for (int step = 0; step < 10; ++step) DoAnything();
        ground.hand.Wait(1);
        ExpectOrder();
        WindowManager::Instance()->CloseAllWindows(true);
        // Emptied only after the windows are closed, because their callbacks write to ends by
        // index.
        windows.clear(), ends.clear(), closed.clear();
    }
    EXPECT_THAT(log.Troubles(), testing::IsEmpty());
}

}  // namespace

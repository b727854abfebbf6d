/*
 * Drives the download window by taps for a single bundle and reads its labels back. The tests
 * report progress, failure and completion to the dispatcher themselves, and the window follows.
 * Its callbacks each add a word to one string, which shows their order as well as their number.
 */
#include <gtest/gtest.h>

#include "TempFolder.h"
#include "engine/device/OnlineStatus.h"
#include "game/assets/DownloadDispatcher.h"
#include "game/assets/WebAssetBundleLoadingManager.h"
#include "ui/windows/alerts/BundlesDownloadWindow.h"
#include "windows/Sample.h"

namespace {

using namespace game::assets;

struct DownloadWindow : testing::Test {
    // The bundle is in the book before the window opens, so there is a download to show from the
    // start. OnRepeat adds it once more, which is what takes the window from a failed download
    // back to a running one.
    DownloadWindow() {
        ui::BundlesDownloadWindow::BundlesDownloadWindowArgs args;
        args.OnCompleteButtonClick = [this] { answers += "play "; };
        args.OnRepeat = [this] {
            answers += "again ";
            book.AddAsset(land);
        };
        args.CloseCallback = [this] { answers += "closed "; };
        book.AddAsset(land);
        ui::OpenBundlesDownloadWindow(args);
        ground.hand.Wait(1);
    }
    void Tap(const char* button) {
        ground.hand.Tap(button);
        ground.hand.Wait(1);
    }
    std::string Read(const char* label) { return ground.hand.Read(std::string("BundlesDownloadWindow/") + label); }

    TempFolder user;
    windows::Ground ground{user.path, "en"};
    AssetsDownloadDispatcher& book = *AssetsDownloadDispatcher::Instance();
    WebAssetBundleLoadingManager& web = *WebAssetBundleLoadingManager::Instance();
    // 10 << 20 is 10485760 bytes, shown as 10.0mb; a progress of 0.35 therefore reads 3.5mb.
    const game::shared::BundleLibItem land{.id = 1, .file = {.size = 10 << 20}};
    std::string answers;
};

TEST_F(DownloadWindow, PausesDownloadsOnlyWhileThereIsANetwork) {
    book.SetProgressChange(land, 0.35f);
    ground.hand.Wait(0.1f);
    EXPECT_EQ(Read("Figures"), "3.5mb / 10.0mb");
    EXPECT_EQ(Read("Loading/Description"), "On their way to you: 0/1");
    // Without a network the tap brings up an alert and pauses nothing. The alert has to be
    // dismissed before the button below it is tapped again.
    engine::OnlineStatus::Instance()->Force(false);
    Tap("BundlesDownloadWindow/Download");
    EXPECT_FALSE(web.IsPaused());
    Tap("InternetAlertWindow/Ok");
    engine::OnlineStatus::Instance()->Force(true);
    Tap("BundlesDownloadWindow/Download");
    EXPECT_TRUE(web.IsPaused());
    EXPECT_EQ(Read("Download"), "Resume");
    Tap("BundlesDownloadWindow/Download");
    EXPECT_FALSE(web.IsPaused());
    EXPECT_EQ(Read("Download"), "Pause");
}

TEST_F(DownloadWindow, AsksAgainForWhatHasFailedAndEndsWithAll) {
    engine::OnlineStatus::Instance()->Force(true);
    book.SetError(land);
    EXPECT_EQ(Read("Download"), "Try again");
    Tap("BundlesDownloadWindow/Download");
    EXPECT_EQ(Read("Download"), "Pause");
    book.SetDownloaded(land);
    ground.hand.Wait(0.1f);
    Tap("BundlesDownloadWindow/Play");
    // The failed bundle was asked for once, and the tap on Play reports completion before the
    // window reports that it has closed.
    EXPECT_EQ(answers, "again play closed ");
}

}  // namespace

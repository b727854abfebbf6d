/*
 * Shows the download window halfway, complete and failed by reporting progress of a made-up bundle
 * to the dispatcher. The last two begin as the first, so the window is already open when the
 * outcome comes.
 */
#include "ui/windows/alerts/BundlesDownloadWindow.h"

#include "game/assets/DownloadDispatcher.h"
#include "windows/Sample.h"

namespace {

using game::assets::AssetsDownloadDispatcher;

// 10 << 20 is 10 times 1,048,576, and progress of 0.35 stands for 3.5 of those ten.
const game::shared::BundleLibItem land{.id = 1, .file = {.size = 10 << 20}};

void OpenHalfway() {
    AssetsDownloadDispatcher::Instance()->AddAsset(land);
    AssetsDownloadDispatcher::Instance()->SetProgressChange(land, 0.35f);
    ui::OpenBundlesDownloadWindow({});
}
void OpenComplete() {
    OpenHalfway();
    AssetsDownloadDispatcher::Instance()->SetDownloaded(land);
}
void OpenFailed() {
    OpenHalfway();
    AssetsDownloadDispatcher::Instance()->SetError(land);
}

const windows::Sample bundlesDownloadWindow[] = {{"BundlesDownloadWindow", OpenHalfway},
                                                 {"BundlesDownloadWindow with all", OpenComplete},
                                                 {"BundlesDownloadWindow after a failure", OpenFailed}};

}  // namespace

/*
 * Follows a download and lets the player pause, resume or repeat it. Counts and bytes are read
 * from the dispatcher, while starting and pausing go to the loading manager. Events of the
 * dispatcher renew the texts and bring up the final panel, and Update renews the bytes in between.
 * After a failure the same button offers a repeat, until a tap clears the flag.
 */
#include "ui/windows/alerts/BundlesDownloadWindow.h"

#include "engine/device/OnlineStatus.h"
#include "engine/scene/Fields.h"
#include "game/assets/DownloadDispatcher.h"
#include "game/assets/WebAssetBundleLoadingManager.h"
#include "game/library/texts/AlertTexts.h"
#include "ui/windows/alerts/InternetAlertWindow.h"

namespace ui {

using game::assets::AssetsDownloadDispatcher;
using game::assets::WebAssetBundleLoadingManager;

COMPONENT(BundlesDownloadWindow, Window, _title, _loadingPanel, _loadingDescription, _progressbar, _progressbarText,
          _downloadBtn, _completePanel, _completeDescription, _completeBtn)

void BundlesDownloadWindow::Load(const IWindowArgs& args) {
    _args = dynamic_cast<const BundlesDownloadWindowArgs&>(args);
    // The lambda holds its own copy of the callback and needs nothing from the window.
    if (_args.CloseCallback) _closeCallback = OnEnded.Add([call = _args.CloseCallback](auto&) { call(); });
    const auto& texts = Texts<game::library::AlertTexts>().assetsUpdate;
    _title->SetText(texts.title);
    _completeDescription->SetText(texts.completeDescription);
    _completeBtn->SetText(texts.playBtn);
    _completePanel->SetActive(false);
    // These two fill the panel at once, before an event or an Update comes.
    ShowLoadingState();
    UpdateDownloadingStats();
}

void BundlesDownloadWindow::AttachListeners() {
    AssetsDownloadDispatcher& book = *AssetsDownloadDispatcher::Instance();
    listeners += _completeBtn->OnClick.Add([this](auto&) { OnCompleteBtnClick(); });
    listeners += _downloadBtn->OnClick.Add([this](auto&) { OnDownloadBtnClick(); });
    listeners += book.OnDownloaded.Add([this](auto&) { ShowLoadingState(); });
    listeners += book.OnComplete.Add([this](bool hasErrors) { OnAllAssetsDownloaded(hasErrors); });
}

void BundlesDownloadWindow::ShowLoadingState() {
    const AssetsDownloadDispatcher& book = *AssetsDownloadDispatcher::Instance();
    const auto& texts = Texts<game::library::AlertTexts>().assetsUpdate;
    const bool isPaused = WebAssetBundleLoadingManager::Instance()->IsPaused();
    // A failure outweighs a pause: the button says repeat if it failed, otherwise start if paused,
    // otherwise pause.
    _downloadBtn->SetText(_hasFailed ? texts.repeatBtn : isPaused ? texts.startBtn : texts.pauseBtn);
    _loadingDescription->SetText(
        _hasFailed ? texts.errorDescription
                   : fmt::format("{}{}/{}", texts.description, book.DownloadedCount(), book.TotalCount()));
}

void BundlesDownloadWindow::Update() {
    // After a failure the last numbers stay, since the dispatcher has none to offer then.
    if (!_hasFailed && _loadingPanel->Active()) UpdateDownloadingStats();
}

void BundlesDownloadWindow::UpdateDownloadingStats() {
    constexpr float Megabyte = 1024 * 1024, LeastShown = 0.05f;
    const AssetsDownloadDispatcher& book = *AssetsDownloadDispatcher::Instance();
    const float downloaded = static_cast<float>(book.DownloadedBytes()), total = static_cast<float>(book.TotalBytes());
    _progressbarText->SetText(fmt::format("{:.1f}mb / {:.1f}mb", downloaded / Megabyte, total / Megabyte));
    // The bar keeps at least 0.05, and a total of 0 is never divided by. With 1 of 40 MB the share
    // is 0.025 and the bar shows 0.05; with 10 of 40 it shows 0.25.
    _progressbar->SetValue(total > 0 ? std::max(LeastShown, downloaded / total) : LeastShown);
}

void BundlesDownloadWindow::OnAllAssetsDownloaded(bool hasErrors) {
    _hasFailed = hasErrors;
    // The loading panel stays, because its button is now the way to repeat. A later run without
    // errors gets past this line.
    if (hasErrors) return ShowLoadingState();
    _loadingPanel->SetActive(false);
    _completePanel->SetActive(true);
}

void BundlesDownloadWindow::OnDownloadBtnClick() {
    // Checked before the flag is touched, so that a failed download can still be repeated once the
    // device is online.
    if (!engine::OnlineStatus::Instance()->IsOnline()) {
        TellNoInternet();
        return;
    }
    WebAssetBundleLoadingManager& web = *WebAssetBundleLoadingManager::Instance();
    // Reads the flag and clears it in one step. A repeat has to start the manager, not toggle it:
    // the other branch would pause one that is running.
    if (std::exchange(_hasFailed, false)) {
        web.Start();
        if (_args.OnRepeat) _args.OnRepeat();
    } else {
        web.IsPaused() ? web.Start() : web.Pause();
    }
    ShowLoadingState();
}

void BundlesDownloadWindow::OnCompleteBtnClick() {
    // Runs while the window is still open, unlike the answers of ConfirmWindow.
    if (_args.OnCompleteButtonClick) _args.OnCompleteButtonClick();
    Close();
}

BundlesDownloadWindow& OpenBundlesDownloadWindow(const BundlesDownloadWindow::BundlesDownloadWindowArgs& args,
                                                 bool useQueue, engine::Object* opener) {
    auto& window = *GameWindowManager::InstantiateWindow("BundlesDownloadWindow").Get<BundlesDownloadWindow>();
    window.Load(args);
    GameWindowManager::Instance()->Open(window, useQueue, opener);
    return window;
}

}  // namespace ui

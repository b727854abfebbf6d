/*
 * Carries out the dialog requests of the game code by handing each one to the opener of the
 * matching window. Nothing is kept here between calls: texts and data go straight through, and
 * callbacks are moved on to the window. The windows that some openers return are dropped, so a
 * caller learns of an answer through its callback alone.
 */
#include "ui/windows/GameDialogs.h"

#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/alerts/ConfirmWindow.h"
#include "ui/windows/alerts/ErrorWindow.h"
#include "ui/windows/alerts/FatalErrorAlertWindow.h"
#include "ui/windows/alerts/InternetAlertWindow.h"
#include "ui/windows/alerts/SessionAlertWindow.h"
#include "ui/windows/alerts/VersionControlWindow.h"
#include "ui/windows/gifts/RewardGetOverlay.h"

namespace ui {

void GameDialogs::OpenAlert(const std::string& title, const std::string& text, const std::string& button) {
    // The empty action means that nobody is told of the closing.
    OpenAlertWindow(title, text, button, {}, true, false);  // in front of the window that asks for it
}

void GameDialogs::ShowReward(const game::player::Drops& drops, std::optional<int> transaction, Action onDone) {
    ShowRewardGetOverlay(drops, transaction, std::move(onDone));
}

// The `ui::` is needed in these four: a bare name would find the method itself, which hides the
// free function, and it would call itself without end.
void GameDialogs::OpenInternetAlertWindow(Action onClose) { ui::OpenInternetAlertWindow(std::move(onClose)); }
void GameDialogs::OpenFatalErrorAlertWindow(int errorCode) { ui::OpenFatalErrorAlertWindow(errorCode); }
void GameDialogs::OpenSessionErrorWindow(Action okClick) { ui::OpenSessionErrorWindow(std::move(okClick)); }
void GameDialogs::OpenSessionAlertWindow() { ui::OpenSessionAlertWindow(); }

void GameDialogs::OpenAppVersionErrorWindow(const std::string& title, const std::string& description,
                                            const std::string& okBtn, Action okClick) {
    // `okClick` goes in as the closing callback, so it runs when the window has gone and not at
    // the tap itself.
    OpenAlertWindow(title, description, okBtn, std::move(okClick));
}

void GameDialogs::OpenLibraryUpdateWindow(const std::string& title, const std::string& description,
                                          const std::string& okBtn, const std::string& cancelBtn, Action cancelClick,
                                          Action confirmClick) {
    ConfirmWindow::ConfirmWindowArgs args;
    args.Title = title;
    args.Description = description;
    args.ConfirmButton = okBtn;
    args.CancelButton = cancelBtn;
    // The parameters name cancel before confirm. Both have the same type, so a swap here would
    // compile unnoticed.
    args.OnConfirmClick = std::move(confirmClick);
    args.OnCancelClick = std::move(cancelClick);
    args.RedConfirmButton = true;
    OpenConfirmWindow(args);
}

void GameDialogs::OpenVersionControlWindow(const game::shared::InitControlData& texts,
                                           const game::player::PlayerData& local,
                                           const game::player::PlayerData& remote, int64_t remoteStamp,
                                           std::function<void(bool)> callback) {
    ui::OpenVersionControlWindow(texts, local, remote, remoteStamp, std::move(callback), false);
}

}  // namespace ui

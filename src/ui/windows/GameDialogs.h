/*
 * Lets the game code open windows without knowing their classes: it calls the `Dialogs` interface,
 * and the object behind it turns the calls into windows.
 */
#pragma once
#include "game/shared/Dialogs.h"

namespace ui {

// Adds no fields to the interface; which windows are open is left to the code of the windows.
class GameDialogs final : public game::shared::Dialogs {
public:
    void OpenAlert(const std::string& title, const std::string& text, const std::string& button) override;
    void ShowReward(const game::player::Drops& drops, std::optional<int> transaction, Action onDone) override;
    void OpenInternetAlertWindow(Action onClose) override;
    void OpenFatalErrorAlertWindow(int errorCode) override;
    void OpenSessionErrorWindow(Action okClick) override;
    void OpenSessionAlertWindow() override;
    void OpenAppVersionErrorWindow(const std::string& title, const std::string& description, const std::string& okBtn,
                                   Action okClick) override;
    // Mind the order: the texts come as confirm, then cancel, but the actions come as cancel, then
    // confirm.
    void OpenLibraryUpdateWindow(const std::string& title, const std::string& description, const std::string& okBtn,
                                 const std::string& cancelBtn, Action cancelClick, Action confirmClick) override;
    void OpenVersionControlWindow(const game::shared::InitControlData& texts, const game::player::PlayerData& local,
                                  const game::player::PlayerData& remote, int64_t remoteStamp,
                                  std::function<void(bool)> callback) override;
};

}  // namespace ui

#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "base/InstanceOf.h"

namespace game::player {
struct Drops;
struct PlayerData;
}  // namespace game::player

namespace game::shared {

struct InitControlData;

// The dialogs that rooms below the windows open: requests to the server, the player's synchronisation and further
// areas, downloads.
class Dialogs {
public:
    using Action = std::function<void()>;

    static Dialogs* Instance() { return InstanceOf<Dialogs>::Current(); }
    virtual ~Dialogs() = default;

    virtual void OpenAlert(const std::string& title, const std::string& text, const std::string& button) = 0;
    // With the number of a transaction the reward is the player's already; else it becomes so when it is taken.
    virtual void ShowReward(const player::Drops& drops, std::optional<int> transaction, Action onDone) = 0;

    virtual void OpenInternetAlertWindow(Action onClose) = 0;
    virtual void OpenFatalErrorAlertWindow(int errorCode) = 0;  // says that the game can't go on
    virtual void OpenSessionErrorWindow(Action okClick) = 0;    // says that this session can't go on
    virtual void OpenSessionAlertWindow() = 0;                  // says that the player goes on at another device
    virtual void OpenAppVersionErrorWindow(const std::string& title, const std::string& description,
                                           const std::string& okBtn, Action okClick) = 0;
    virtual void OpenLibraryUpdateWindow(const std::string& title, const std::string& description,
                                         const std::string& okBtn, const std::string& cancelBtn, Action cancelClick,
                                         Action confirmClick) = 0;

    // Which of two saved games to go on with: true is the device's. The other one was last stored at that Unix time.
    virtual void OpenVersionControlWindow(const InitControlData& texts, const player::PlayerData& local,
                                          const player::PlayerData& remote, int64_t remoteStamp,
                                          std::function<void(bool)> callback) = 0;

private:
    InstanceOf<Dialogs> _instance{this};
};

}  // namespace game::shared

#pragma once
#include "engine/canvas/Label.h"
#include "game/player/document/PlayerData.h"
#include "game/shared/InitControlData.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// One saved game: when it was stored, and how far the player has come in it.
class VersionControlItem final : public engine::Component {
public:
    void Load(const std::string& date, const std::string& level, const game::player::PlayerData& data);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _date, _level, _levelLabel, _bowsCurrency, _starsCount;
};

// Both this device and the server have a game that the other one doesn't know: the player chooses, and confirms it.
class VersionControlWindow final : public Window {
public:
    struct VersionControlWindowArgs final : IWindowArgs {
        std::function<void(bool)> InternalCloseCallback;  // told which game was chosen; true: the device's
        game::shared::InitControlData ResponseControl;
        game::player::PlayerData LocalData, RemoteData;
        int64_t RemoteStamp = 0;  // when the server's game was stored, in Unix time
    };
    // What the log keeps of the choice.
    struct SyncProgressLogData {
        struct Game {
            uint32_t timestamp = 0, level = 0, currency = 0;
            FIELDS(timestamp, level, currency)
        };
        std::string select;
        Game local, remote;
        FIELDS(select, local, remote)
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void Select(bool isLocal);
    void Finish(bool isLocal);

    engine::Ref<engine::Label> _title, _descriptionLabel;
    engine::Ref<SimpleTextButton> _leftSelectBtn, _rightSelectBtn;
    engine::Ref<VersionControlItem> _leftItem, _rightItem;
    std::shared_ptr<const VersionControlWindowArgs> _choice;
};

VersionControlWindow& OpenVersionControlWindow(const game::shared::InitControlData& responseControl,
                                               const game::player::PlayerData& local,
                                               const game::player::PlayerData& remote, int64_t remoteStamp,
                                               std::function<void(bool)> callback, bool useQueue = true);

}  // namespace ui

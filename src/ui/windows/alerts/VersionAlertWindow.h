#pragma once
#include "engine/canvas/InputField.h"
#include "engine/canvas/Label.h"
#include "game/player/document/PlayerData.h"
#include "game/shared/InitControlData.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// Asks for a typed word before one saved game takes the place of another.
class VersionAlertWindow final : public Window {
public:
    struct VersionAlertWindowArgs final : IWindowArgs {
        std::function<void(bool)> InternalCloseCallback;  // told whether the choice was confirmed
        game::player::PlayerData PlayerData;              // the chosen game
        game::shared::InitControlData ResponseControl;
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void OnCloseClick() override { Answer(false); }
    void LateUpdate() override;  // once the field has its letters
    bool Validate(const std::string& typed) const;
    void OnConfirmBtnClick();
    void Answer(bool isConfirmed);

    engine::Ref<engine::Label> _title, _confirmLabel, _starsCount, _lvlCount, _lvlLabel, _hardCount, _okLabel;
    engine::Ref<engine::InputField> _inputField;
    engine::Ref<SimpleTextButton> _confirmBtn;
    std::vector<std::string> _confirmationDictionary;
    std::function<void(bool)> _callback;
};

VersionAlertWindow& OpenVersionAlertWindow(const game::shared::InitControlData& responseControl,
                                           const game::player::PlayerData& data, std::function<void(bool)> callback,
                                           bool useQueue = false);

int HardCurrencyOf(const game::player::PlayerData& data);  // the keys in that document; 0 if it has no entry for them

}  // namespace ui

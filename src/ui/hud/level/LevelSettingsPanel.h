#pragma once
#include "ui/components/IconButton.h"
#include "ui/framework/HintPopup.h"
#include "ui/framework/Panel.h"

namespace ui {

// A gear that unfolds three buttons: sounds, music, and the way out of the level.
class LevelSettingsPanel final : public Panel {
public:
    void Load() override;
    void AttachListeners() override;
    void Clear() override { Fold(); }
    void Fields(engine::FieldList& list) override;

    Event<> OnUnfolded;  // over what else may stand there

    static void Leave();  // the level, if the player confirms it

private:
    void PlayHideChildren() override { Fold(); }
    void OnSettingsClick();
    void Unfold();
    void Fold();
    void ChooseSprites();

    engine::Ref<IconButton> _settingsButton, _soundsButton, _musicButton, _exitButton;
    engine::Ref<engine::OpacityGroup> _buttonsOpacityGroup;
    engine::Ref<HintOnPointer> _settingsHint, _soundsHint, _musicHint, _exitHint;
    engine::SpritePtr _soundEnabledSprite, _soundDisabledSprite, _musicEnabledSprite, _musicDisabledSprite;
    bool _isUnfolded = false;
};

}  // namespace ui

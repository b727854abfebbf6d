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
    void Clear() override { FoldAtOnce(); }
    void Fields(engine::FieldList& list) override;

    Event<> OnShowingSubsettings;  // told when the buttons unfold, over whatever else stands there
    Event<> OnHidingSubsettings;

    void HideSubSettings();  // folds them, if they are there
    static void Leave();     // leaves the level, if the player confirms it

private:
    enum class SubSettingsState { showing, show, hidding, hide };
    using Buttons = std::array<engine::Ref<IconButton>, 3>;

    void PlayHideChildren() override { FoldAtOnce(); }
    // The folded buttons, in the order in which they come up.
    Buttons SubSettings() const { return {_soundsButton, _musicButton, _exitButton}; }
    void OnSettingsClick();
    void ShowSubSettings();
    void FoldAtOnce();
    void ChooseSprites();

    engine::Ref<IconButton> _settingsButton, _soundsButton, _musicButton, _exitButton;
    engine::Ref<engine::OpacityGroup> _buttonsOpacityGroup;
    engine::Ref<HintOnPointer> _settingsHint, _soundsHint, _musicHint, _exitHint;
    engine::SpritePtr _soundEnabledSprite, _soundDisabledSprite, _musicEnabledSprite, _musicDisabledSprite;
    SubSettingsState _subSettingsState = SubSettingsState::hide;
};

}  // namespace ui

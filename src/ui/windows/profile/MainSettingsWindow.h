#pragma once
#include "engine/scene/Fields.h"
#include "ui/components/IconButton.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// Sound, music and the team's chat, the way to the languages and to help, and what support asks for: version and
// number.
class MainSettingsWindow final : public Window {
public:
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    struct BtnDesign {
        engine::SpritePtr enabled, disabled;
        RECORD_FIELDS(enabled, disabled)
    };
    void AttachListeners() override;
    void BeginShow() override;
    void ShowSwitches();

    engine::Ref<engine::Label> _title, _uid, _version, _library;
    engine::Ref<SimpleTextButton> _signInFBButton, _signOutFBButton, _languageButton, _helpButton, _chatButton;
    engine::Ref<IconButton> _soundSettingsBtn, _musicSettingsBtn;
    BtnDesign _soundBtnDesign, _musicDesignBtn;
};

MainSettingsWindow& OpenSettingsWindow(bool useQueue = true, engine::Object* opener = nullptr);

}  // namespace ui

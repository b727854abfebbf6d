#pragma once
#include <string>

#include "engine/scene/Template.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// A language of the game, by its own name. Another one than the player's makes the whole game anew.
class LanguageButton final : public engine::Component {
public:
    void Load(std::string key, const std::string& name, core::Action close);
    void Fields(engine::FieldList& list) override;

private:
    void OnClick();

    engine::Ref<SimpleTextButton> _button;
    engine::Ref<engine::Object> _chosen;  // marks the player's language
    std::string _lang;
    core::Action _callback;
    Subscription _click;
};

class LanguageSettingsWindow final : public Window {
public:
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _title;
    engine::Ref<engine::Object> _gridLayoutGroup;
    std::shared_ptr<const engine::Template> _languageButton;
};

LanguageSettingsWindow& OpenLanguageSettingsWindow(bool useQueue = true, engine::Object* opener = nullptr);

}  // namespace ui

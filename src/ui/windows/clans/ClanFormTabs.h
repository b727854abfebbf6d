#pragma once
#include "ui/components/IconButton.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/people/ClanEmblem.h"
#include "ui/windows/clans/ClanTab.h"

namespace ui {

// What a clan is to look like and who may join: the same for a new one and for one that is there.
class ClanFormTab : public ClanTab {
public:
    void Load(const IWindowArgs& args) override;
    void UpdateMain() override;  // keeps what is chosen, not typed
    void Fields(engine::FieldList& list) override;

protected:
    using ClanForm = TabsSaveStruct::ClanForm;
    using InputType = TabsSaveStruct::InputType;
    virtual ClanForm& Form() const = 0;
    virtual int LevelForNoText() const { return Form().RequiredLevel; }
    virtual engine::InputField* FieldOf(InputType type) const;

    void Enabled() override;
    void AttachListeners() override;
    void KeepInput(engine::InputField& field, InputType type);
    static std::string DeviceLanguage();  // the language of the device by its English name, such as "English"

private:
    void OnLevelTyped(const std::string& text);
    void ChangeLevel(int by);

    engine::Ref<engine::Label> _descriptionLabel, _descriptionPlaceholder, _requiredLvlLabel, _commandTypeLabel,
        _commandTypeValue, _clanNameLabel;
    engine::Ref<engine::InputField> _descriptionValue, _requiredLvlValue;
    engine::Ref<IconButton> _leftMinLevelButton, _rightMinLevelButton, _leftPrivacyButton, _rightPrivacyButton;
    engine::Ref<SimpleTextButton> _selectIconBtn;
    engine::Ref<ClanEmblem> _emblem;
};

// Founds a clan, for keys.
class ClansCreateTab final : public ClanFormTab {
public:
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    ClanForm& Form() const override { return SaveStruct().CreateClanTabSaveStruct; }
    int LevelForNoText() const override { return 1; }
    engine::InputField* FieldOf(InputType type) const override;
    void Enabled() override;
    void AttachListeners() override;
    void OnCreateClanClick();

    engine::Ref<engine::Label> _createClanLabel, _clanNamePlaceholder, _priceLabel, _verCreateLabel, _horCreateLabel;
    engine::Ref<engine::InputField> _clanNameValue;
    engine::Ref<SimpleTextButton> _createBtn;
};

// The clan's settings, for the head and the deputies.
class SettingsTab final : public ClanFormTab {
public:
    void Load(const IWindowArgs& args) override;
    void UpdateData() override;
    void Fields(engine::FieldList& list) override;

private:
    ClanForm& Form() const override;
    void Enabled() override;
    void AttachListeners() override;
    void OnSaveClanClick();

    engine::Ref<engine::Label> _settingsLabel, _clanName, _membersLabel;
    engine::Ref<SimpleTextButton> _saveButton, _changeMembersButton;
};

}  // namespace ui

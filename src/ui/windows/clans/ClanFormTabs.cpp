/*
 * Runs the two forms that describe a clan: one founds a new clan, the other changes the one the
 * player is in. What is typed or chosen goes at once into a ClanForm in the save struct, not into
 * the tab, and Enabled writes it back into the fields, so a tab that is built again loses nothing.
 * The derived tabs supply that form through Form() and run the base's Load, Enabled and
 * AttachListeners before their own additions. Sending is bracketed by BeginSending and EndSending
 * on the window, to which the answer is tied as well.
 */
#include "ui/windows/clans/ClanFormTabs.h"

#include "base/Text.h"
#include "core/device/OperatingSystem.h"
#include "engine/device/OnlineStatus.h"
#include "engine/scene/Fields.h"
#include "game/library/ControlLibrary.h"
#include "game/library/LocaleLibrary.h"
#include "game/player/Player.h"
#include "game/player/resources/MoneyController.h"
#include "game/shared/NameOf.h"
#include "ui/components/people/TypedLabel.h"
#include "ui/windows/alerts/InternetAlertWindow.h"
#include "ui/windows/clans/ClanGeraldWindow.h"
#include "ui/windows/clans/ClanMembersWindow.h"
#include "ui/windows/screen/WaitingOverlays.h"
#include "ui/windows/shop/BankWindow.h"

namespace ui {

COMPONENT_FIELDS(ClanFormTab, ClanTab, _descriptionLabel, _descriptionPlaceholder, _requiredLvlLabel, _commandTypeLabel,
                 _commandTypeValue, _clanNameLabel, _descriptionValue, _requiredLvlValue, _leftMinLevelButton,
                 _rightMinLevelButton, _leftPrivacyButton, _rightPrivacyButton, _selectIconBtn, _emblem)
COMPONENT(ClansCreateTab, ClanFormTab, _createClanLabel, _clanNamePlaceholder, _priceLabel, Optional(_verCreateLabel),
          Optional(_horCreateLabel), _clanNameValue, _createBtn)
COMPONENT(SettingsTab, ClanFormTab, _settingsLabel, _clanName, _membersLabel, _saveButton, _changeMembersButton)

// ---- What both have

void ClanFormTab::Load(const IWindowArgs&) {
    const auto& texts = Locale().createClan;
    _clanNameLabel->SetText(texts.clanName);
    _descriptionLabel->SetText(texts.description);
    _descriptionPlaceholder->SetText(texts.descriptionPlaceholder);
    _requiredLvlLabel->SetText(texts.requiredLvl);
    _commandTypeLabel->SetText(texts.commandType);
    _selectIconBtn->SetText(texts.selectIconButton);
    _descriptionValue->SetLimit(game::library::ControlLibrary::Instance()->Client()->clanDescriptionLimit);
}

// Null means that no field of this tab was being edited. ClansCreateTab adds the name, which only
// it lets the player type.
engine::InputField* ClanFormTab::FieldOf(InputType type) const {
    if (type == InputType::Description) return _descriptionValue.Get();
    return type == InputType::Lvl ? _requiredLvlValue.Get() : nullptr;
}

void ClanFormTab::Enabled() {
    // A copy, as the fields' listeners write into the same form: setting up one field could
    // otherwise change what is still to be put back.
    const ClanForm kept = Form();
    ClanTab::Enabled();
    _descriptionValue->SetText(kept.ClanDescription);
    _requiredLvlValue->SetText(std::to_string(kept.RequiredLevel));
    UpdateMain();
    // Selects the field that was in use again, so that the player can go on typing.
    if (engine::InputField* field = FieldOf(kept.Editing)) field->Select();
}

// Shows only what is chosen with buttons. The text fields are left alone, so an update does not
// disturb typing.
void ClanFormTab::UpdateMain() {
    const auto& texts = Locale().createClan;
    _commandTypeValue->SetText(Form().IsPrivate ? texts.teamTypeClosed : texts.teamTypeOpened);
    _emblem->Show(Form().GeraldId);
}

// Remembers in the form which field is being edited, for Enabled to select again; the end of
// editing clears it.
void ClanFormTab::KeepInput(engine::InputField& field, InputType type) {
    listeners += field.OnSelect.Add([this, type] { Form().Editing = type; });
    listeners += field.OnEndEdit.Add([this](const auto&) { Form().Editing = InputType::None; });
}

void ClanFormTab::AttachListeners() {
    KeepInput(*_descriptionValue, InputType::Description);
    KeepInput(*_requiredLvlValue, InputType::Lvl);
    listeners += _descriptionValue->OnChanged.Add([this](const std::string& text) { Form().ClanDescription = text; });
    listeners += _requiredLvlValue->OnChanged.Add([this](const std::string& text) { OnLevelTyped(text); });
    listeners += _leftMinLevelButton->OnClick.Add([this](auto&) { ChangeLevel(-1); });
    listeners += _rightMinLevelButton->OnClick.Add([this](auto&) { ChangeLevel(1); });
    // There are only two values, so left and right do the same: both flip it.
    for (const auto& button : {_leftPrivacyButton, _rightPrivacyButton})
        listeners += button->OnClick.Add([this](auto&) {
            Form().IsPrivate = !Form().IsPrivate;
            UpdateMain();
        });
    // The other window covers this one, and the screen may turn meanwhile.
    listeners += _selectIconBtn->OnClick.Add([this](auto&) {
        OpenClanGeraldWindow(While(this,
                                   [this](int id) {
                                       // An id below 1 is not kept: 0 becomes 1.
                                       Form().GeraldId = std::max(id, 1);
                                       Base().RedrawTab();
                                   }),
                             false);
    });
}

// Typing 12 keeps 12. A number below 1, such as 0, becomes 1 and is written back. Text that gives
// no number falls back to LevelForNoText: 1 for a new clan, the level held so far in the settings.
void ClanFormTab::OnLevelTyped(const std::string& text) {
    const auto number = text::ToNumber<int>(text);
    if (number && *number > 0) {
        Form().RequiredLevel = *number;
        return;
    }
    Form().RequiredLevel = number ? 1 : LevelForNoText();
    // Changing the text calls this method again through OnChanged. That ends because the level
    // written is at least 1 and takes the first branch, so LevelForNoText must not return less.
    _requiredLvlValue->SetText(std::to_string(Form().RequiredLevel));
}

void ClanFormTab::ChangeLevel(int by) {
    // One more than the largest int would overflow.
    if (by > 0 && Form().RequiredLevel == std::numeric_limits<int>::max()) return;
    // Only the text is set: OnChanged passes it to OnLevelTyped, which stores it in the form. At
    // level 1, a step of -1 gives 0, which is raised to 1.
    _requiredLvlValue->SetText(std::to_string(std::max(Form().RequiredLevel + by, 1)));
}

std::string ClanFormTab::DeviceLanguage() { return core::OperatingSystem::LanguageName("English"); }

// ---- A new one

void ClansCreateTab::Load(const IWindowArgs& args) {
    ClanFormTab::Load(args);
    const auto& texts = Locale().createClan;
    _createClanLabel->SetText(texts.title);
    _clanNamePlaceholder->SetText(texts.clanNamePlaceholder);
    _createBtn->SetText(texts.createButton);
    if (_verCreateLabel) _verCreateLabel->SetText(texts.createVer);
    if (_horCreateLabel) _horCreateLabel->SetText(texts.createHor);
    _priceLabel->SetText(std::to_string(game::library::ControlLibrary::Instance()->Client()->clan.createPrice));
    _clanNameValue->SetLimit(static_cast<int>(game::shared::LongestClanName));
}

engine::InputField* ClansCreateTab::FieldOf(InputType type) const {
    return type == InputType::Name ? _clanNameValue.Get() : ClanFormTab::FieldOf(type);
}

void ClansCreateTab::Enabled() {
    // Read before the base sets up the tab, since the name's listener writes into the same form.
    const std::string name = Form().ClanName;
    ClanFormTab::Enabled();
    _clanNameValue->SetText(name);
}

void ClansCreateTab::AttachListeners() {
    ClanFormTab::AttachListeners();
    KeepInput(*_clanNameValue, InputType::Name);
    listeners += _clanNameValue->OnChanged.Add([this](const std::string& text) { Form().ClanName = text; });
    listeners += _createBtn->OnClick.Add([this](auto&) { OnCreateClanClick(); });
}

void ClansCreateTab::OnCreateClanClick() {
    if (Clans().InClan()) return;  // its page is on its way
    // Money, connection and name are checked in this order, and all before BeginSending, because
    // after that only the answer calls EndSending.
    const int price = game::library::ControlLibrary::Instance()->Client()->clan.createPrice;
    if (!game::player::Player::Instance()->Money()->HasEnough(game::shared::HardCurrency, price))
        return OpenBankWindow({}, {}, false);
    if (!engine::OnlineStatus::Instance()->IsOnline()) return PopupAt(*_createBtn, NoInternet());
    if (text::Trim(Form().ClanName).empty()) return PopupAt(*_createBtn, Locale().createClan.emptyNamePopup);
    if (!Base().BeginSending()) return;
    game::server::ClanCreateRequest::RequestData wanted;
    wanted.title = text::Trim(Form().ClanName);
    wanted.description = Form().ClanDescription;
    wanted.language = DeviceLanguage();
    wanted.icon = Form().GeraldId;
    wanted.minLevel = Form().RequiredLevel;
    wanted.private_ = Form().IsPrivate;
    _createBtn->Lock();
    // Tied to the window, not to the tab: the tab may be built again while the request is out, and
    // the window must still leave its sending state. The button may be gone by then, so it is
    // tested before each use.
    auto onAnswer = While(&Base(), [&window = Base(), button = _createBtn](const auto& result) {
        window.EndSending();
        if (button) button->Unlock();
        if (Clans().InClan()) return;  // its page comes by itself
        const auto locale = game::library::LocaleLibrary::Instance()->Locale();
        if (button) PopupAt(*button, result.IsUnheard() ? NoInternet() : locale->panels.clan.createClan.wrongDataPopup);
    });
    // The keys are taken with the answer: nobody may spend them meanwhile.
    Clans().CreateClan(wanted, WhileClockRuns(std::move(onAnswer)));
}

// ---- One that is there

void SettingsTab::Load(const IWindowArgs& args) {
    ClanFormTab::Load(args);
    _settingsLabel->SetText(Locale().clanSettings.title);
    _saveButton->SetText(Locale().settings.saveBtn);
    _changeMembersButton->SetText(Locale().clanSettings.membersBtn);
}

// Filled from the clan at the first call and then kept, so later news of the clan does not
// overwrite what the player is changing. A level or icon of 0 becomes 1; for the level,
// OnLevelTyped counts on that.
TabsSaveStruct::ClanForm& SettingsTab::Form() const {
    auto& form = SaveStruct().SettingsClanTabSaveStruct;
    if (!form) {
        form = ClanForm();
        if (const auto& clan = Clans().CurrentClan())
            form = ClanForm{clan->title, clan->description, std::max(clan->minLevel, 1), std::max(clan->icon, 1),
                            clan->private_};
    }
    return *form;
}

void SettingsTab::Enabled() {
    ClanFormTab::Enabled();
    UpdateData();
}

void SettingsTab::AttachListeners() {
    ClanFormTab::AttachListeners();
    listeners += _saveButton->OnClick.Add([this](auto&) { OnSaveClanClick(); });
    listeners += _changeMembersButton->OnClick.Add([](auto&) { OpenClanMembersWindow(false); });
    // The update is put off, so by the time it runs the tab may have stopped or the player may
    // have left the clan. Both are tested then, not now.
    listeners += Clans().OnClanUpdated.Add([this](const auto*, const auto&) {
        core::Juggler::Invoke(this, 0, [this] {
            if (IsRunning() && Clans().InClan()) UpdateData();
        });
    });
}

void SettingsTab::UpdateData() {
    // Without a clan there is nothing to show here, so the window takes over. The lines below read
    // CurrentClan without a test of their own.
    if (!Clans().InClan()) return Base().UpdateData();
    const Clan& clan = *Clans().CurrentClan();
    ShowName(*_clanName, game::shared::ClanNameOf(clan.title));
    _membersLabel->SetText(Locale().clanSettings.members + OfMostMembers(clan.membersCount));
    // With fewer than 2 members there is nobody else to manage.
    clan.members.size() < 2 ? _changeMembersButton->Lock() : _changeMembersButton->Unlock();
}

void SettingsTab::OnSaveClanClick() {
    if (!engine::OnlineStatus::Instance()->IsOnline()) {
        TellNoInternet();
        return;
    }
    if (!Base().BeginSending()) return;
    _saveButton->Lock();
    // The name is not among the settings sent; this tab only shows it.
    const game::server::ClanChangeSettingsRequest::RequestData wanted{.description = Form().ClanDescription,
                                                                      .icon = Form().GeraldId,
                                                                      .minLevel = Form().RequiredLevel,
                                                                      .language = DeviceLanguage(),
                                                                      .private_ = Form().IsPrivate};
    // The answer belongs to the window here too. The button is unlocked before ShowTab, which may
    // replace the tab that holds it.
    Clans().ChangeSettings(wanted, While(&Base(), [&window = Base(), button = _saveButton](const auto& result) {
                               window.EndSending();
                               if (button) button->Unlock();
                               if (result.HasAnswered()) return window.ShowTab(ClanWindowTabType::Team);
                               if (button) PopupAt(*button, NoInternet());
                           }));
}

}  // namespace ui

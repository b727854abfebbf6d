/*
 * Shows the player's own profile and lets him edit his name there. Load fills in the texts,
 * boosters and clan, while BeginShow sets up the name field. The state of an edit, a flag and the
 * text so far, lives in the root window and not here, so BeginShow can take up an edit that was
 * under way. An edit ends either in the field itself or through Close, and both ways lead to
 * OnEndEdit, which hands the name to the controller.
 */
#include "ui/windows/profile/ProfileWindow.h"

#include "core/util/InternetChecker.h"
#include "engine/scene/Fields.h"
#include "game/assets/GameAssetsController.h"
#include "game/library/shop/BoostLibrary.h"
#include "game/library/texts/ProfileTexts.h"
#include "game/meta/clans/ClanController.h"
#include "game/meta/profile/MyDataController.h"
#include "game/player/Player.h"
#include "game/player/progress/LevelController.h"
#include "game/player/resources/BoostsController.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/components/level/BoostItem.h"
#include "ui/windows/alerts/InternetAlertWindow.h"
#include "ui/windows/clans/ClansWindow.h"
#include "ui/windows/profile/FramesWindow.h"
#include "ui/windows/profile/StatuesWindow.h"

namespace ui {

using game::library::BoostLibrary;
using game::meta::MyDataController;
using game::player::Player;
using services::GameAnalyticsController, services::ProfileMetaData;

COMPONENT(ProfileBaseWindow)
COMPONENT(ProfileWindow, Window, _title, _level, _levelCount, _stars, _starsCount, _clanJoinDescription, _boundHint,
          _inputField, _inputBackground, _statuesBtn, _clanJoinBtn, _editNameBtn, _clanBlockBtn, _chooseFrameBtn,
          _boostItem, _content, _clan, _clanJoinPanel)

void ProfileWindow::Load(const IWindowArgs&) {
    MyDataController::Instance()->TryStoreDefaultName();
    _inputField->SetLimit(MyDataController::LONGEST_NAME);
    SetTexts();
    LoadBoosts();
    LoadClan();
}

void ProfileWindow::SetTexts() {
    const auto& texts = Texts<game::library::ProfileTexts>().profile;
    auto& levels = *Player::Instance()->Levels();
    _title->SetText(texts.title);
    _level->SetText(texts.level);
    _stars->SetText(texts.stars);
    _statuesBtn->SetText(texts.collectionButton);
    _boundHint->SetText(texts.boundHint);
    _clanJoinDescription->SetText(texts.clanJoinDescription);
    _clanJoinBtn->SetText(texts.clanJoinBtn);
    _levelCount->SetText(std::to_string(levels.CurrentLevelOrder()));
    _starsCount->SetText(std::to_string(levels.TotalStarsCount()));
}

void ProfileWindow::LoadBoosts() {
    for (const auto& owned : Player::Instance()->Boosts()->GetBoosts()) {
        const auto boost = BoostLibrary::Instance()->GetItem(owned.id);
        // Leaves out boosters that the library doesn't know, those the player has run out of, and
        // the extra turns. The null check must come first, as the image path is read from the
        // library's item below.
        if (!boost || owned.count < 1 || owned.id == BoostLibrary::EXTRA_TURNS_ON_LEVEL) continue;
        _boostItem->Instantiate(*_content).Get<BoostItem>()->Load(
            owned.count, game::assets::GameAssetsController::Instance()->GetSpriteFromAtlasByName("BoostsAtlas",
                                                                                                  boost->ImagePath()));
    }
}

void ProfileWindow::AttachListeners() {
    // The statues window gets a callback that closes this profile; While ties it to this window,
    // which may be gone before it is called.
    listeners += _statuesBtn->OnClick.Add(
        [this](auto&) { OpenStatuesWindow(false, &_statuesBtn->object, While(this, [this] { Close(); })); });
    listeners += _chooseFrameBtn->OnClick.Add([this](auto&) {
        HideHintPopup();
        GameAnalyticsController::LogEvent(ProfileMetaData({.status = "frame"}));
        OpenFramesWindow(false, &_chooseFrameBtn->object);
    });
    listeners += _clanBlockBtn->OnClick.Add([this](auto&) { OpenClans(); });
    listeners += _clanJoinBtn->OnClick.Add([this](auto&) { OpenClans(); });
    listeners += _editNameBtn->OnClick.Add([this](auto&) {
        // The shown text is stored before the edit starts, because OnChanged reports only what is
        // typed afterwards. Otherwise an edit resumed before the first key would bring back an
        // older text.
        Name().progressName = _inputField->Text();
        EditName(true);
        _inputField->SelectAll();
    });
    listeners += _inputField->OnChanged.Add([this](const std::string& typed) { Name().progressName = typed; });
    listeners += _inputField->OnEndEdit.Add([this](const std::string& typed) { OnEndEdit(typed); });
}

// ---- The name

TypedNameWindow& ProfileWindow::Name() { return dynamic_cast<TypedNameWindow&>(Root()); }

void ProfileWindow::BeginShow() {
    Window::BeginShow();
    const bool edits = Name().setNameInProgress;
    // The unfinished text goes in before EditName selects the field. Without an edit under way the
    // controller's name is shown.
    _inputField->SetText(edits ? std::string(Name().progressName) : MyDataController::Instance()->ShownName());
    EditName(edits);
}

// The one place that switches between reading and editing, so the flag, the button, the field and
// its background stay in step. The background is hidden by its alpha: 1 while editing, 0
// otherwise.
void ProfileWindow::EditName(bool edits) {
    Name().setNameInProgress = edits;
    edits ? _editNameBtn->Lock() : _editNameBtn->Unlock();
    _inputField->SetInteractive(edits);
    _inputBackground->SetColor(engine::Color{1, 1, 1, edits ? 1.f : 0.f});
    if (edits) _inputField->Select();
}

void ProfileWindow::OnEndEdit(const std::string& typed) {
    // The field's own event and Close may both end the same edit. EditName clears the flag before
    // it locks the field, so a second call returns here and the name is stored once.
    if (!Name().setNameInProgress) return;
    EditName(false);
    MyDataController::Instance()->SetTypedName(typed);
    // Shows the name as the controller now gives it, which replaces the raw text that was typed.
    _inputField->SetText(MyDataController::Instance()->ShownName());
}

void ProfileWindow::Close() {
    OnEndEdit(_inputField->Text());
    Window::Close();
}

// ---- The team

void ProfileWindow::LoadClan() {
    const auto& clans = *game::meta::ClanController::Instance();
    // The clan's block and the invitation to join exclude each other, and the current clan is
    // dereferenced only when there is one.
    _clanBlockBtn->object.SetActive(clans.InClan());
    _clanJoinPanel->SetActive(!clans.InClan());
    if (clans.InClan()) _clan->Show(*clans.CurrentClan(), Player::Instance()->Settings().Id());
}

void ProfileWindow::OpenClans() {
    if (!core::InternetChecker::IsConnectionAvailable()) return TellNoInternet();
    // Close also stores a name that is still being typed, so going to the clans doesn't lose it.
    // Without a connection the function has returned above, and the edit goes on.
    Close();
    OpenClansWindow({}, false);
}

ProfileWindow& OpenProfileWindow(bool useQueue, engine::Object* opener) {
    GameAnalyticsController::LogEvent(ProfileMetaData({.status = "open"}));
    return GameWindowManager::OpenWindow<ProfileWindow>("ProfileWindow", IWindowArgs(), useQueue, opener);
}

}  // namespace ui

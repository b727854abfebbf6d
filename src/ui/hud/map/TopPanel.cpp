/*
 * Shows leaderboards of players, clans and friends, and lets friends be removed. A tap on a tab or
 * place changes the shared choice, ChosenBoard turns it into a board, and ShowBoard asks the
 * controller for it and fills the list with what is there already. An answer comes through
 * OnAnswer and fills it again. _shown holds the rows that the scroll reads by index, so it has to
 * be set before the scroll learns the new count.
 */
#include "ui/hud/map/TopPanel.h"

#include "base/Text.h"
#include "engine/device/OnlineStatus.h"
#include "engine/scene/Fields.h"
#include "game/library/LocaleLibrary.h"
#include "game/library/texts/AlertTexts.h"
#include "game/library/texts/SocialTexts.h"
#include "game/meta/clans/ClanController.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/components/people/TypedLabel.h"
#include "ui/framework/TextPopup.h"
#include "ui/hud/PanelSet.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/alerts/ConfirmWindow.h"
#include "ui/windows/alerts/InternetAlertWindow.h"
#include "ui/windows/clans/ClanInfoWindow.h"
#include "ui/windows/profile/OtherPlayerProfileWindow.h"
#include "ui/windows/screen/WaitingOverlays.h"
#include "ui/windows/social/FriendInviteWindow.h"

namespace ui {

using game::library::LocaleLibrary;
using game::meta::TopController;
using Tab = TopPanel::TopPanelTabType;

COMPONENT(TopItem, Component, _rank, _topRank, _name, _clanName, _starsCount, _currentLevel, _rankImage, _rankDesign,
          _emblem, _noClanImage, _level, _button, _removeBtn)
COMPONENT(TopPanel, SubPanel, _title, _friendsLabel, _playersBtn, _clansBtn, _friendsBtn, _worldBtn, _countryBtn,
          _friendsInviteBtn, _scroll, _loading, _cat)

// What was looked at last: the same in the panels for an upright and for a lying screen.
static struct {
    Tab tab = Tab::Playes;
    bool isLocal[3] = {};  // for each tab; friends are of no place
} choice;
// A reference, so ChoosePlace can write through it; it means the tab chosen now, and a tab keeps
// its own place while others are looked at.
static bool& IsLocal() { return choice.isLocal[static_cast<size_t>(choice.tab)]; }

static TopController::Board ChosenBoard() {
    using Board = TopController::Board;
    if (choice.tab == Tab::Friends) return Board::Friends;
    if (choice.tab == Tab::Clans) return IsLocal() ? Board::ClansCountry : Board::ClansWorld;
    return IsLocal() ? Board::PlayersCountry : Board::PlayersWorld;
}

static void LogTop(const char* status, const char* tab = "") {
    services::GameAnalyticsController::LogEvent(services::LeaderBoardMetaData({.status = status, .tab = tab}));
}

// ---- A row

static void ShowClanOf(const TopItem::Entry& entry, engine::Vec3 row) {
    // The row's position is taken by value, as the answer comes later and the row may show another
    // entry by then.
    game::meta::ClanController::Instance()->FindClan(
        entry.id, WhileWaiting([row](const auto& result) {
            if (result.HasData() && result.data.id > 0) {
                LogTop("team");
                return OpenClanInfoWindow(result.data, true, false);
            }
            if (result.IsUnheard()) return ShowTextPopup(row, NoInternet());
            const auto& texts = game::library::Texts<game::library::AlertTexts>()->alert;
            OpenAlertWindow(texts.title, texts.somethingDescription, texts.btn);
        }));
}

void TopItem::Load(const Entry& entry, int index, core::Action onRemove) {
    // Level 0 marks a clan. With 3 rank designs, index 2 shows its 3 on a picture, and index 3
    // shows a plain 4.
    const bool isTop = index < static_cast<int>(_rankDesign.size()), isClan = entry.level == 0;
    _rankImage->object.SetActive(isTop);
    _rank->object.SetActive(!isTop);
    if (isTop) _rankImage->SetSprite(_rankDesign[static_cast<size_t>(index)]);
    (isTop ? _topRank : _rank)->SetText(std::to_string(index + 1));
    ShowName(*_name, entry.name);
    ShowName(*_clanName, entry.clanName);
    _starsCount->SetText(std::to_string(entry.stars));
    _currentLevel->SetText(std::to_string(entry.level));
    _level->SetActive(!isClan);
    // A clan shows its emblem even with icon 0; a player with icon 0 gets the picture for no clan.
    _emblem->object.SetActive(entry.icon > 0 || isClan);
    // Reads what the line above has just set, so the two must stay in this order.
    _noClanImage->SetActive(!_emblem->object.ActiveSelf());
    if (entry.icon > 0 || isClan) _emblem->Show(entry.icon);
    // The entry is copied, since Fill replaces the list it comes from while the row's handler
    // lives on.
    _click = _button->OnClick.Add([this, entry, isClan](auto&) {
        isClan ? ShowClanOf(entry, object.transform.WorldPosition()) : TryOpenOtherPlayerProfileWindow(entry.id);
    });
    _removeBtn->object.SetActive(onRemove != nullptr);
    // Assigning nullptr drops the handler that the row may have had as a friend's.
    _removing = onRemove ? _removeBtn->OnClick.Add([onRemove](auto&) { onRemove(); }) : nullptr;
}

// ---- The panel

void TopPanel::Load() {
    const auto locale = LocaleLibrary::Instance()->Locale();
    const auto& texts = locale->panels.leaders;
    _title->SetText(locale->panels.gamePanel.topHint);
    _friendsLabel->SetText(texts.playWithFriends);
    _playersBtn->SetText(texts.players);
    _clansBtn->SetText(texts.team);
    _friendsBtn->SetText(texts.friends);
    _worldBtn->SetText(texts.worldButton);
    _countryBtn->SetText(texts.countryButton);
    _friendsInviteBtn->SetText(texts.inviteButton);
}

void TopPanel::AttachListeners() {
    SubPanel::AttachListeners();
    listeners += _scroll->OnFill.Add([this](int index, engine::Object& row) {
        const TopItem::Entry& entry = _shown[static_cast<size_t>(index)];
        core::Action remove;
        // On the other tabs the action stays empty, and the row hides its remove button.
        if (choice.tab == Tab::Friends) remove = [this, entry] { Remove(entry); };
        row.Get<TopItem>()->Load(entry, index, std::move(remove));
    });
    for (auto& [button, tab] :
         {std::pair(_playersBtn, Tab::Playes), std::pair(_clansBtn, Tab::Clans), std::pair(_friendsBtn, Tab::Friends)})
        listeners += button->OnClick.Add([this, tab = tab](auto&) { Choose(tab); });
    listeners += _worldBtn->OnClick.Add([this](BaseButton& button) { ChoosePlace(button, false); });
    listeners += _countryBtn->OnClick.Add([this](BaseButton& button) { ChoosePlace(button, true); });
    listeners += _friendsInviteBtn->OnClick.Add([](auto&) { OpenFriendInviteWindow(); });
    listeners += TopController::Instance()->OnAnswer.Add([this](Board board) {
        // An answer for a board no longer chosen, or for a panel that isn't there, is passed over;
        // Show fills the list itself.
        if (board == ChosenBoard() && IsThere(*this)) Fill();
    });
}

// Without a network there is nothing to see; an open one can be closed all the same.
void TopPanel::OnStateChanged(bool newState) {
    if (!newState || engine::OnlineStatus::Instance()->IsOnline()) return SubPanel::OnStateChanged(newState);
    ShowBtn().ChangeState(true, true);
    OpenInternetAlertWindow();
}

void TopPanel::Show() {
    SubPanel::Show();
    // The twin for the other screen position may have changed the choice meanwhile.
    ShowBoard();
}

void TopPanel::RecordTab() {
    // Indexed by the tab's number, so the order must be that of TopPanelTabType.
    constexpr const char* Tabs[] = {"players", "teams", "friends"};
    LogTop("tab", Tabs[static_cast<size_t>(choice.tab)]);
}

void TopPanel::Choose(Tab tab) {
    // Set first, as RecordTab and ShowBoard both read it.
    choice.tab = tab;
    RecordTab();
    ShowBoard();
}

void TopPanel::ChoosePlace(BaseButton& button, bool local) {
    if (!engine::OnlineStatus::Instance()->IsOnline()) return PopupAt(button, NoInternet());
    // The old place comes back from exchange: going from world to country it is false, which
    // differs from true, so the change is logged; a second tap gives true and logs nothing.
    if (std::exchange(IsLocal(), local) != local) LogTop("geo", local ? "country" : "world");
    ShowBoard();
}

void TopPanel::ShowBoard() {
    (choice.tab == Tab::Playes ? _playersBtn : choice.tab == Tab::Clans ? _clansBtn : _friendsBtn)->Click();
    const bool isFriends = choice.tab == Tab::Friends;
    for (const auto& button : {_worldBtn, _countryBtn}) button->object.SetActive(!isFriends);
    for (engine::Object* part : {&_friendsInviteBtn->object, &_friendsLabel->object}) part->SetActive(isFriends);
    IsLocal() ? _worldBtn->Unlock() : _worldBtn->Lock();
    IsLocal() ? _countryBtn->Lock() : _countryBtn->Unlock();
    // Before Fill, which asks IsOnItsWay to choose between loading and the cat.
    TopController::Instance()->Get(ChosenBoard());
    Fill();
}

void TopPanel::Fill() {
    _shown = TopController::Instance()->Entries(ChosenBoard());
    _scroll->InitData(static_cast<int>(_shown.size()));
    const bool isOnItsWay = TopController::Instance()->IsOnItsWay(ChosenBoard());
    // An empty list shows either loading or the cat, never both; with rows, neither.
    _loading->SetActive(_shown.empty() && isOnItsWay);
    _cat->SetActive(_shown.empty() && !isOnItsWay);
}

void TopPanel::Remove(const TopItem::Entry& entry) {
    services::GameAnalyticsController::LogEvent(services::FriendsMetaData({.status = "delete"}));
    const auto& texts = game::library::Texts<game::library::SocialTexts>()->removeFriendConfirm;
    ConfirmWindow::ConfirmWindowArgs args;
    args.Title = texts.title;
    args.Description = text::Replace(texts.description, "{friendName}", entry.name);
    args.RedConfirmButton = true;
    // The id is copied, as the entry is only a reference here and the player confirms later.
    args.OnConfirmClick = While(this, [this, id = entry.id] {
        game::server::FriendRemoveRequest::Send(id)->Tell(this, [](const auto& result) {
            // The friends board is asked for again, and its answer redraws the list through
            // OnAnswer if that tab is still chosen.
            if (result.IsSuccess()) TopController::Instance()->Get(Board::Friends, {}, true);
            if (result.IsUnheard() && SubPanel::IsOneSeen()) TellNoAnswer();
        });
    });
    OpenConfirmWindow(args, false);
}

}  // namespace ui

/*
 * Runs the clans' window as one base with two twins, one for each way the screen is held. The base
 * keeps what they share: the active tab, the half-made input and whether the clan has come.
 * UpdateData asks the server, OnRefreshed swaps a tab that doesn't fit the player's rank, and the
 * twin in view shows the result. Clicks, refreshes and turns of the screen all end in
 * TrySetActiveTab, which puts one page away and brings up the next.
 */
#include "ui/windows/clans/ClansWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/ControlLibrary.h"
#include "game/library/LocaleLibrary.h"
#include "game/player/Player.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/windows/alerts/AlertWindow.h"

namespace ui {

using game::meta::ClanController;
using Tab = ClanWindowTabType;

COMPONENT(ClansBaseWindow)
COMPONENT(ClansWindow, Window, _title, _chatBtn, _findBtnInClan, _findBtnNotInClan, _clansBtn, _teamBtn, _createBtn,
          _inClanBlock, _notInClanBlock, _settingsTab, _clansListTab, _findClanTab, _chatTab, _teamTab, _clanCreateTab,
          _clanLocked, _loadingThrobber, _label, _beat, _level20, _toUnlock, _teams, _createOrJoin, _heartText,
          _chatText)

// ---- Both twins

void ClansBaseWindow::Load(const IWindowArgs& args) {
    OrientableWindow::Load(args);
    // Listened to here rather than in the twins, so that a change is followed once.
    listening += ClanController::Instance()->OnClanUpdated.Add(
        [this](const auto* before, const auto& now) { FollowClan(before, now); });
}

// Also when another window has covered this one, and the screen may have been turned meanwhile.
void ClansBaseWindow::BeginShow() { UpdateData(); }

ClansWindow& ClansBaseWindow::Seen() const { return dynamic_cast<ClansWindow&>(CurrentActiveWindow()); }

void ClansBaseWindow::UpdateData() {
    if (_loadCompleted) {  // only the very first answer is waited for
        CheckActiveTab();
        Seen().ShowCurrentTab();
    }
    // Numbers each request so that the latest alone counts. If a second starts before the first is
    // answered, the first comes back with 1, finds 2 and is dropped.
    const int refresh = ++_refreshes;
    const core::Action onDone = While(this, [this, refresh] {
        if (refresh == _refreshes) OnRefreshed();
    });
    if (_loadCompleted) return ClanController::Instance()->GetPlayerCurrentClan(onDone);
    constexpr int Offered = 20;
    const auto onOffer = [this, onDone](const auto& result) {
        // Goes first because it puts a page in view, and the check below asks whether that is the
        // list of clans.
        onDone();
        if (result.IsUnheard() && Seen().ClansListTab().object.Active()) TellNoAnswer();
    };
    ClanController::Instance()->GetPlayerCurrentClan();  // the answers come in this order
    ClanController::Instance()->GetRelevantGlobalClansToEnter(Offered, While(this, onOffer));
}

void ClansBaseWindow::OnRefreshed() {
    _loadCompleted = true;
    CheckActiveTab();
    Seen().ShowCurrentTab();
    // The hidden twin too, or its throbber would still turn once the screen does.
    for (Window* twin : {&VerticalWindow(), &HorizontalWindow()}) dynamic_cast<ClansWindow*>(twin)->HideThrobber();
}

static bool IsFor(Tab tab, int rank) {
    switch (tab) {
        case Tab::None: return false;
        case Tab::Clans:
        case Tab::Create:
        case Tab::FindNoClan: return rank == ClanController::NoClan;
        // A deputy who is made a plain member while on the settings falls out here, and
        // CheckActiveTab moves them to the chat.
        case Tab::Settings: return rank > ClanController::Member;
        default: return rank != ClanController::NoClan;
    }
}

void ClansBaseWindow::CheckActiveTab() {
    const int rank = ClanController::Instance()->PlayerRank();
    // None fits no rank, so a window that has no tab yet gets its first one here.
    if (!IsFor(_activeTabType, rank)) SetActiveTabType(rank == ClanController::NoClan ? Tab::Clans : Tab::Chat);
}

void ClansBaseWindow::SetActiveTabType(Tab type) {
    // Turning the screen keeps the type, and with it a half-written name; going to another tab
    // drops it.
    if (type != _activeTabType) _saveStruct = {};
    _activeTabType = type;
}

void ClansBaseWindow::ShowTab(Tab type) {
    if (type != _activeTabType) Seen().RecordTab(type);
    SetActiveTabType(type);
    Seen().ShowCurrentTab();
}

void ClansBaseWindow::RedrawTab() { Seen().RedrawTab(); }
void ClansBaseWindow::ShowAfterOrientation() { Seen().ShowCurrentTab(); }

// Somebody else may let the player in, exclude them or change their rank, while they look.
void ClansBaseWindow::FollowClan(const ClanController::Clan* before, const ClanController::Clan& now) {
    if (!_loadCompleted) return;
    // A clan id that goes from 0 to 12 means the player was let in, and 12 to 12 that something
    // within the clan changed: the window stays. From 12 to 0 they are out, and it closes with an
    // alert.
    if (!before || before->id <= 0 || now.id > 0)
        return core::Juggler::Invoke(this, 0, [this] {
            // The rank is read when the delayed call runs. A tab that still fits is left alone, so
            // the player isn't disturbed.
            if (IsFor(_activeTabType, ClanController::Instance()->PlayerRank())) return;
            CheckActiveTab();
            Seen().ShowCurrentTab();
        });
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    Close();
    OpenAlertWindow(locale->windows.alert.title, locale->panels.clan.playerHaveBeenKicked, locale->windows.alert.btn);
}

// ---- Each of them

static bool AreClansLocked() {
    const auto control = game::library::ControlLibrary::Instance()->Client();
    // The level of minJoinLevel itself is still locked: with 10, an order of 10 is locked and 11
    // is not.
    return game::player::Player::Instance()->CurrentLevelOrder() <= control->clan.minJoinLevel;
}

void ClansWindow::Load(const IWindowArgs& args) {
    for (const auto& tab : {_settingsTab, _clansListTab, _findClanTab, _chatTab, _teamTab, _clanCreateTab})
        tab->Load(args);
    WriteTexts();
    _clanLocked->SetActive(AreClansLocked());
    _loadingThrobber->SetActive(!AreClansLocked());
}

void ClansWindow::WriteTexts() {
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    const auto& texts = locale->panels.clan;
    const auto& locked = texts.clanLocked;
    _title->SetText(locale->windows.clans.title);
    const std::pair<TextBackgroundButton*, const std::string&> buttons[] = {
        {_chatBtn.Get(), texts.chat},         {_teamBtn.Get(), texts.team},
        {_findBtnInClan.Get(), texts.search}, {_findBtnNotInClan.Get(), texts.search},
        {_clansBtn.Get(), texts.clansBtn},    {_createBtn.Get(), texts.createBtn}};
    for (auto& [button, text] : buttons) button->SetText(text);
    const std::pair<engine::Label*, const std::string&> labels[] = {
        {_label.Get(), locked.title},         {_beat.Get(), locked.beat},
        {_level20.Get(), locked.level20},     {_toUnlock.Get(), locked.toUnlock},
        {_teams.Get(), locked.teams},         {_createOrJoin.Get(), locked.createOrJoin},
        {_heartText.Get(), locked.heartText}, {_chatText.Get(), locked.chatText}};
    for (auto& [label, text] : labels) label->SetText(text);
}

void ClansWindow::AttachListeners() {
    // Settings is missing because it shares its button with Team, and a click there means Team.
    for (const Tab type : {Tab::Chat, Tab::Team, Tab::Create, Tab::Clans, Tab::FindInClan, Tab::FindNoClan})
        listeners += PageOf(type).button->OnClick.Add([this, type](auto&) { OnTabClick(type); });
}

ClansWindow::Page ClansWindow::PageOf(Tab type) const {
    switch (type) {
        case Tab::Settings: return {_settingsTab, _teamBtn, nullptr};
        case Tab::Clans: return {_clansListTab, _clansBtn, nullptr};
        // Shares its page with FindNoClan; the two differ in the button, which stands in another
        // block, and in what is logged.
        case Tab::FindInClan: return {_findClanTab, _findBtnInClan, nullptr};
        case Tab::Chat: return {_chatTab, _chatBtn, nullptr};
        case Tab::Team: return {_teamTab, _teamBtn, "teams"};
        case Tab::Create: return {_clanCreateTab, _createBtn, "create"};
        case Tab::FindNoClan: return {_findClanTab, _findBtnNotInClan, "search"};
        case Tab::None: break;
    }
    return {};
}

// Until the clan has first come, the page stays, and with it the button that is on.
void ClansWindow::OnTabClick(Tab type) {
    // Showing the current tab again puts the clicked button back to the one whose page is up.
    if (!Base().IsLoaded() || !TrySetActiveTab(type)) return ShowCurrentTab();
    RecordTab(type);
}

void ClansWindow::RecordTab(Tab type) const {
    if (const char* tab = PageOf(type).logged)
        services::GameAnalyticsController::LogEvent(services::TeamMetaData({.status = "tab", .tab = tab}));
}

void ClansWindow::ShowCurrentTab() {
    const bool isInClan = ClanController::Instance()->InClan();
    _inClanBlock->SetActive(isInClan && !AreClansLocked());
    _notInClanBlock->SetActive(!isInClan && !AreClansLocked());
    const Tab type = Base().ActiveTabType();
    if (type == Tab::None || AreClansLocked()) return;
    PageOf(type).button->Click();
    // Does nothing if the click has already switched the page.
    TrySetActiveTab(type);
}

bool ClansWindow::TrySetActiveTab(Tab type) {
    const Page page = PageOf(type);
    // The type alone isn't enough. After a turn the base may already say Chat while this twin
    // still has another page up or none.
    if (type == Base().ActiveTabType() && page.tab == _activeTab && page.tab->object.Active()) return false;
    page.button->object.BringToFront();
    // Must come before the new page is turned on: a change of type empties the saved input, which
    // the search page reads as it comes up.
    Base().SetActiveTabType(type);
    // Both searches use one page, so going from one to the other turns it off and on again, and it
    // is filled anew.
    if (_activeTab) _activeTab->object.SetActive(false);
    _activeTab = page.tab;
    _activeTab->object.SetActive(true);
    return true;
}

void ClansWindow::RedrawTab() {
    if (_activeTab) _activeTab->UpdateMain();
}

ClansWindow& OpenClansWindow(core::Action onClosed, bool useQueue, engine::Object* opener) {
    IWindowArgs args;
    args.CloseCallback = std::move(onClosed);
    // Logged at the call, even if the window has to wait in the queue.
    services::GameAnalyticsController::LogEvent(services::TeamMetaData({.status = "open"}));
    return GameWindowManager::OpenWindow<ClansWindow>("ClansWindow", args, useQueue, opener);
}

}  // namespace ui

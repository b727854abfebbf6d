/*
 * Fills the rows and pages on which the player picks a clan to look at. Both pages copy their
 * clans from ClanController into a vector of their own, then tell the scroll how many there are;
 * the scroll asks back through OnFill, and each index leads to one ClanItem::Load. A click on a
 * row fetches that clan by its id and opens its window. The search page keeps its half-written
 * name in the base window, so both twins share it.
 */
#include "ui/windows/clans/ClanListTabs.h"

#include "engine/motion/Frame.h"
#include "engine/scene/Fields.h"
#include "game/library/ControlLibrary.h"
#include "game/library/LocaleLibrary.h"
#include "game/shared/NameOf.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/components/people/TypedLabel.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/clans/ClanInfoWindow.h"
#include "ui/windows/screen/WaitingOverlays.h"

namespace ui {

using game::meta::ClanController;

COMPONENT(ClanItem, Component, _clanNameValue, _membersCountLabel, _membersCountValue, _clanStarsTitle, _clanStars,
          _emblem, _joinClanButton)
COMPONENT(ClansListTab, ClanTab, _joinClanLabel, _scroll)
COMPONENT(FindClanTab, ClanTab, _findClanLabel, _findClanPlaceholder, _findClanValue, _searchBtn, _clearBtn, _scroll,
          _invitation)

// ---- A clan

static void ShowClan(int clanId) {
    // Data with an id above 0 is a clan. No answer at all gets its own message, and whatever
    // remains, such as an id of 0, is told as a clan that doesn't exist.
    const auto onAnswer = [](const auto& result) {
        if (result.HasData() && result.data.id > 0) return OpenClanInfoWindow(result.data, false, false);
        if (result.IsUnheard()) return TellNoAnswer();
        const auto locale = game::library::LocaleLibrary::Instance()->Locale();
        const auto& texts = locale->windows.clanJoinAlert;
        OpenAlertWindow(texts.title, texts.clanDoesNotExistDescription, texts.button, {}, true, false);
    };
    ClanController::Instance()->FindClan(clanId, WhileWaiting(onAnswer));
}

void ClanItem::Load(const FoundClan& clan, bool fromClansListTab) {
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    const auto& texts = locale->panels.clan.clanInfo;
    ShowName(*_clanNameValue, game::shared::ClanNameOf(clan.title));
    _clanStarsTitle->SetText(texts.exp);
    _clanStars->SetText(std::to_string(clan.rate));
    _membersCountLabel->SetText(texts.members);
    _membersCountValue->SetText(OfMostMembers(clan.membersCount));
    _joinClanButton->SetText(texts.joinBtn);
    _emblem->Show(clan.icon);
    // Assigned, not added: a row that is filled again for another clan must not keep the click of
    // the one before. The id is copied, since the page may replace its vector while the row still
    // stands.
    _click = _joinClanButton->OnClick.Add([id = clan.id, fromClansListTab](auto&) {
        if (fromClansListTab)
            services::GameAnalyticsController::LogEvent(services::TeamMetaData({.status = "join_team", .clan_id = id}));
        ShowClan(id);
        JoinButtonClickedEvent();
    });
}

// ---- Those that are offered

void ClansListTab::Load(const IWindowArgs&) { _joinClanLabel->SetText(Locale().clanList.title); }

void ClansListTab::Enabled() {
    ClanTab::Enabled();
    UpdateOnceItStands();
}

void ClansListTab::AttachListeners() {
    listeners += _scroll->OnFill.Add([this](int index, engine::Object& row) {
        row.Get<ClanItem>()->Load(_clans[static_cast<size_t>(index)], true);
    });
}

void ClansListTab::UpdateData() {
    const int most = game::library::ControlLibrary::Instance()->Client()->clan.maxMembersCount;
    _clans = Clans().ClansRelevant().result;
    // Has to come before InitData, because OnFill uses its index on what is left. With a most of
    // 30, a clan of 30 goes and one of 29 stays.
    std::erase_if(_clans, [most](const auto& clan) { return clan.membersCount == most; });
    _scroll->InitData(static_cast<int>(_clans.size()));
}

// ---- Those that are looked for

void FindClanTab::Load(const IWindowArgs&) {
    const auto& texts = Locale().clanSearch;
    _findClanLabel->SetText(texts.searchDescription);
    _findClanPlaceholder->SetText(texts.enterName);
    _searchBtn->SetText(texts.searchButton);
    _findClanValue->SetLimit(static_cast<int>(game::shared::LongestClanName));
}

void FindClanTab::Enabled() {
    ClanTab::Enabled();
    // A pause from an earlier showing doesn't hold the button, but a search still under way does:
    // OnFound unlocks it then.
    _searchCooldown = false;
    if (!_isSearching) _searchBtn->Unlock();
    UpdateOnceItStands();
    // A copy, because the listeners are attached by now and write to the same struct: Select and
    // SetText below could change it between the two reads.
    const auto kept = SaveStruct().FindClanTabSaveStruct;
    if (kept.SetNameInProgress) _findClanValue->Select();
    _findClanValue->SetText(kept.ProgressName);
}

void FindClanTab::AttachListeners() {
    listeners += _scroll->OnFill.Add([this](int index, engine::Object& row) {
        row.Get<ClanItem>()->Load(_clans[static_cast<size_t>(index)], false);
    });
    listeners += _searchBtn->OnClick.Add([this](auto&) { OnSearchClick(); });
    listeners += _findClanValue->OnEnter.Add([this] { OnSearchClick(); });
    listeners += _clearBtn->OnClick.Add([this](auto&) { _findClanValue->SetText(""); });
    // The reference outlives this call, as the struct belongs to the base window. A change of tab
    // assigns an empty one over it in place.
    auto& kept = SaveStruct().FindClanTabSaveStruct;
    listeners += _findClanValue->OnChanged.Add([&kept](const std::string& text) { kept.ProgressName = text; });
    listeners += _findClanValue->OnSelect.Add([&kept] { kept.SetNameInProgress = true; });
    listeners += _findClanValue->OnEndEdit.Add([&kept](const auto&) { kept.SetNameInProgress = false; });
}

void FindClanTab::UpdateData() {
    _clans = Clans().ClansFound().result;
    _scroll->InitData(static_cast<int>(_clans.size()));
    _invitation->SetActive(_clans.empty());
}

void FindClanTab::Update() {
    // While a field takes the keys, Enter arrives through OnEnter instead.
    if (!engine::InputField::TakesKeys() && engine::Frame::Instance().input.WentDown(engine::Key::Enter))
        OnSearchClick();
}

void FindClanTab::OnSearchClick() {
    constexpr float Pause = 2;  // seconds
    if (_findClanValue->Text().empty() || _searchCooldown || _isSearching) return;
    // Two things hold the button, the pause and the request, and the later to end unlocks it. An
    // answer after 0.5 seconds leaves it locked until 2; one after 5 seconds finds the pause over
    // and unlocks it itself. Both are set before the request goes out, so even an immediate answer
    // finds them right.
    _searchCooldown = _isSearching = true;
    _searchBtn->Lock();
    core::Juggler::Invoke(this, Pause, [this] {
        _searchCooldown = false;
        if (!_isSearching) _searchBtn->Unlock();
    });
    Clans().FindClan(_findClanValue->Text(), While(this, [this](const auto& result) { OnFound(result); }));
}

void FindClanTab::OnFound(const game::server::RequestResult<game::server::ClanFindResponse>& result) {
    _isSearching = false;
    if (!_searchCooldown) _searchBtn->Unlock();
    for (FindClanTab* page : Base().object.GetAllInChildren<FindClanTab>())  // the screen may have turned meanwhile
        if (page->IsRunning()) page->ShowFound(result);
}

void FindClanTab::ShowFound(const game::server::RequestResult<game::server::ClanFindResponse>& result) {
    if (result.IsUnheard()) return PopupAt(*this, NoInternet());
    // After a failure the list stays as it was. An empty success goes on to UpdateData, which
    // clears the rows and brings up the invitation.
    if (!result.IsSuccess()) return;
    if (result.data.result.empty()) PopupAt(*this, Locale().clanSearch.notFoundPopup);
    UpdateData();
}

}  // namespace ui

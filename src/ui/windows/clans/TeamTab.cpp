/*
 * Draws the player's clan: a card with its figures, its members sorted by rating, and the buttons
 * for settings and leaving. UpdateData takes the current clan into _shown and copies its members
 * into _members; the card and the rows are filled from these two. When the clan changes,
 * FollowClan compares it with _shown and redraws if something visible differs. Once the player is
 * in no clan, UpdateData hands over to the window, which goes on with another page.
 */
#include "ui/windows/clans/TeamTab.h"

#include <algorithm>

#include "base/TypedText.h"
#include "engine/device/OnlineStatus.h"
#include "engine/scene/Fields.h"
#include "game/library/LocaleLibrary.h"
#include "game/library/texts/ClanTexts.h"
#include "game/shared/NameOf.h"
#include "ui/components/people/TypedLabel.h"
#include "ui/windows/alerts/ConfirmWindow.h"
#include "ui/windows/clans/MemberClanItem.h"
#include "ui/windows/profile/OtherPlayerProfileWindow.h"

namespace ui {

using game::meta::ClanController;

COMPONENT(ClanFigures, Component, _emblem, _clanLabel, _clanDescription, _teamScoreLabel, _teamScoreValue,
          _weeklyDonateLabel, _weeklyDonateValue, _requiredLvlLabel, _requiredLvlValue, _teamTypeLabel, _teamTypeValue,
          _membersLabel, _membersValue)
COMPONENT(TeamTab, ClanTab, _card, _scroll, _settingsBtn, _leaveBtn)

void ClanFigures::Load(const game::server::ClanGetCurrentResponse& clan, int members) {
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    const auto& texts = locale->panels.clan.clanInfo;
    constexpr size_t LongestDescription = 200;
    _emblem->Show(clan.icon);
    ShowName(*_clanLabel, game::shared::ClanNameOf(clan.title));
    _clanDescription->SetText(text::OfPlayer(clan.description, LongestDescription));
    // name refers to a string in the texts, but text is a string of its own: it holds results of
    // std::to_string, which nothing else keeps.
    const struct {
        engine::Label &label, &value;
        const std::string &name, text;
    } lines[] = {
        {*_teamScoreLabel, *_teamScoreValue, texts.teamScore, std::to_string(clan.rate)},
        {*_weeklyDonateLabel, *_weeklyDonateValue, texts.weeklyDonate, std::to_string(clan.helpRequests.list.size())},
        {*_requiredLvlLabel, *_requiredLvlValue, texts.requiredLevel, std::to_string(clan.minLevel)},
        {*_teamTypeLabel, *_teamTypeValue, texts.teamType, clan.private_ ? texts.teamTypeClosed : texts.teamTypeOpened},
        {*_membersLabel, *_membersValue, texts.members, OfMostMembers(members)}};
    for (auto& [label, value, name, text] : lines) {
        label.SetText(name);
        value.SetText(text);
    }
}

void TeamTab::Load(const IWindowArgs&) {
    _settingsBtn->SetText(Locale().clanInfo.settingsButton);
    _leaveBtn->SetText(Locale().clanInfo.leaveButton);
}

void TeamTab::Enabled() {
    ClanTab::Enabled();
    // Without _shown the next UpdateData counts as the first one and sets the list up anew instead
    // of keeping its scroll position.
    _shown.reset();
    UpdateOnceItStands();
}

void TeamTab::AttachListeners() {
    // index counts in _members, so that list has to be replaced before the scroll fills its rows.
    listeners += _scroll->OnFill.Add([this](int index, engine::Object& row) {
        row.Get<MemberClanItem>()->Load(_members[static_cast<size_t>(index)], index, TryOpenOtherPlayerProfileWindow);
    });
    listeners += _settingsBtn->OnClick.Add([this](auto&) { Base().ShowTab(ClanWindowTabType::Settings); });
    listeners += _leaveBtn->OnClick.Add([this](auto&) { OnLeaveClanClick(); });
    listeners += Clans().OnClanUpdated.Add(
        [this](const auto*, const auto&) { core::Juggler::Invoke(this, 0, [this] { FollowClan(); }); });
}

// Others come and go, and win stars; what they say is no matter here.
void TeamTab::FollowClan() {
    // The clan comes by value: the messages are cleared in a copy, and the clan itself keeps its
    // chat.
    const auto visible = [](Clan clan) {
        clan.messages.clear();
        return ToJson(clan);
    };
    if (!IsRunning() || !Clans().InClan()) return;
    // The null test must come first, since the comparison dereferences _shown.
    if (!_shown || visible(*_shown) != visible(*Clans().CurrentClan())) UpdateData();
}

void TeamTab::UpdateData() {
    if (!Clans().InClan()) return Base().UpdateData();
    const bool isNew = !std::exchange(_shown, Clans().CurrentClan());
    _members = _shown->members;
    // The sort is stable, so members with equal ratings keep the clan's order: 5, 9, 5 becomes 9,
    // then the first 5, then the second.
    std::ranges::stable_sort(_members, std::greater(), &Clan::Member::rate);
    const int count = static_cast<int>(_members.size());
    if (isNew) {
        _scroll->InitData(count);
    } else {  // who has scrolled down stays there
        _scroll->SetCount(count);
        _scroll->Refresh();
    }
    _card->Load(*_shown, count);
    _settingsBtn->object.SetActive(Clans().PlayerRank() > ClanController::Member);
}

void TeamTab::OnLeaveClanClick() {
    if (!engine::OnlineStatus::Instance()->IsOnline()) return PopupAt(*this, NoInternet());
    // An owner may leave only a clan without other members; with two in the list the player isn't
    // even asked to confirm.
    if (ClanController::IsPlayer(Clans().GetOwnerId()) && _members.size() > 1)
        return PopupAt(*this, Locale().clanInfo.leaderCantLeavePopup);
    ConfirmWindow::ConfirmWindowArgs args;
    args.Description = game::library::Texts<game::library::ClanTexts>()->clanLeaveConfirm.description;
    args.OnConfirmClick = While(this, [this] { Leave(); });
    args.RedConfirmButton = true;
    OpenConfirmWindow(args, false);
}

void TeamTab::Leave() {
    _leaveBtn->Lock();
    Clans().LeaveClan(Clans().CurrentClan()->id, While(this, [this](const auto& result) {
                          _leaveBtn->Unlock();
                          // Being in no clan is what counts as having left, whatever result says;
                          // the kind of refusal is looked at afterwards.
                          if (!Clans().InClan()) return Base().UpdateData();
                          // Somebody has made the player the head meanwhile.
                          const bool isHead = result.IsRefusedWith(game::server::EClanErrorCodes::LeaderCantLeave);
                          PopupAt(*this, isHead ? Locale().clanInfo.leaderCantLeavePopup : NoInternet());
                      }));
}

}  // namespace ui

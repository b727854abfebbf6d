/*
 * Lets the player prepare changes to the clan's members and sends them on saving. The base window
 * copies the members into a list of ClanMemberChangeStruct; rows in either twin write to its
 * entries through a pointer, so a choice outlasts scrolling and turning. OnSaveClick sends kicks
 * and ranks, waits for their answers, then SendNewHead hands over the lead and the window closes.
 * The list must not grow or be sorted once rows point into it.
 */
#include "ui/windows/clans/ClanMembersWindow.h"

#include <algorithm>

#include "engine/scene/Fields.h"
#include "game/library/LocaleLibrary.h"
#include "game/library/texts/ClanTexts.h"
#include "game/meta/clans/ClanController.h"
#include "ui/windows/alerts/ConfirmWindow.h"

namespace ui {

using game::meta::ClanController;

COMPONENT(ClanMembersWindowItem, Component, _row, _rankNameValue, _bg, _downgradeBtn, _upgradeBtn, _kickBtn,
          _normalColor, _upColor, _downColor, _kickColor, _normalItemColor)
COMPONENT(ClanMembersBaseWindow)
COMPONENT(ClanMembersWindow, Window, _scroll, _titleLabel, _descriptionLabel, _saveBtn)

// ---- A member

void ClanMembersWindowItem::Load(ClanMembersBaseWindow& window, ClanMemberChangeStruct& member, int index) {
    _window = &window;
    _member = &member;
    _row->Load(member.Member, index);
    // Rows are filled again for other members, and a click left from an earlier filling would
    // change the new one twice.
    _clicks.clear();
    _clicks += _kickBtn->OnClick.Add([this](auto&) {
        // A second click takes the kick back, as nothing has been sent yet.
        _member->InClan = !_member->InClan;
        Redraw();
    });
    _clicks += _upgradeBtn->OnClick.Add([this](auto&) { Upgrade(); });
    _clicks += _downgradeBtn->OnClick.Add([this](auto&) { ChangeRank(-1); });
    Redraw();
}

void ClanMembersWindowItem::Redraw() {
    // Measured against the rank the member came with. Lowered by one and raised again, the change
    // is 0 and the colour is normal once more.
    const int change = _member->Rank - _member->Member.rank;
    _rankNameValue->SetText(RankName(_member->Rank));
    _rankNameValue->SetColor(change == 0 ? _normalColor : change > 0 ? _upColor : _downColor);
    _bg->SetColor(_member->InClan ? _normalItemColor : _kickColor);
    SetButtons();
}

// Nobody changes their own rank, and nobody rises by two at once.
void ClanMembersWindowItem::SetButtons() {
    const int rank = ClanController::Instance()->PlayerRank();
    const bool isOther = !ClanController::IsPlayer(_member->Member.uid), isHead = rank == ClanController::Head;
    const bool isTaken = _member->Rank == ClanController::Deputy && _window->NewHeadUid() != 0;
    // Raising is offered while the change is below 1: a member lowered by one (-1) can be raised
    // twice, to 1, and then no further. The last step to head is closed to deputies once somebody
    // has been picked for it.
    const bool mayRise = _member->Rank != ClanController::Head && !isTaken && _member->Rank - _member->Member.rank < 1;
    // Goes by the rank the member came with, not the one chosen here. Anyone but the head can kick
    // plain members and nobody higher.
    const bool mayKick = isHead || _member->Member.rank == ClanController::Member;
    _kickBtn->object.SetActive(isOther && mayKick);
    _upgradeBtn->object.SetActive(isOther && isHead && mayRise);
    _downgradeBtn->object.SetActive(isOther && isHead && _member->Rank > ClanController::Member);
}

void ClanMembersWindowItem::Upgrade() {
    // The step up from deputy makes a new head, so it alone asks first.
    if (_member->Rank != ClanController::Deputy) return ChangeRank(1);
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    ConfirmWindow::ConfirmWindowArgs args;
    args.Title = locale->windows.changeRankConfirm.clanLeaderChangeTitle;
    args.Description = locale->windows.changeRankConfirm.clanLeaderChangeDescription;
    args.OnConfirmClick = While(this, [this] { ChangeRank(1); });
    args.RedConfirmButton = true;
    OpenConfirmWindow(args, false);
}

void ClanMembersWindowItem::ChangeRank(int by) {
    // Read before anything changes. Read after the next two lines, it would be true for a head
    // just picked and clear the choice at once. When the picked one is lowered again, it sets the
    // uid back to 0, and the other deputies can be raised again.
    const bool wasNewHead = _window->NewHeadUid() == _member->Member.uid;
    _member->Rank += by;
    if (_member->Rank == ClanController::Head) _window->SetNewHeadUid(_member->Member.uid);
    if (wasNewHead) _window->SetNewHeadUid(0);
    Redraw();
}

// ---- Both twins

void ClanMembersBaseWindow::Load(const IWindowArgs& args) {
    if (const auto& clan = ClanController::Instance()->CurrentClan())
        for (const auto& member : clan->members) members.push_back({member, member.rank});
    // By rank, then by rate, highest first: a deputy with a rate of 10 stands above a plain member
    // with 900. Full equals keep the clan's order. It comes before the twins are loaded, as their
    // rows take pointers to the entries.
    std::ranges::stable_sort(members, std::greater(), [](const ClanMemberChangeStruct& member) {
        return std::pair(member.Member.rank, member.Member.rate);
    });
    OrientableWindow::Load(args);
}

void ClanMembersBaseWindow::SetNewHeadUid(int uid) {
    _newHeadUid = uid;
    dynamic_cast<ClanMembersWindow&>(CurrentActiveWindow()).UpdateButtons();
}

// All that was changed, and the new head last: after that the player may change nothing more.
void ClanMembersBaseWindow::OnSaveClick() {
    if (_unanswered > 0) return;
    // The 1 stands for the loop itself, so answers that come while it still runs can't reach 0.
    // With two changes the count goes to 3, drops to 2 after the loop and to 0 with the second
    // answer. With no changes it drops from 1 to 0 right away.
    _unanswered = 1;
    const auto onAnswer = While(this, [this](const auto&) {
        if (--_unanswered == 0) SendNewHead();
    });
    for (const ClanMemberChangeStruct& change : members) {
        // The new head is left out here for SendNewHead. Whoever is kicked gets no rank as well.
        const bool isNewRank = change.Rank != change.Member.rank && change.Rank != ClanController::Head;
        if (change.InClan && !isNewRank) continue;
        ++_unanswered;
        if (!change.InClan)
            ClanController::Instance()->KickPlayer(change.Member.uid, onAnswer);
        else
            ClanController::Instance()->ChangePlayerRank(change.Member.uid, change.Rank, onAnswer);
    }
    if (--_unanswered == 0) SendNewHead();
}

void ClanMembersBaseWindow::SendNewHead() {
    const auto head =
        std::ranges::find(members, _newHeadUid, [](const ClanMemberChangeStruct& change) { return change.Member.uid; });
    // A uid of 0 means nobody was picked, and a picked head who is also marked as kicked has been
    // sent away already. In both cases there is nothing left but to close.
    if (head == members.end() || !head->InClan) return Close();
    _unanswered = 1;
    ClanController::Instance()->ChangePlayerRank(_newHeadUid, ClanController::Head,
                                                 While(this, [this](const auto&) { Close(); }));
}

// ---- Each of them

void ClanMembersWindow::Load(const IWindowArgs&) {
    const auto& texts = Texts<game::library::ClanTexts>().clanMembers;
    _titleLabel->SetText(texts.title);
    _descriptionLabel->SetText(texts.description);
    _saveBtn->SetText(texts.btn);
}

void ClanMembersWindow::AttachListeners() {
    listeners += _scroll->OnFill.Add([this](int index, engine::Object& row) {
        row.Get<ClanMembersWindowItem>()->Load(Base(), Base().members[static_cast<size_t>(index)], index);
    });
    listeners += _saveBtn->OnClick.Add([this](auto&) { Base().OnSaveClick(); });
    // Follows the OnFill listener, since the rows are filled through it.
    core::Juggler::Invoke(this, 0, [this] { _scroll->InitData(static_cast<int>(Base().members.size())); });
}

void ClanMembersWindow::UpdateButtons() {
    for (ClanMembersWindowItem* row : object.GetAllInChildren<ClanMembersWindowItem>()) row->Redraw();
}

void OpenClanMembersWindow(bool useQueue, engine::Object* opener) {
    GameWindowManager::OpenWindow<ClanMembersWindow>("ClanMembersWindow", IWindowArgs(), useQueue, opener);
}

}  // namespace ui

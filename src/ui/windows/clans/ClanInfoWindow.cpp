/*
 * Shows a clan with its head, its members and a button to ask for membership. The rows of the list
 * are filled on demand, and a tap on one fetches that player's profile. The join button stays
 * hidden until the server has told whether the player has asked this clan already. A tap on it
 * passes WhyNot first, which can refuse without a request, and then goes to the server, whose
 * answer leads to the player's clan, closes the window with a notice or explains the failure.
 */
#include "ui/windows/clans/ClanInfoWindow.h"

#include <algorithm>

#include "core/util/InternetChecker.h"
#include "engine/scene/Fields.h"
#include "game/library/ControlLibrary.h"
#include "game/library/LocaleLibrary.h"
#include "game/library/texts/ClanTexts.h"
#include "game/player/Player.h"
#include "game/player/sync/PlayerRequests.h"
#include "game/shared/NameOf.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/components/people/TypedLabel.h"
#include "ui/framework/UiCanvas.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/alerts/InternetAlertWindow.h"
#include "ui/windows/clans/MemberClanItem.h"
#include "ui/windows/profile/OtherPlayerProfileWindow.h"
#include "ui/windows/screen/WaitingOverlays.h"

namespace ui {

using game::meta::ClanController;

COMPONENT(ClanInfoWindow, Window, _scroll, _titleLabel, _clanHeadLabel, _clanHeadValue, _card, _joinBtn,
          _disbledBtnSprite)

void ClanInfoWindow::Load(const IWindowArgs& args) {
    const auto& info = dynamic_cast<const ClanInfoWindowArgs&>(args);
    _currentClan = info.CurrentClan;
    _fromTop = info.FromTop;
    _titleLabel->SetText(Texts<game::library::ClanTexts>().clanInfo.title);
    _clanHeadLabel->SetText(Texts<game::library::ClanTexts>().clanInfo.clanHeadLabel);
    _joinBtn->SetText(Texts<game::library::ClanTexts>().clanInfo.button);
    _card->Load(*_currentClan, _currentClan->membersCount);
    ShowHead();
    SetUpJoinButton();
}

void ClanInfoWindow::ShowHead() {
    // The owner is known here by uid, so the name comes from the list of members. An owner who is
    // not in it leaves the field empty.
    const auto head = std::ranges::find(_currentClan->members, _currentClan->owner, &Clan::Member::uid);
    const bool isThere = head != _currentClan->members.end();
    ShowName(*_clanHeadValue, isThere ? game::shared::NameOf(head->name, head->uid) : "");
}

static void ShowMember(int uid) {
    if (!core::InternetChecker::IsConnectionAvailable()) return TellNoInternet();
    const auto onAnswer = [uid](const auto& result) {
        if (result.HasData()) OpenOtherPlayerProfileWindow(result.data, uid, false);
    };
    // Tied to the canvas, not to this window, so the profile can still open after the window has
    // closed. An answer without data opens nothing.
    game::server::UserGetProfileRequest::Send(uid)->Tell(UiCanvas::Instance(), WhileClockRuns(onAnswer));
}

void ClanInfoWindow::AttachListeners() {
    // The list needs this listener before InitData, which is put off below. InitData gets the
    // number of members, so index stays within them.
    listeners += _scroll->OnFill.Add([this](int index, engine::Object& row) {
        row.Get<MemberClanItem>()->Load(_currentClan->members[static_cast<size_t>(index)], index, ShowMember);
    });
    listeners += _joinBtn->OnClick.Add([this](auto&) { OnJoinBtnClick(); });
    core::Juggler::Invoke(this, 0, [this] { _scroll->InitData(static_cast<int>(_currentClan->members.size())); });
}

// ---- Joining

void ClanInfoWindow::SetUpJoinButton() {
    // Hidden until LearnWhetherAsked has its answer. For a player who is in a clan it stays
    // hidden.
    _joinBtn->object.SetActive(false);
    if (!ClanController::Instance()->InClan()) LearnWhetherAsked();
}

void ClanInfoWindow::LearnWhetherAsked() {
    game::player::SyncGetDataRequest::Send()->Tell(this, [this](const auto& result) {
        // Without the player's data the button stays as it was: hidden after the first inquiry, in
        // view after one that follows a failed request.
        if (!result.IsSuccess() || !result.data.game) return;
        _joinBtn->object.SetActive(true);
        const auto& asked = result.data.game->sharedClan.requestList;
        using Request = game::player::ResponseGame::ResponseSharedClan::ClanRequest;
        if (std::ranges::count(asked, _currentClan->id, &Request::requestId) > 0) MarkAsAsked();
    });
}

// The button only looks disabled: it still takes a tap, and WhyNot then gives the reason.
void ClanInfoWindow::MarkAsAsked() {
    _alreadySendClanJoin = true;
    _joinBtn->object.Get<engine::Picture>()->SetSprite(_disbledBtnSprite);
}

// The first reason that applies wins, and null means that the player may ask. The pointer leads
// into the locale's texts, so use it at once and do not keep it.
const std::string* ClanInfoWindow::WhyNot() const {
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    const auto& texts = locale->windows.clanJoinAlert;
    const auto& limits = game::library::ControlLibrary::Instance()->Client()->clan;
    const int level = game::player::Player::Instance()->CurrentLevelOrder();
    // Reaching the limit is not enough: with a minJoinLevel of 20, level 20 is refused and 21
    // passes.
    if (level <= limits.minJoinLevel) return &texts.didNotReachRequiredLevel;
    if (_alreadySendClanJoin) return &texts.alredySendClanJoin;
    if (ClanController::Instance()->InClan()) return &texts.alreadyInClanDescription;
    if (_currentClan->membersCount >= limits.maxMembersCount) return &texts.maxMemberDescription;
    // The same holds for the clan's own limit: a minLevel of 30 lets in players from level 31.
    return _currentClan->minLevel >= level ? &texts.notEnoughStarsDescription : nullptr;
}

static void Say(const std::string& text) {
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    OpenAlertWindow(locale->windows.clanJoinAlert.title, text, locale->windows.clanJoinAlert.button, {}, true, false);
}

static void SayWhyNotAsked(const std::optional<game::server::RequestError>& error) {
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    const auto& texts = locale->windows.clanJoinAlert;
    using Code = game::server::EClanErrorCodes;
    // The texts are references into the locale, which must be held until the loop is done.
    const std::pair<Code, const std::string&> answers[] = {{Code::NotEnoughLevel, texts.notEnoughStarsDescription},
                                                           {Code::AlreadyInTheClan, texts.alreadyInClanDescription},
                                                           {Code::NoEmptySlots, texts.maxMemberDescription}};
    if (!error || error->Type == "client") return TellNoAnswer();
    for (auto& [code, text] : answers)
        if (error->Is(code)) Say(text);
}

void ClanInfoWindow::OnJoinBtnClick() {
    // Logged before WhyNot is asked, so taps that it refuses count as well.
    if (_fromTop) services::GameAnalyticsController::LogEvent(services::LeaderBoardMetaData({.status = "join_team"}));
    if (const std::string* why = WhyNot()) return Say(*why);
    const auto onAnswer = [this, window = engine::Ref<BaseWindow>(&Root()),
                           stopWaiting = WhileWaiting([](const auto&) {})](const auto& result) mutable {
        // Comes first, or the sign of waiting would remain when the window has gone. The window is
        // then tested before anything uses this, which goes with it.
        stopWaiting(result);
        if (!window) return;  // who has closed it is somewhere else by now, and a member all the same
        // A player who is a member by now has nothing left to wait for, so the clan's own window
        // replaces all others.
        if (ClanController::Instance()->InClan()) {
            WindowManager::Instance()->CloseAllWindows(false);
            OpenClansWindow();
            return;
        }
        // A request that has arrived twice is refused as one too many.
        if (!result.HasAnswered() && !result.IsRefusedWith(game::server::EClanErrorCodes::TooManyRequests)) {
            LearnWhetherAsked();  // the server may have heard it
            return SayWhyNotAsked(result.error);
        }
        // Nothing after this may use the window's members. Say needs none of them.
        window->Close();
        Say(game::library::Texts<game::library::ClanPanelTexts>()->clan.clanList.requestSentPopup);
    };
    ClanController::Instance()->JoinClan(_currentClan->id, "", onAnswer);
}

void OpenClanInfoWindow(const game::server::ClanGetCurrentResponse& clan, bool fromTop, bool useQueue,
                        engine::Object* opener) {
    ClanInfoWindow::ClanInfoWindowArgs args;
    // A copy, so that the window does not depend on how long the caller's clan lives.
    args.CurrentClan = std::make_shared<const game::server::ClanGetCurrentResponse>(clan);
    args.FromTop = fromTop;
    GameWindowManager::OpenWindow<ClanInfoWindow>("ClanInfoWindow", args, useQueue, opener);
}

}  // namespace ui

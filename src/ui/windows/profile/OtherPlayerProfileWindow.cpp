/*
 * Shows another player's profile and, from there, the statues he has unlocked. The caller either
 * holds the server's answer already or gives only a number, and then the profile is requested
 * first. Load copies the answer into the window, and the buttons work from that copy: one hands
 * its statue numbers to the second window, the other asks the server for the clan again. The
 * second window picks its statues in Load, which has to come before BeginShow, where the scroll is
 * told how many there are.
 */
#include "ui/windows/profile/OtherPlayerProfileWindow.h"

#include <algorithm>

#include "base/Text.h"
#include "base/TypedText.h"
#include "core/util/InternetChecker.h"
#include "engine/scene/Fields.h"
#include "game/assets/GameAssetsController.h"
#include "game/library/texts/ProfileTexts.h"
#include "game/shared/NameOf.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/components/people/TypedLabel.h"
#include "ui/framework/UiCanvas.h"
#include "ui/windows/alerts/InternetAlertWindow.h"
#include "ui/windows/clans/ClanInfoWindow.h"
#include "ui/windows/profile/StatuesWindow.h"
#include "ui/windows/screen/WaitingOverlays.h"
#include "ui/windows/social/SignIn.h"

namespace ui {

using game::library::StatueLibItem;
using game::server::UserGetProfileResponse;

COMPONENT(OtherPlayerProfileWindow, Window, _title, _playerName, _level, _levelCount, _stars, _starsCount, _statuesBtn,
          _clanBlockBtn, _portrait, _clan)
COMPONENT(OtherPlayerStatueItem, Component, _statueLabel, _zoneLabel, _statueIco)
COMPONENT(OtherPlayerStatuesWindow, Window, _title, _scroll, _cat)

// ---- The profile

void OtherPlayerProfileWindow::Load(const IWindowArgs& args) {
    constexpr size_t LongestRating = 10;  // it comes as a text
    const auto& wish = dynamic_cast<const OtherPlayerProfileWindowArgs&>(args);
    _info = wish.Info;
    _uid = wish.Uid;
    const auto& texts = Texts<game::library::ProfileTexts>().profile;
    _title->SetText(texts.title);
    _level->SetText(texts.level);
    _stars->SetText(texts.stars);
    _statuesBtn->SetText(texts.collectionButton);
    ShowName(*_playerName, game::shared::NameOf(_info.nickName, _uid));
    _levelCount->SetText(std::to_string(_info.level));
    _starsCount->SetText(text::OfPlayer(_info.rating, LongestRating));
    _portrait->Show(_info.avatarId, _info.frameId);
    _clanBlockBtn->object.SetActive(_info.clan.id != 0);
    if (_info.clan.id != 0) return _clan->Show(_info.clan, _uid);
    // The height of the hidden clan block is taken off the current size, so a second Load of the
    // same window without a clan would shrink it again.
    engine::Rectangle& all = *engine::Rectangle::Of(object);  // needs no room for a team
    all.SetSize(all.Size() - engine::Vec2{0, engine::Rectangle::Of(_clanBlockBtn->object)->Size().y});
}

void OtherPlayerProfileWindow::ShowOwnPicture() {
    // An empty picture leaves the portrait as Load has drawn it, with the avatar and frame from
    // the profile. The subscription is kept in a field because the picture may come later.
    _picture = GetPicture(160, 160, While(this, [this](const engine::SpritePtr& face) {
                              if (face) _portrait->ShowPicture(face);
                          }));
}

void OtherPlayerProfileWindow::AttachListeners() {
    listeners += _statuesBtn->OnClick.Add(
        [this](auto&) { OpenOtherPlayerStatuesWindow(_info.statues, false, &_statuesBtn->object); });
    listeners += _clanBlockBtn->OnClick.Add([this](auto&) { OpenClan(); });
}

// As it is now: the profile may have been open for long.
void OtherPlayerProfileWindow::OpenClan() {
    // The connection is checked before Close, so without one the profile stays open behind the
    // message.
    if (!core::InternetChecker::IsConnectionAvailable()) return TellNoInternet();
    Close();
    const auto onAnswer = [](const auto& result) {
        // A successful answer may still carry no clan; with a number of 0 nothing opens.
        if (result.IsSuccess() && result.data.id > 0) OpenClanInfoWindow(result.data, false, false);
    };
    // The answer is tied to the canvas and its handler captures nothing of this window, which has
    // been told to close by then.
    game::server::ClanFindByIDRequest::Send(_info.clan.id)->Tell(UiCanvas::Instance(), WhileWaiting(onAnswer));
}

// ---- The statues

void OtherPlayerStatueItem::Load(const StatueLibItem& statue) {
    const auto zone = ZoneOfStatue(statue);
    _statueLabel->SetText(statue.title);
    // Each space becomes a line break, so a title of three words takes three lines. A statue
    // without a zone gets an empty label, which also wipes what a reused row showed before.
    _zoneLabel->SetText(zone ? text::Replace(zone->title, " ", "\n") : "");
    _statueIco->SetSprite(game::assets::GameAssetsController::Instance()->GetSpriteFromAtlasByName(
        "StatuesSmall", "relic_" + std::to_string(statue.id)));
}

void OtherPlayerStatuesWindow::Load(const IWindowArgs& args) {
    const auto& ids = dynamic_cast<const OtherPlayerStatuesWindowArgs&>(args).UnlockStatuesId;
    _title->SetText(Texts<game::library::ProfileTexts>().otherPLayerStatues.title);
    _statues = StatuesToShow();
    // Goes through the statues that can be shown, not through the player's numbers: the order
    // stays that of StatuesToShow, and a number that is unknown or comes twice adds no row.
    std::erase_if(_statues, [&](const auto& statue) { return std::ranges::find(ids, statue->id) == ids.end(); });
}

void OtherPlayerStatuesWindow::AttachListeners() {
    listeners += _scroll->OnFill.Add([this](int index, engine::Object& row) {
        // The index is used unchecked, so it must stay below the count that BeginShow gives to
        // InitData, and _statues must not shrink after that.
        row.Get<OtherPlayerStatueItem>()->Load(*_statues[static_cast<size_t>(index)]);
    });
}

void OtherPlayerStatuesWindow::BeginShow() {
    Window::BeginShow();
    _scroll->InitData(static_cast<int>(_statues.size()));
    _cat->SetActive(_statues.empty());
}

// ---- Opening

OtherPlayerProfileWindow& OpenOtherPlayerProfileWindow(const UserGetProfileResponse& profile, int uid, bool useQueue,
                                                       engine::Object* opener) {
    OtherPlayerProfileWindow::OtherPlayerProfileWindowArgs args;
    args.Info = profile;
    args.Uid = uid;
    services::GameAnalyticsController::LogEvent(services::ProfileMetaData({.status = "open"}));
    return GameWindowManager::OpenWindow<OtherPlayerProfileWindow>("OtherPlayerProfileWindow", args, useQueue, opener);
}

OtherPlayerStatuesWindow& OpenOtherPlayerStatuesWindow(const std::vector<int>& statues, bool useQueue,
                                                       engine::Object* opener) {
    OtherPlayerStatuesWindow::OtherPlayerStatuesWindowArgs args;
    args.UnlockStatuesId = statues;
    return GameWindowManager::OpenWindow<OtherPlayerStatuesWindow>("OtherPlayerStatuesWindow", args, useQueue, opener);
}

void TryOpenOtherPlayerProfileWindow(int uid) {
    // The number is captured by value, since this function has returned by the time the answer
    // comes. The window then opens past the queue.
    const auto onAnswer = [uid](const auto& result) {
        if (result.HasData()) OpenOtherPlayerProfileWindow(result.data, uid, false);
    };
    game::server::UserGetProfileRequest::Send(uid)->Tell(UiCanvas::Instance(), WhileWaiting(onAnswer));
}

}  // namespace ui

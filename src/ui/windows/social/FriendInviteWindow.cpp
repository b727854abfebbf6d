/*
 * Looks a player up by number and sends that player an invitation. Load binds the window to the
 * search event in its arguments; a find request raises that event with its result, and ShowAnswer
 * turns what arrives into one of three states: nothing searched yet, nobody found, or a player.
 * ShowFound keeps the id that OnInviteClick sends later, so an invitation follows a successful
 * search. Once an invitation is answered, the event is raised with null, and the windows listening
 * to it go back to the start.
 */
#include "ui/windows/social/FriendInviteWindow.h"

#include <algorithm>

#include "base/Text.h"
#include "engine/motion/Frame.h"
#include "engine/scene/Fields.h"
#include "game/library/texts/SocialTexts.h"
#include "game/meta/rankings/TopController.h"
#include "game/player/Player.h"
#include "game/shared/NameOf.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/components/people/TypedLabel.h"
#include "ui/framework/TextPopup.h"
#include "ui/windows/alerts/AlertWindow.h"

namespace ui {

using game::meta::TopController;

COMPONENT(FriendInviteWindow, Window, _title, _frienID, _findFriendPlaceholder, _userID, _playerName, _clanName,
          _playerLevel, _foundEror, _hasFriend, _inputField, _findBtn, _sendInviteBtn, _searchResult, _searchFail,
          _invitation)

void FriendInviteWindow::Load(const IWindowArgs& args) {
    const auto& arguments = dynamic_cast<const FriendInviteWindowArgs&>(args);
    _search = arguments.search;
    // Windows that share the event hear a result whichever of them sent the request.
    _answers = _search->Add([this](const Player* player) { ShowAnswer(player); });
    const auto& texts = Texts<game::library::SocialTexts>().friendInvite;
    _title->SetText(texts.title);
    _frienID->SetText(texts.friendId);
    _findFriendPlaceholder->SetText(texts.inputDefaultText);
    _userID->SetText(fmt::format("{} {}", texts.userId, game::player::Player::Instance()->Settings().Id()));
    _findBtn->SetText(texts.findBtn);
    _sendInviteBtn->SetText(texts.sendBtn);
    _foundEror->SetText(texts.failText);
    _hasFriend->SetText(texts.hasFriend);
    // Sets the starting state by hand, since the event tells nothing until a search is answered.
    ShowAnswer(nullptr);
}

void FriendInviteWindow::AttachListeners() {
    listeners += _findBtn->OnClick.Add([this](auto&) { OnFindClick(); });
    listeners += _inputField->OnEnter.Add([this] { OnFindClick(); });
    listeners += _sendInviteBtn->OnClick.Add([this](auto&) { OnInviteClick(); });
}

// Enter searches even when no input field has the keys. While a field takes them, OnEnter does the
// work, and the check here keeps one press from searching twice.
void FriendInviteWindow::Update() {
    if (State() == WindowState::Open && !engine::InputField::TakesKeys() &&
        engine::Frame::Instance().input.WentDown(engine::Key::Enter))
        OnFindClick();
}

// ---- Finding

// The server refuses numbers that nobody has.
void FriendInviteWindow::OnFindClick() {
    if (_inputField->Text().empty()) return;
    // Text that gives no int becomes -1 and is still sent, so it takes the same way as a number
    // that nobody has.
    const int uid = text::ToNumber<int>(_inputField->Text()).value_or(-1);
    services::GameAnalyticsController::LogEvent(services::FriendsMetaData({.status = "search"}));
    game::server::FriendGetRequest::Send(uid)->Tell(this, [this](const auto& result) {
        // A lost connection isn't a failed search: the popup appears, and the previous answer
        // stays on the screen.
        if (result.IsUnheard()) return PopupAt(*_findBtn, NoInternet());
        // An answer without data is passed on as a player without an id, because null would mean
        // that nobody has searched yet.
        const Player nobody;
        (*_search)(result.HasData() ? &result.data.user : &nobody);
    });
}

void FriendInviteWindow::ShowAnswer(const Player* player) {
    // Just one of the three parts is active: null gives the invitation, id 0 the failure, and id
    // 57 the result.
    const bool isFound = player && player->id != 0;
    _searchFail->SetActive(player && !isFound);
    _searchResult->SetActive(isFound);
    _invitation->SetActive(!player);
    if (isFound) ShowFound(*player);
}

void FriendInviteWindow::ShowFound(const Player& player) {
    _searchUid = player.id;
    ShowName(*_playerName, game::shared::NameOf(player.nickName, player.id));
    ShowName(*_clanName, game::shared::ClanNameOf(player.clan.title));
    _playerLevel->SetText(std::to_string(player.level));
    const auto& friends = TopController::Instance()->Entries(TopController::Board::Friends);
    // Looks at the friends' board as it is loaded now; no request is made for it here.
    const bool isFriend = std::ranges::count(friends, player.id, &TopController::Entry::id) > 0;
    const bool isOwn = player.id == static_cast<int>(game::player::Player::Instance()->Settings().Id());
    _hasFriend->object.SetActive(isFriend);
    // A friend gets the label in place of the button, and the player's own number gets no button
    // either.
    _sendInviteBtn->object.SetActive(!isFriend && !isOwn);
}

// ---- Inviting

void FriendInviteWindow::OnInviteClick() {
    services::GameAnalyticsController::LogEvent(services::FriendsMetaData({.status = "add"}));
    // Locked until the answer comes, so that impatient taps don't send several invitations.
    _sendInviteBtn->Lock();
    const auto sent = game::server::FriendInviteRequest::Send(_searchUid);
    auto& top = *TopController::Instance();  // the window may be gone by then
    sent->Tell(&top, [&top](const auto& result) {
        if (result.HasAnswered()) top.Get(TopController::Board::Friends, {}, true);
    });
    sent->Tell(this, [this](const auto& result) {
        // Comes before the check, so that a lost connection leaves a button that can be tried
        // again.
        _sendInviteBtn->Unlock();
        if (!result.HasAnswered()) return PopupAt(*_sendInviteBtn, NoInternet());
        const auto& texts = Texts<game::library::SocialTexts>().addFriendAlert;
        const std::string name = game::shared::NameOf(result.data.user.nickName, result.data.user.id);
        _inputField->SetText("");
        (*_search)(nullptr);
        OpenAlertWindow(texts.title, text::Replace(texts.description, "{friendName}", name), texts.btn, {}, true,
                        false);
    });
}

void OpenFriendInviteWindow(bool useQueue, engine::Object* opener) {
    GameWindowManager::OpenWindow<FriendInviteWindow>("FriendInviteWindow",
                                                      FriendInviteWindow::FriendInviteWindowArgs(), useQueue, opener);
}

}  // namespace ui

/*
 * Shows the clan's chat row by row: ClanChatMessage picks the part that fits a message, creates it
 * from a template and hands the message on to it. A row can be loaded again with the same message,
 * so each part tells a first load from a later one: the usual, system and join parts fill
 * themselves once and refresh little or nothing after that, while a request for help redraws when
 * its helpers change. Clicks lead to a profile or, through ClanController's chat, to the server,
 * and after a success the clan is fetched again.
 */
#include "ui/windows/clans/ClanChatMessage.h"

#include <algorithm>

#include "base/TypedText.h"
#include "engine/scene/Fields.h"
#include "game/library/ControlLibrary.h"
#include "game/library/LocaleLibrary.h"
#include "game/library/TimeUtil.h"
#include "game/meta/clans/ClanController.h"
#include "game/meta/mail/MailController.h"
#include "game/player/Player.h"
#include "game/shared/NameOf.h"
#include "ui/components/people/TypedLabel.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/clans/ClansWindow.h"
#include "ui/windows/profile/OtherPlayerProfileWindow.h"

namespace ui {

using game::meta::ClanChatController, game::meta::ClanController;
using game::server::IClanMessage;

COMPONENT(ClanChatMessage, Component, _usualMessage, _playerMessage, _systemMessage, _helpRequestMessage,
          _joinClanMesage)
COMPONENT(UsualClanMessageItem, Component, _senderName, _message, _time, Optional(_infoBtn))
COMPONENT(SystemClanMessageItem, Component, _message, _button)
COMPONENT(JoinClanMessageItem, Component, _userName, _messageLabel, _acceptBtn, _refuseBtn, _playerInfoBtn)
COMPONENT(HelpRequestItemMessageProgress, Component, _image, _leftSprite, _leftCompleteSprite, _rigthSprite,
          _rigthCompleteSprite, _middleSprite, _middlCompleteSprite)
COMPONENT(HelpRequestMessageItem, Component, _userName, _typeLabel, _getLabel, _typeImage, _livesSprite, _turnsSprite,
          _sendBtn, _progressPlace, _progressItem, _infoBtn)

static auto ChatTexts() {
    // The pointer shares ownership of the whole locale but leads to the chat texts inside it, so
    // these stay valid for as long as the caller holds it.
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    return std::shared_ptr<const std::remove_cvref_t<decltype(locale->panels.clan.chatMessage)>>(
        locale, &locale->panels.clan.chatMessage);
}

static std::string SenderName(int uid) {
    return ClanController::IsPlayer(uid) ? ChatTexts()->usualMessagePlayerSend
                                         : ClanController::Instance()->Chat().GetMessageSenderName(uid);
}

// Throws std::bad_cast if the message is of another class. PartFor therefore sorts out requests
// for help before it calls this.
static const ClanChatController::Message& AsMessage(const IClanMessage& message) {
    return dynamic_cast<const ClanChatController::Message&>(message);
}

static Subscription OpenProfileOnClick(BaseButton& button, int uid) {
    return button.OnClick.Add([uid](auto&) { TryOpenOtherPlayerProfileWindow(uid); });
}

// ---- The row

const ClanChatMessage::Part& ClanChatMessage::PartFor(const IClanMessage& message) const {
    // Static, since a reference to it is returned. An unknown type gets this empty part.
    static const Part none;
    if (message.Type() == ClanChatController::HELP_REQUEST_MESSAGE_TYPE) return _helpRequestMessage;
    const std::string& type = AsMessage(message).type;
    if (type == "text") return ClanController::IsPlayer(message.SenderUid()) ? _playerMessage : _usualMessage;
    if (type == "system") return _systemMessage;
    return type == "join" ? _joinClanMesage : none;
}

// Messages and requests for help are counted apart.
bool ClanChatMessage::Shows(const IClanMessage& message) const {
    return _type == message.Type() && _id == message.Id();
}

// It is as high as its part.
void ClanChatMessage::Load(const IClanMessage& message) {
    // Only another message needs another part. The new part starts unfilled and without
    // subscriptions, which is how its Load knows a first call.
    if (!Shows(message)) {
        _type = message.Type();
        _id = message.Id();
        if (_part) Destroy(_part.Get());
        const Part& part = PartFor(message);
        _part = part ? &part->Instantiate(object) : nullptr;
        auto& rectangle = *engine::Rectangle::Of(object);
        // The width stays. A message without a part makes the row 0 high, or it would keep the
        // height of the part before.
        rectangle.SetSize({rectangle.Size().x, part ? part->Get<engine::Vec2>("size").y : 0});
    }
    if (_part) _part->Get<ClanMessageItem>()->Load(message);
}

// ---- Texts

static std::string TimeSince(int64_t stamp) {
    // A stamp ahead of the game's clock counts as now: with the clock at 100 and a stamp of 103,
    // passed is -3 and becomes 0.
    const int64_t passed = game::player::Player::Instance()->Clock().GetTimeStamp() - stamp;
    return game::library::TimeUtil::SecondsToTimeString(std::max<int64_t>(passed, 0), true);
}

// As much as the game lets its own player write: there is no room for more.
static size_t LongestMessage() {
    // A limit of 0 or less is no usable length, so this takes its place: 200 gives 200, but 0 and
    // -1 give 500.
    constexpr int IfUnlimited = 500;
    const int limit = game::library::ControlLibrary::Instance()->Client()->clan.messageCharacterLimit;
    return static_cast<size_t>(limit > 0 ? limit : IfUnlimited);
}

void UsualClanMessageItem::Load(const IClanMessage& message) {
    // The age changes with every load, so it is set before the check that skips the rest.
    _time->SetText(TimeSince(message.Creation()));
    if (std::exchange(_isFilled, true)) return;
    ShowName(*_senderName, SenderName(message.SenderUid()));
    _message->SetText(text::OfPlayer(AsMessage(message).text, LongestMessage()));
    if (_infoBtn) _click = OpenProfileOnClick(*_infoBtn, message.SenderUid());
}

void SystemClanMessageItem::Load(const IClanMessage& message) {
    // The subscription doubles as the mark that the part is filled. It is set last, so a load that
    // gave up on an unknown kind tries again next time.
    if (_click) return;
    const auto texts = ChatTexts();
    // The index is the message's systemType, so the order matters: 0 takes systemJoin, 3 takes
    // systemDown. The entries hold references into texts, which must outlive them.
    const struct {
        engine::Color color;
        const std::string& text;
    } kinds[] = {{{0.3333333f, 0.5333334f, 0, 1}, texts->systemJoin},
                 {{0.2901961f, 0.2901961f, 0.2901961f, 1}, texts->systemLeave},
                 {{0, 0.2669199f, 0.5333334f, 1}, texts->systemUp},
                 {{0.745283f, 0.1565452f, 0.0738252f, 1}, texts->systemDown}};
    const int kind = AsMessage(message).systemType, uid = message.SenderUid();
    if (kind < 0 || kind >= std::ssize(kinds)) return;
    _message->SetColor(kinds[kind].color);
    const char* between = kind == ClanChatController::SYSTEM_TYPE_LEAVE ? "  " : " ";
    ShowName(*_message, ClanController::Instance()->Chat().GetMessageSenderName(uid) + between + kinds[kind].text);
    _click = _button->OnClick.Add([kind, uid](auto&) {
        // Every kind subscribes, as _click also marks the part as filled, but the name of one who
        // has left opens no profile.
        if (kind != ClanChatController::SYSTEM_TYPE_LEAVE) TryOpenOtherPlayerProfileWindow(uid);
    });
}

// ---- Who wants to join

void JoinClanMessageItem::Load(const IClanMessage& message) {
    const int uid = message.SenderUid();
    // Looked up at each load, before the early return, so that the buttons follow a change of the
    // player's rank.
    const bool mayDecide = ClanController::Instance()->PlayerRank() > ClanController::Member;
    for (const auto& button : {_acceptBtn, _refuseBtn}) mayDecide ? button->Unlock() : button->Lock();
    // The rest is set once: a second round would add a second set of subscriptions, and one tap
    // would be sent twice.
    if (!_clicks.empty()) return;
    _messageLabel->SetText(ChatTexts()->joinTitle);
    ShowName(*_userName, game::shared::NameOf(AsMessage(message).name, uid));
    _clicks += _acceptBtn->OnClick.Add([this, uid](auto&) { Accept(uid); });
    _clicks += _refuseBtn->OnClick.Add([this, uid](auto&) { Refuse(uid); });
    _clicks += OpenProfileOnClick(*_playerInfoBtn, uid);
}

static void RefreshAfterJoin() {
    ClanController& clans = *ClanController::Instance();
    clans.GetPlayerCurrentClan(While(&clans, [&clans] { clans.Chat().OnJoinUpdate(); }));
}

// The row may be gone before the server has answered, and the player in a level.
void JoinClanMessageItem::Accept(int uid) {
    ClanController::Instance()->Chat().SendClanJoinAccept(uid, [](const game::server::RequestError* error) {
        // Without an error, or with the clans window gone, there is nothing to tell, and the clan
        // is just fetched again.
        if (!error || !OnScreen<ClansWindow>::CurrentInstance()) return RefreshAfterJoin();
        if (error->Type == "client") return TellNoAnswer(RefreshAfterJoin);
        const auto locale = game::library::LocaleLibrary::Instance()->Locale();
        const auto& texts = locale->windows.clanJoinAlert;
        using Code = game::server::EClanErrorCodes;
        // Starts with the general text, which a known code replaces. It points into locale, so
        // that must be held until the alert is open.
        const std::string* why = &locale->windows.alert.somethingDescription;
        if (error->Is(Code::AlreadyInTheClan)) why = &texts.userIsAlreadyInClanDescription;
        if (error->Is(Code::NoEmptySlots)) why = &texts.maxMemberDescription;
        OpenAlertWindow(texts.title, *why, texts.button, RefreshAfterJoin, true, false);
    });
}

void JoinClanMessageItem::Refuse(int uid) {
    ClanController::Instance()->Chat().SendClanJoinReject(uid, [](const game::server::RequestError* error) {
        // A failure is passed over in silence, and the clan is not fetched.
        if (!error) RefreshAfterJoin();
    });
}

// ---- Who asks for help

void HelpRequestItemMessageProgress::Load(ProgressPosition position, bool isComplete) {
    // Rows follow the order of ProgressPosition, and the column is isComplete as 0 or 1: MIDDLE
    // with true picks _middlCompleteSprite.
    const engine::SpritePtr* const sprites[][2] = {{&_leftSprite, &_leftCompleteSprite},
                                                   {&_middleSprite, &_middlCompleteSprite},
                                                   {&_rigthSprite, &_rigthCompleteSprite}};
    _image->SetSprite(*sprites[position][isComplete]);
}

void HelpRequestMessageItem::Load(const IClanMessage& message) {
    const auto& request = dynamic_cast<const HelpRequest&>(message);
    const auto kind = game::library::ClanHelpRequestLibrary::Instance()->GetItemByMailType(request.type);
    // A type that the library does not know has 0 places, so it counts as full below and the send
    // button is locked.
    const int most = kind ? kind->maxCount : 0;
    // _places begins at -1, so a first load goes through even with 0 places and no helpers.
    if (_places == most && _helpedUids == request.helpedUids) return;
    ShowHelpers(request, most);

    const auto texts = ChatTexts();
    const bool isOwn = ClanController::IsPlayer(request.userId);
    // The early return above keeps this from fetching the mail at each load: it takes a first load
    // or a change of helpers or places.
    if (isOwn && !request.helpedUids.empty()) game::meta::MailController::Instance()->GetMail({});
    ShowName(*_userName, SenderName(request.userId));
    _getLabel->SetText(texts->helpGet);
    _sendBtn->SetText(texts->helpBtn);
    _sendBtn->object.SetActive(!isOwn);
    const bool isFull = std::ssize(request.helpedUids) >= most;
    const bool hasHelped = std::ranges::any_of(request.helpedUids, ClanController::IsPlayer);
    isFull || hasHelped ? _sendBtn->Lock() : _sendBtn->Unlock();
    _typeImage->object.SetActive(kind != nullptr);
    if (kind) {
        const bool isLives = request.type == game::library::ClanHelpRequestType::Lives;
        _typeImage->SetSprite(isLives ? _livesSprite : _turnsSprite);
        _typeLabel->SetText(isLives ? texts->helpLives : texts->helpTurns);
    }
    // Dropped before they are added again. Otherwise each change would leave one more
    // subscription, and one tap would send help several times.
    _clicks.clear();
    if (kind) _clicks += _sendBtn->OnClick.Add([this, uid = request.userId, id = kind->id](auto&) { Help(uid, id); });
    if (!isOwn) _clicks += OpenProfileOnClick(*_infoBtn, request.userId);
}

void HelpRequestMessageItem::ShowHelpers(const HelpRequest& request, int most) {
    _helpedUids = request.helpedUids;
    // The places are made anew only when their number changes; a new helper alone just swaps
    // sprites.
    if (std::exchange(_places, most) != most) {
        // Goes over a copy, as destroying a place may change the list of children.
        for (engine::Object* place : std::vector(_progressPlace->Children())) Destroy(place);
        for (int i = 0; i < most; ++i) _progressItem->Instantiate(*_progressPlace);
    }
    using Progress = HelpRequestItemMessageProgress;
    for (int i = 0; i < most; ++i) {
        // With 3 places and 1 helper, place 0 is LEFT and complete, 1 is MIDDLE and 2 is RIGHT,
        // both still open. A single place counts as LEFT.
        const auto position = i == 0 ? Progress::LEFT : i + 1 == most ? Progress::RIGHT : Progress::MIDDLE;
        _progressPlace->Children()[static_cast<size_t>(i)]->Get<Progress>()->Load(position,
                                                                                  i < std::ssize(_helpedUids));
    }
}

void HelpRequestMessageItem::Help(int uid, int kind) {
    // Locked before sending, so that a second tap cannot send again while the answer is out. Only
    // a failure unlocks it here; after a success the clan is fetched with its new helper.
    _sendBtn->Lock();
    ClanController::Instance()->Chat().SendHelp(uid, kind, While(this, [this](bool isSent) {
                                                    if (!isSent) return _sendBtn->Unlock();
                                                    ClanController::Instance()->GetPlayerCurrentClan();
                                                }));
}

}  // namespace ui

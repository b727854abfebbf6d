/*
 * Brings letters with lives and turns from the server into the player's save, hands out what they
 * hold and sends such letters to others. Poll asks repeatedly, Take sorts the answer into the two
 * lists of _mailData, and GetLives, GetAllLives and GetTurns empty them within daily limits. The
 * counters behind those limits hold for one day, so CheckNewDay has to run before they are read.
 * Answers can arrive after Clear, which is why their handlers look at _mailData first.
 */
#include "game/meta/mail/MailController.h"

#include <algorithm>

#include "core/util/TimeUtil.h"
#include "game/library/ControlLibrary.h"
#include "game/library/LocaleLibrary.h"
#include "game/library/social/MailLibrary.h"
#include "game/meta/Polling.h"
#include "game/meta/clans/ClanController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/resources/LiveController.h"
#include "game/player/sync/SyncManager.h"
#include "game/server/requests/Mail.h"
#include "game/shared/Dialogs.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"

namespace game::meta {

using library::MailLibrary;
using player::Player;

// Every kind but lives ends up with the turns, so callers have to sort out other kinds beforehand,
// as Take does. The reference points into the save and needs _mailData to be set.
std::vector<shared::UserMail>& MailController::Held(int kind) const {
    return kind == MailLibrary::LivesLibItem ? _mailData->userLiveMails : _mailData->userTurnMails;
}
std::vector<std::string>& MailController::SentTo(int kind) const {
    return kind == MailLibrary::LivesLibItem ? _mailData->usersLivesSentTo : _mailData->usersTurnsSentTo;
}

// ---- From the server

// Who comes back has the letters at once; yet however often that happens, the server is asked once a minute.
engine::Routine MailController::Poll() {
    for (;;) {
        while (!MayPoll()) co_await engine::NextFrame();
        TryGetMail();
        co_await engine::RealSeconds(GET_MAIL_SEND_REQUEST_INTERVAL);
    }
}

// Only members of clans get some, but what came before the start is fetched for everybody.
void MailController::TryGetMail() {
    if (ClanController::Instance()->InClan() || !_hasAsked) GetMail({});
}

void MailController::GetMail(core::Action onDone) {
    server::MailGetRequest::Send()->Tell(this, [this, onDone = std::move(onDone)](const auto& result) {
        if (result.HasData() && _mailData) {
            // Set only by an answer with data, so a player without a clan keeps asking until the
            // first success.
            _hasAsked = true;
            Take(result.data.userMail);
        }
        // Called after a failure as well: it says that the request is over, not that there are
        // letters.
        if (onDone) onDone();
    });
}

bool MailController::HasRoomFor(int kind) const {
    const auto& most = library::ControlLibrary::Instance()->Client()->gift;
    // The limits are separate for each kind, and at the limit itself there is no room: with a
    // maximum of 5 and 5 held, the next letter has to wait.
    return std::ssize(Held(kind)) < (kind == MailLibrary::LivesLibItem ? most.lives.max : most.turns.max);
}

// A letter passes through in steps. When id 7 is first listed, it is stored and noted in
// handledMails; when it is listed again, the server is asked to remove it; once it is no longer
// listed, its note goes too. The note keeps a letter that the server still lists from being given
// twice.
void MailController::Take(const std::vector<UserMail>& listed) {
    auto& handled = _mailData->handledMails;
    std::erase_if(handled, [&](int id) { return std::ranges::count(listed, id, &UserMail::mailId) == 0; });
    bool hasNew = false;
    for (const UserMail& mail : listed) {
        if (mail.id != MailLibrary::LivesLibItem && mail.id != MailLibrary::TurnsLibItem) continue;
        if (std::ranges::count(handled, mail.mailId) == 0) {
            // Not noted as handled, so a later poll offers it again when there is room.
            if (!HasRoomFor(mail.id)) continue;
            handled.push_back(mail.mailId);
            Held(mail.id).push_back(mail);
            hasNew = true;
        } else if (!player::SyncManager::IsOpenWhichStays())
            server::MailRemoveRequest::Send(mail.mailId);
    }
    if (!hasNew) return;
    SetHasNewMail(true);
    DispatchInternalDataChanged();
    OnMailsChanged();
}

void MailController::SetHasNewMail(bool hasNew) {
    // Tells listeners only about a change, not each time the same value is set.
    if (std::exchange(_hasNewMail, hasNew) != hasNew) OnMailReminderChange();
}

void MailController::ClearMail() { server::MailClearRequest::Send(); }

void MailController::GetDebugMail(int kind, const std::string& platformId) {
    server::MailReceiveRequest::Send(kind, platformId)->Tell(this, [this](const auto&) { GetMail({}); });
}

// ---- To the player

int MailController::GetSentCountByMailId(int kind) const {
    return kind == MailLibrary::LivesLibItem   ? _mailData->livesSentToday
           : kind == MailLibrary::TurnsLibItem ? _mailData->turnsSentToday
                                               : 0;
}
int MailController::GetRecievedCountByMailId(int kind) const {
    return kind == MailLibrary::LivesLibItem   ? _mailData->livesRecievedToday
           : kind == MailLibrary::TurnsLibItem ? _mailData->turnsRecievedToday
                                               : 0;
}

static void Say(const std::string& text) {
    const auto locale = library::LocaleLibrary::Instance()->Locale();
    const auto& texts = locale->windows.getLivesAlert;
    shared::Dialogs::Instance()->OpenAlert(texts.title, text, texts.btn);
}

static int DailyLimit(int kind) {
    const auto rule = MailLibrary::Instance()->GetItem(kind);
    // A kind without a rule has the limit 0, so nothing of it can be taken.
    return rule ? rule->incomingLimit : 0;
}

int MailController::LivesLeftToday() const {
    // The floor matters if the limit in the library falls below what was already received today.
    return std::max(DailyLimit(MailLibrary::LivesLibItem) - GetRecievedCountByMailId(MailLibrary::LivesLibItem), 0);
}

// While lives are endless another one would be lost.
bool MailController::MayTakeLives() {
    CheckNewDay();  // the game may have been open since yesterday
    const auto locale = library::LocaleLibrary::Instance()->Locale();
    const auto& texts = locale->windows.getLivesAlert;
    const player::LiveController& lives = *Player::Instance()->Lives();
    const bool isOverLimit = LivesLeftToday() == 0, isFull = lives.IsFull() || lives.IsInfinite();
    // If both reasons apply, the daily limit is the one the player reads about.
    if (isOverLimit || isFull) Say(isOverLimit ? texts.limitDoneDescription : texts.maxLivesDescription);
    return !isOverLimit && !isFull;
}

// Everything after the removal uses the number of letters really erased, not the number of ids, so
// an id that is not held brings no life and does not count towards the limit. Callers check
// MayTakeLives first, as nothing here looks at the limits.
void MailController::TakeLives(const std::vector<int>& mailIds) {
    const auto taken = std::erase_if(
        _mailData->userLiveMails, [&](const UserMail& mail) { return std::ranges::count(mailIds, mail.mailId) > 0; });
    const services::StockChange lives{.lives = static_cast<int>(taken)};
    using Analytics = services::GameAnalyticsController;
    Analytics::LogEvent(services::ClanLivesMetaData({.status = "lives_receipt", .stock = lives}));
    UpdateRecievedData(MailLibrary::LivesLibItem, static_cast<int>(taken));
    Player::Instance()->Lives()->ChangeLiveDatas(static_cast<int>(taken));
    Analytics::LogEvent(services::DropChangedMetaData({.type = "mail", .status = "gain", .stock = lives}));
    Analytics::LogEvent(services::DropChangedMetaData({.type = "window lifes", .status = "friends", .stock = lives}));
    DispatchInternalDataChanged();
    OnMailsChanged();
}

void MailController::GetLives(int mailId, core::Action onDone) {
    // onDone runs only after a life was taken; each refusal returns without it.
    if (!MayTakeLives() || std::ranges::count(UserLiveMails(), mailId, &UserMail::mailId) == 0) return;
    TakeLives({mailId});
    onDone();
}

void MailController::GetAllLives(core::Action onDone) {
    if (!HasLivesMails() || !MayTakeLives()) return;
    // With 3 lives missing and 5 left for today, only the first 3 letters are used; the others
    // stay for later.
    const int room = std::min(Player::Instance()->Lives()->CountToFull(), LivesLeftToday());
    std::vector<int> ids;
    for (const UserMail& mail : UserLiveMails())
        if (std::ssize(ids) < room) ids.push_back(mail.mailId);
    TakeLives(ids);
    onDone();
}

// Uses up the oldest letter in the list and passes the turns on to onDone, which has to add them
// itself. One letter counts as 1 towards the daily limit, although it brings 3 turns.
void MailController::GetTurns(std::function<void(int)> onDone) {
    constexpr int Turns = 3;
    if (UserTurnMails().empty()) return;
    CheckNewDay();
    if (GetRecievedCountByMailId(MailLibrary::TurnsLibItem) >= DailyLimit(MailLibrary::TurnsLibItem)) {
        const auto locale = library::LocaleLibrary::Instance()->Locale();
        return Say(locale->windows.getLivesAlert.limitDoneDescription);
    }
    _mailData->userTurnMails.erase(_mailData->userTurnMails.begin());
    UpdateRecievedData(MailLibrary::TurnsLibItem, 1);
    DispatchInternalDataChanged();
    onDone(Turns);
}

// ---- To others

bool MailController::CheckCanSend(int kind, const std::string& platformId) {
    // A new day empties the lists of receivers, so it has to be noticed before SentTo is searched;
    // otherwise yesterday's letter would still block today's.
    CheckNewDay();
    const auto rule = MailLibrary::Instance()->GetItem(kind);
    return rule && (!rule->uniqueSend || std::ranges::count(SentTo(kind), platformId) == 0);
}

void MailController::SendMail(int kind, const std::string& platformId, core::Action onDone) {
    if (!CheckCanSend(kind, platformId)) return;
    server::MailSendRequest::Send(kind, platformId)
        ->Tell(this, [this, kind, platformId, onDone = std::move(onDone)](const auto& result) {
            // The receiver is noted only when the server has accepted the letter, so a failed one
            // can be sent again. kind and platformId are captured by value because the answer
            // comes after this call has returned.
            if (!result.HasData() || !result.data.result || !_mailData) return;
            SentTo(kind).push_back(platformId);
            DispatchInternalDataChanged();
            if (onDone) onDone();
        });
}

// ---- With the player

void MailController::ReloadData(player::PlayerData& newData) { _mailData = &newData.mailData; }

// A day is one of the device's calendar.
static int Today() {
    // Integer division drops the time of day, and the product is the day's first second. Any two
    // moments of one day thus give the same stamp.
    return static_cast<int>(core::TimeUtil::GetLocalTimestamp() / core::TimeUtil::SECONDS_PER_DAY *
                            core::TimeUtil::SECONDS_PER_DAY);
}

// What is taken after midnight still counts at the next start on that day.
void MailController::UpdateRecievedData(int kind, int count) {
    const bool isLives = kind == MailLibrary::LivesLibItem;
    (isLives ? _mailData->livesRecievedToday : _mailData->turnsRecievedToday) += count;
    (isLives ? _mailData->livesRecievedStamp : _mailData->turnsRecievedStamp) = Today();
}

void MailController::CheckNewDay() {
    const int today = Today();
    // Stores today and compares the former stamp in one step, so a second call on the same day
    // changes nothing. Lives and turns have a stamp each, because UpdateRecievedData renews just
    // one of them.
    if (std::exchange(_mailData->livesRecievedStamp, today) != today) {
        _mailData->livesRecievedToday = _mailData->livesSentToday = 0;
        _mailData->usersLivesSentTo.clear();
    }
    if (std::exchange(_mailData->turnsRecievedStamp, today) != today) {
        _mailData->turnsRecievedToday = _mailData->turnsSentToday = 0;
        _mailData->usersTurnsSentTo.clear();
    }
}

void MailController::Init() {
    CheckNewDay();
    OnMailsChanged();
    // The flag keeps a second Init without a Clear in between from starting another poll beside
    // the first.
    if (!std::exchange(_isPolling, true)) _polling = core::Juggler::StartCoroutine(this, Poll());
}

void MailController::Clear() {
    // Requests under way are not stopped here; their answers find the null pointer and leave the
    // save alone.
    _mailData = nullptr;
    if (std::exchange(_isPolling, false)) core::Juggler::StopCoroutine(_polling);
}

}  // namespace game::meta

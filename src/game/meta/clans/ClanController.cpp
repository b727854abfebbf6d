/*
 * Holds the player's clan as a snapshot that is replaced as a whole, and sends the requests that
 * make, change, join or leave one. Answers that bring a clan go through UpdateCurrentClan, which
 * tells the listeners and then the chat. Refresh fetches the clan again and again while polling is
 * allowed. After a lost answer the clan is fetched before the caller hears of it. What a new clan
 * costs is noted in the player's data first and paid once the clan is there, so ReloadData has to
 * come before these calls.
 */
#include "game/meta/clans/ClanController.h"

#include <algorithm>

#include "game/library/ControlLibrary.h"
#include "game/meta/Polling.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/resources/MoneyController.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"

namespace game::meta {

using player::Player;
using server::RequestResult;
using services::GameAnalyticsController;

// ---- The player in it

bool ClanController::IsPlayer(int64_t memberUid) { return memberUid == int64_t{Player::Instance()->Settings().Id()}; }

// The pointer leads into the snapshot and holds only until that is replaced.
const ClanController::Clan::Member* ClanController::CurrentPlayerInClan() const {
    if (!InClan()) return nullptr;
    const auto own = std::ranges::find_if(_clan->members, IsPlayer, &Clan::Member::uid);
    return own == _clan->members.end() ? nullptr : &*own;
}

int ClanController::PlayerRank() const {
    if (!InClan()) return NoClan;
    const auto* own = CurrentPlayerInClan();
    // Who is in a clan but missing from its list counts as a plain Member.
    return own ? own->rank : Member;
}

int ClanController::GetOwnerId() const {
    if (!InClan()) return 0;
    const auto head = std::ranges::find(_clan->members, Head, &Clan::Member::rank);
    return head == _clan->members.end() ? 0 : head->uid;
}

void ClanController::SetChatActive(bool active) {
    _data->chatIsActive = active;
    DispatchInternalDataChanged();
    // Rebuilds the list at once, since the texts are left out of it while the chat is off.
    _chat.UpdateData();
}

// ---- What the server tells of it

void ClanController::UpdateCurrentClan(const Clan& clan) {
    // After a leave without an answer, a reply without a clan means that the leave was heard. The
    // clan is forgotten first, so that listeners compare none with none. The mark serves for one
    // update only.
    if (std::exchange(_maybeLeft, false) && clan.id <= 0) ForgetClan();
    // Raised before the exchange: listeners get the old clan and the new one, but who asks the
    // controller still finds the old. The old one is null at the first update.
    OnClanUpdated(_clan.get(), clan);
    // Always a new object: the chat may still hold the old one, and tells by the pointer whether
    // there is news.
    _clan = std::make_shared<const Clan>(clan);
    // Has to follow the exchange, because the chat takes its messages from CurrentClan.
    InClan() ? _chat.UpdateData() : _chat.ClearData();
}

// Without a word: that there is none any more would look as if somebody had excluded the player.
void ClanController::ForgetClan() {
    // A changed copy, as the snapshot is const and may be shared. Everything but the id stays
    // readable.
    Clan none = _clan ? *_clan : Clan();
    none.id = 0;
    _clan = std::make_shared<const Clan>(std::move(none));
    _chat.ClearData();
}

template <class T, class F>
void ClanController::AskAboutClan(const server::Sent<T>& sent, F onAnswer) {
    // Counts the questions under way, so that Refresh doesn't add its own to them.
    ++_asked;
    sent->Tell(this, [this, onAnswer = std::move(onAnswer)](const RequestResult<T>& result) {
        // Lowered before the answer is handled, so a follow-up question from there is counted by
        // itself.
        --_asked;
        onAnswer(result);
    });
}

void ClanController::GetPlayerCurrentClan(core::Action onDone) {
    AskAboutClan(server::ClanGetCurrentRequest::Send(), [this, onDone = std::move(onDone)](const auto& result) {
        if (result.HasData()) {
            UpdateCurrentClan(result.data);
            // Comes after the update, since it compares the notes with the new snapshot.
            PayIfFounded();
        }
        // Called without data too, so the caller has to look at the clan rather than take it as
        // renewed.
        if (onDone) onDone();
    });
}

// Where the answer was lost, or a request has arrived twice, the player's clan tells what has become of it.
template <class T>
void ClanController::TellOnceKnown(const RequestResult<T>& result,
                                   std::function<void(const RequestResult<T>&)> onDone) {
    if (!result.IsUnheard() && !result.IsRefusedWith(server::EClanErrorCodes::AlreadyInTheClan)) return onDone(result);
    // The result is copied to outlast this call, and it still holds the first error: the caller
    // learns the outcome from the clan, which has been updated by then if the fetch succeeded.
    GetPlayerCurrentClan([result, onDone = std::move(onDone)] { onDone(result); });
}

engine::Routine ClanController::Refresh() {
    constexpr float Period = 10;  // seconds
    // Has no end of its own; Clear stops it.
    for (;;) {
        while (!MayPoll()) co_await engine::NextFrame();  // who comes back has the news at once
        if (_asked == 0) GetPlayerCurrentClan();
        // The pause also follows a turn that was skipped because another question was under way.
        co_await engine::RealSeconds(Period);
    }
}

// ---- Making and leading one

static services::MetaValues ValuesOf(const server::ClanChangeSettingsRequest::RequestData& wanted, int clanId) {
    return {.status = wanted.private_ ? "close" : "open",
            .clan_id = clanId,
            .meta_id = static_cast<uint32_t>(wanted.minLevel)};
}

// Once for each: who doesn't know their team yet may have wanted to found it a second time.
void ClanController::Pay() {
    _data->unpaidTitles.clear();
    DispatchInternalDataChanged();
    // Notes the clan and compares it with the one noted before. For clan 7 the first call goes on
    // to pay, and a second finds 7 and stops.
    if (std::exchange(_data->paidClan, _clan->id) == _clan->id) return;
    const int price = library::ControlLibrary::Instance()->Client()->clan.createPrice;
    auto& money = *Player::Instance()->Money();
    // The keys may have been spent while the answer was on its way.
    money.ChangeHardCount(-std::min(price, std::max(0, money.GetHardCount())));
}

void ClanController::PayIfFounded() {
    // Without a clan the notes stay, since the founding may still show up in a later answer.
    if (!InClan() || _data->unpaidTitles.empty()) return;
    // Both have to fit: the player leads the clan, and its title is one that was noted.
    if (PlayerRank() == Head && std::ranges::count(_data->unpaidTitles, _clan->title) > 0) return Pay();
    // The player is in some other clan, so the notes no longer stand for anything to pay.
    _data->unpaidTitles.clear();
    DispatchInternalDataChanged();
}

// Noted before it is sent: a game that ends meanwhile pays at its next start.
void ClanController::CreateClan(const server::ClanCreateRequest::RequestData& wanted, OnClan onDone) {
    // Who is in a clan already adds no note, and so the refusal below removes none.
    const bool isNoted = !InClan();
    if (isNoted) {
        _data->unpaidTitles.push_back(wanted.title);
        DispatchInternalDataChanged();
    }
    AskAboutClan(server::ClanCreateRequest::Send(wanted), [this, wanted, isNoted,
                                                           onDone = std::move(onDone)](const auto& result) {
        // In these cases the clan may exist after all. The note stays, and the fetch in
        // TellOnceKnown settles it through PayIfFounded.
        const bool isUnclear = result.IsUnheard() || result.IsRefusedWith(server::EClanErrorCodes::AlreadyInTheClan);
        auto& unpaid = _data->unpaidTitles;
        if (result.HasData() && result.data.id > 0) {
            GameAnalyticsController::LogEvent(services::CreateClanMetaData(ValuesOf(wanted, result.data.id)));
            // Before Pay, which reads the id of the new clan from the snapshot.
            UpdateCurrentClan(result.data);
            Pay();
        } else if (const auto own = std::ranges::find(unpaid, wanted.title);
                   isNoted && result.error && !isUnclear && own != unpaid.end()) {
            // Removes a single note: if the same title was tried twice, a clear refusal of one
            // leaves the other waiting.
            unpaid.erase(own);
            DispatchInternalDataChanged();
        }
        TellOnceKnown(result, onDone);
    });
}

void ClanController::ChangeSettings(const server::ClanChangeSettingsRequest::RequestData& wanted, OnChange onDone) {
    AskAboutClan(server::ClanChangeSettingsRequest::Send(wanted), [this, wanted,
                                                                   onDone = std::move(onDone)](const auto& result) {
        // Only bound here; it is read after HasData has been checked.
        const Clan& clan = result.data.result;
        if (result.HasData() && clan.id > 0) {
            GameAnalyticsController::LogEvent(services::CreateCustomizationMetaData(ValuesOf(wanted, clan.id)));
            UpdateCurrentClan(clan);
        }
        onDone(result);
    });
}

void ClanController::ChangePlayerRank(int uid, int rank, OnClan onDone) {
    AskAboutClan(server::ClanChangePlayerRankRequest::Send(uid, rank),
                 [this, onDone = std::move(onDone)](const auto& result) {
                     if (result.HasData()) UpdateCurrentClan(result.data);
                     onDone(result);
                 });
}

void ClanController::KickPlayer(int uid, OnAnswer onDone) {
    // The snapshot isn't touched, so the member stays in it until the next update.
    server::ClanKickPlayerRequest::Send(uid)->Tell(this, [this, onDone = std::move(onDone)](const auto& result) {
        GameAnalyticsController::LogEvent(
            services::TeamMetaData({.status = "team_kick", .clan_id = _clan ? _clan->id : 0}));
        onDone(result);
    });
}

// ---- Coming and going

void ClanController::JoinClan(int clanId, const std::string& text, OnChange onDone) {
    AskAboutClan(server::ClanJoinRequestRequest::Send(clanId, text),
                 [this, onDone = std::move(onDone)](const auto& result) {
                     // An answer with a clan id of 0 leaves the snapshot as it was.
                     if (result.HasData() && result.data.result.id > 0) UpdateCurrentClan(result.data.result);
                     TellOnceKnown(result, onDone);
                 });
}

void ClanController::LeaveClan(int clanId, OnAnswer onDone) {
    server::ClanLeaveRequest::Send()->Tell(this, [this, clanId, onDone = std::move(onDone)](const auto& result) {
        GameAnalyticsController::LogEvent(services::TeamMetaData({.status = "team_leave", .clan_id = clanId}));
        // Who tries again after a lost answer may hear that it is done already.
        if (result.HasAnswered() || result.IsRefusedWith(server::EClanErrorCodes::UserNotAMember)) ForgetClan();
        // Set before TellOnceKnown, whose fetch ends in UpdateCurrentClan, where the mark is read.
        // A known answer clears it.
        _maybeLeft = result.IsUnheard();
        TellOnceKnown(result, onDone);
    });
}

// ---- Others

void ClanController::TakeFound(server::ClanFindResponse& list, const server::Sent<server::ClanFindResponse>& sent,
                               OnFound onDone) {
    // The list is captured by reference, so it has to be a member of the controller. A failed
    // search leaves the former results in it.
    sent->Tell(this, [&list, onDone = std::move(onDone)](const auto& result) {
        if (result.HasData()) list = result.data;
        if (onDone) onDone(result);
    });
}

void ClanController::GetRelevantClans(OnFound onDone) {
    TakeFound(_clansRelevant, server::ClanGetRelevantsRequest::Send(), std::move(onDone));
}

void ClanController::GetRelevantGlobalClansToEnter(int count, OnFound onDone) {
    constexpr int MostMembers = 29;  // there is room for one more
    // Fills the same list as GetRelevantClans: whichever answer comes last stays.
    TakeFound(_clansRelevant, server::ClanFindRequest::Send("", MostMembers, count), std::move(onDone));
}

void ClanController::FindClan(const std::string& title, OnFound onDone) {
    constexpr int Most = 200;
    TakeFound(_clansFound, server::ClanFindRequest::Send(title, 0, Most), std::move(onDone));
}

void ClanController::FindClan(int clanId, OnClan onDone) {
    // The clan found goes only to the caller and is not kept.
    server::ClanFindByIDRequest::Send(clanId)->Tell(this, std::move(onDone));
}

// ---- With the player

void ClanController::ReloadData(player::PlayerData& newData) { _data = &newData.clansData; }

void ClanController::Init() {
    // A second Init without a Clear between them must not start a second loop.
    if (std::exchange(_isRefreshing, true)) return;
    _refresh = core::Juggler::StartCoroutine(this, Refresh());
}

void ClanController::Clear() {
    _data = nullptr;
    // Stops the loop only if it was started, so Clear may be called twice. Left running, it could
    // reach _data through PayIfFounded while that is null.
    if (std::exchange(_isRefreshing, false)) core::Juggler::StopCoroutine(_refresh);
}

}  // namespace game::meta

/*
 * Fetches the ranking boards from the server and keeps one state per board. Get decides whether
 * the kept board will do; if not, it notes the time and picks the request, and Ask counts that
 * request and fills the board when the answer comes. The EntryOf overloads bring players and clans
 * into one form. OnAnswer is raised before the caller's own callback runs.
 */
#include "game/meta/rankings/TopController.h"

#include <algorithm>

#include "engine/Clock.h"
#include "game/server/requests/Friends.h"
#include "game/shared/NameOf.h"

namespace game::meta {

static TopController::Entry EntryOf(const server::GetUserTopResponse::FriendData& player) {
    // At least 1, because level 0 in an Entry marks a clan.
    const int level = std::max(player.level, 1);  // who has never stored a game
    return {player.id, shared::NameOf(player.nickName, player.id), player.rating,
            level,     player.clan.id > 0 ? player.clan.icon : 0,  shared::ClanNameOf(player.clan.title)};
}

static TopController::Entry EntryOf(const server::ClanFindResponse::FoundClan& clan) {
    return {clan.id, shared::ClanNameOf(clan.title), clan.rate, 0, clan.icon, {}};
}

template <class T>
void TopController::Ask(Board which, const server::Sent<T>& sent, core::Action onDone) {
    Kept& board = _boards[static_cast<size_t>(which)];
    ++board.awaited;
    sent->Tell(this, [this, which, &board, onDone = std::move(onDone)](const server::RequestResult<T>& result) {
        --board.awaited;
        // Without an answer the time is forgotten, so the next Get asks again instead of waiting
        // out the interval.
        if (!result.HasAnswered()) board.asked.reset();
        // An answer with neither data nor an error text doesn't clear the entries kept so far.
        if (result.HasData() || (result.error && !result.error->Message.empty())) board.entries.clear();
        for (const auto& entry : result.data.result) board.entries.push_back(EntryOf(entry));
        OnAnswer(which);
        onDone();
    });
}

void TopController::Get(Board which, core::Action onDone, bool forceUpdate) {
    constexpr int Longest = 200;
    if (!onDone) onDone = [] {};
    Kept& board = _boards[static_cast<size_t>(which)];
    const double now = engine::Clock::Instance().Uptime();
    // Asked for at second 100, a board is kept up to and including second 400; onDone then runs
    // before Get returns.
    if (!forceUpdate && board.asked && now - *board.asked <= SEND_REQUEST_INTERVAL) return onDone();
    board.asked = now;
    switch (which) {
        case Board::PlayersWorld: return Ask(which, server::GetUserTopRequest::Send(false, Longest), std::move(onDone));
        case Board::PlayersCountry:
            return Ask(which, server::GetUserTopRequest::Send(true, Longest), std::move(onDone));
        case Board::ClansWorld: return Ask(which, server::ClanGetTopRequest::Send(false, Longest), std::move(onDone));
        case Board::ClansCountry: return Ask(which, server::ClanGetTopRequest::Send(true, Longest), std::move(onDone));
        case Board::Friends: return Ask(which, server::GetFriendsTopRequest::Send(), std::move(onDone));
    }
}

}  // namespace game::meta

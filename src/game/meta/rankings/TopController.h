#pragma once
#include <array>
#include <optional>

#include "base/Event.h"
#include "base/InstanceOf.h"
#include "base/Life.h"
#include "core/Action.h"
#include "game/player/PlayerSubcontroller.h"
#include "game/server/RequestSendProcess.h"

namespace game::meta {

// Who stands where among players and clans, of the world and of the player's country, and among friends. What comes is
// kept for five minutes after it was asked for.
class TopController final : public player::PlayerSubcontroller {
public:
    static constexpr int SEND_REQUEST_INTERVAL = 300;  // seconds for which a board is kept
    enum class Board { PlayersWorld, PlayersCountry, ClansWorld, ClansCountry, Friends };
    struct Entry {
        int id = 0;        // the id of the player, or of the clan
        std::string name;  // the name as it can be shown
        int stars = 0;
        int level = 0;         // the player's level; 0: this is a clan
        int icon = 0;          // the emblem of the clan; 0: there is none
        std::string clanName;  // the name of a player's clan
    };

    static TopController* Instance() { return InstanceOf<TopController>::Current(); }

    const std::vector<Entry>& Entries(Board board) const { return BoardOf(board).entries; }
    bool IsOnItsWay(Board board) const { return BoardOf(board).awaited > 0; }
    Event<Board> OnAnswer;  // told when a board has come, or won't, whoever has asked for it
    // Calls back, if asked to, once the board is there, or there won't be another one.
    void Get(Board board, core::Action onDone = {}, bool forceUpdate = false);

    Life life;

    void ReloadData(player::PlayerData&) override {}
    void Clear() override {}
    void Init() override {}
    void Dispose() override {}

private:
    struct Kept {
        std::vector<Entry> entries;
        std::optional<double> asked;  // when the board was asked for, in seconds since the program's start
        int awaited = 0;              // how many answers are still to come
    };
    const Kept& BoardOf(Board board) const { return _boards[static_cast<size_t>(board)]; }
    template <class T>
    void Ask(Board which, const server::Sent<T>& sent, core::Action onDone);

    InstanceOf<TopController> _instance{this};
    std::array<Kept, 5> _boards;
};

}  // namespace game::meta

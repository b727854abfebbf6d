#pragma once
#include <filesystem>
#include <functional>
#include <string>

#include "game/meta/rankings/TopController.h"
#include "online/OnlineGame.h"

namespace devserver {
struct World;
}

// Two games on one server, each a process of its own, played by touch.
namespace together {

using OnStage = std::function<void(const std::string& player, const engine::Stage& stage, const std::string& title)>;

// One of the two, from the map on.
class Game final : public HiddenGame {
public:
    struct Seat {
        std::string player;
        std::filesystem::path folder;  // the folder of both games
        std::string host;
        const char* language;
        const OnStage& onStage;
    };
    explicit Game(const Seat& seat);

    void Pass(float seconds) { hand.Wait(seconds); }
    void Await(const std::function<bool()>& happened);
    void AwaitExchange();  // waits until all changes are on the server, so that others may see them
    void AwaitLife();      // waits until a life has come by mail
    // Waits until a ranking is so. It asks all the time, where the game's own panel asks every five minutes.
    using Rankings = ::game::meta::TopController;
    void AwaitRanking(Rankings::Board board, const std::function<bool(const std::vector<Rankings::Entry>&)>& isSo);
    void Tap(const std::string& name);       // taps an object as soon as it is there
    void TapText(const std::string& shown);  // taps a text as soon as it is there
    void Type(const char* field, const char* text);
    void Shoot(const char* title) { _seat.onStage(_seat.player, stage, title); }

private:
    const Seat _seat;
};

struct Role {
    const char* player;
    void (*play)(Game& game);
};
struct Meeting {
    Role first, second;
    int pace = 1;                                  // how fast the server's clock goes
    void (*prepare)(devserver::World&) = nullptr;  // changes the server's world before anybody comes
};

// Throws if one of them doesn't come to the end. The program must have no window and no thread yet.
void Play(const Meeting& meeting, const std::filesystem::path& folder, const OnStage& onStage, const char* language);

}  // namespace together

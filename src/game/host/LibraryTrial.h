#pragma once
#include "base/InstanceOf.h"

namespace game::player {
class Player;
}

namespace game::host {

// Tables that the server has sent are on trial until the map or a level has been on the screen. So long those before
// them stay on the device, and a start that doesn't get that far is followed by one with them. Perhaps the player has
// only closed the game: the server may try again, but no more than two starts a day are lost that way.
class LibraryTrial {
public:
    static LibraryTrial* Instance() { return InstanceOf<LibraryTrial>::Current(); }
    explicit LibraryTrial(player::Player& player) : _player(player) {}

    void TakeBack();         // first thing of a start, before the tables are read
    bool IsAllowed() const;  // to begin one
    void Begin();            // the installed tables are about to be replaced
    void Pass();             // the game can be played with them

private:
    struct State;
    static State Load();
    static void Store(const State& state);
    void PutBack(const State& former);

    InstanceOf<LibraryTrial> _instance{this};
    player::Player& _player;
};

}  // namespace game::host

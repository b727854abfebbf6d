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

    // Puts the old tables back if the last start of the program has failed; to be called before it reads any.
    void TakeBack();
    bool IsAllowed() const;  // whether a trial may begin
    void Begin();            // called before the installed tables are replaced; a trial that runs goes on
    void Pass();             // the game can be played with the new tables: they stay

private:
    struct State;
    static State Load();
    static void Store(const State& state);
    void PutBack(const State& former);

    InstanceOf<LibraryTrial> _instance{this};
    player::Player& _player;
};

}  // namespace game::host

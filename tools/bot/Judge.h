#pragma once
#include <memory>
#include <string>
#include <vector>

#include "bot/SteppedRound.h"
#include "match3/core/Level.h"
#include "match3/core/M3Randomizer.h"
#include "match3/core/StartBoostId.h"

// Has a level played, to see how hard it is. People are somewhere between its two players.
class Judge {
public:
    enum class Player {
        Hasty,    // sets off what it has taken along, then takes the largest match, whatever the goals are
        Careful,  // tries each move, puts the board back, and makes the one that brings the goals nearest
    };
    struct Game {
        // Turns that were needed for all goals; the player goes on when the level's own turns are over.
        int turnsNeeded = 0;
        std::vector<int> missing;  // what was missing of each goal when the level's own turns were over
        const char* lostBy = "";   // what has ended the round if it wasn't the lack of turns; "": nothing has
        bool IsWon() const;
    };

    // Plays one round; throws if the level can't be played.
    explicit Judge(const std::string& levelText, const std::vector<match3::StartBoostId>& startBoosts = {});

    int TurnCount() const;  // how many turns the level has
    Game Play(int seed, Player player);

private:
    using Move = std::shared_ptr<match3::BaseInputAction>;
    Move ChooseInHaste();
    void Rehearse();
    Move ChooseByTrials();
    float Try(const Move& move);

    match3::Level _level;
    // The round that is played, and one in which moves are tried before they are made in the first.
    SteppedRound _game, _rehearsal;
    std::vector<Move> _made;         // the moves that were made in _game
    match3::M3Randomizer _imagined;  // draws what falls in trials: a player doesn't know what will fall in the game
};

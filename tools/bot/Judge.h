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
        int turnsNeeded = 0;       // for all goals; nobody is stopped when the level's own turns are over
        std::vector<int> missing;  // of each goal, when they were over
        const char* lostBy = "";   // what else than the want of turns ended it
        bool IsWon() const;
    };

    explicit Judge(const std::string& levelText,
                   const std::vector<match3::StartBoostId>& startBoosts = {});  // or throws

    int TurnCount() const;  // that the level has
    Game Play(int seed, Player player);

private:
    using Move = std::shared_ptr<match3::BaseInputAction>;
    Move ChooseInHaste();
    void Rehearse();
    Move ChooseByTrials();
    float Try(const Move& move);

    match3::Level _level;
    SteppedRound _game, _rehearsal;  // the second is for trials, and follows the first
    std::vector<Move> _made;         // in the game
    match3::M3Randomizer _imagined;  // nobody knows what will fall: in trials it is drawn anew
};

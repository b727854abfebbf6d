#pragma once
#include <memory>

#include "bot/Referee.h"
#include "match3/core/LevelRound.h"
#include "match3/core/M3Randomizer.h"
#include "match3/mechs/input/InputActions.h"

// A round without a clock: it stands still when the player can move, and after each move runs on to the next. Its turns
// don't run out, and nothing more happens once the goals are reached.
class SteppedRound {
public:
    void Begin(match3::Level& level);
    bool TryMake(const std::shared_ptr<match3::BaseInputAction>& move);
    // Puts a board back, with the generator as it was then; to be called before the round has ended.
    void PutBack(match3::MechApiStateData& board, const match3::M3Randomizer& random);

    match3::MechApi* Api() const { return _round.MechApi(); }
    int TurnsSpent() const;
    bool IsWon() const;
    bool HasEnded() const { return IsWon() || *LostBy() != '\0'; }
    const char* LostBy() const;  // what has lost the round; "" if it isn't lost

private:
    void Run();

    match3::LevelRound _round;
    Referee _referee;
};

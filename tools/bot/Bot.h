#pragma once
#include <memory>
#include <vector>

#include "bot/Referee.h"
#include "match3/core/M3Randomizer.h"

namespace match3 {
class BaseInputAction;
class BoardCell;
class MechApi;
}  // namespace match3

// A player for rounds that nobody wants to play by hand. Its choices have a generator of their own: the round's isn't
// touched.
class Bot {
public:
    enum class Style {
        Best,  // takes the first of the best moves, no boosters, and no more turns
        Wild,  // does anything that a player may do, to get everything into a round
    };
    Bot(Style style, int seed) : _style(style) { _random.SetSeed(seed); }

    // What the bot does now that the board rests or the round asks something. Null: nothing is left to do.
    std::shared_ptr<match3::BaseInputAction> ChooseAction(match3::MechApi* api, Question question);

    // Two boost tiles side by side, or a colour bomb with the colour that there is most of; null if there are none.
    static std::shared_ptr<match3::BaseInputAction> LargestCombo(match3::MechApi* api);
    // All moves that the board offers, without boosters.
    static std::vector<std::shared_ptr<match3::BaseInputAction>> AllMoves(match3::MechApi* api);
    // Whether the two tiles, once they have changed places, would match.
    static bool MakesMatch(match3::MechApi* api, match3::BoardCell* from, match3::BoardCell* to);

private:
    std::shared_ptr<match3::BaseInputAction> Answer(Question question);
    std::shared_ptr<match3::BaseInputAction> ChooseBooster(match3::MechApi* api);
    std::shared_ptr<match3::BaseInputAction> ChooseMove(match3::MechApi* api);

    Style _style;
    match3::M3Randomizer _random;
};

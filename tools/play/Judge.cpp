/*
 * Plays a level with the bot, one seed at a time, and tells how many turns were left. Play clears
 * and loads the round anew, attaches the referee before the first update, then moves time on in
 * small steps and lets the bot act when the referee awaits the player.
 */
#include "play/Judge.h"

#include <stdexcept>

#include "match3/core/LevelImporter.h"
#include "match3/core/LoadingResult.h"
#include "match3/core/MechApi.h"
#include "match3/mechs/goal/GoalMech.h"
#include "play/Bot.h"
#include "play/Referee.h"

using namespace match3;

Judge::Judge(const std::string& levelText) { _level.Import(JsonLevelImporter(levelText, "level")); }

std::optional<int> Judge::Play(int seed) {
    constexpr int FrameTime = 16, LongEnough = 3'600'000;
    _round.Clear();
    _level.RandomSeed = seed;
    if (int result = _round.Load(&_level)) throw std::runtime_error(GetLoadingResultMessageByCode(result));
    MechApi* api = _round.MechApi();
    Referee referee;
    referee.Attach(api);
    Bot bot(Bot::Style::Best, seed);
    while (!api->GoalMech->TestAllRoundGoalsCompleted()) {
        // The loop tests the goals first, so a round that ends with all of them reached still
        // counts as won.
        if (referee.end || referee.question != Question::None) return {};
        _round.Update(FrameTime);
        if (_round.PassedTime() > LongEnough) throw std::runtime_error("the board doesn't come to rest");
        if (referee.AwaitsPlayer(_round))
            if (auto action = bot.ChooseAction(api, Question::None)) _round.TryTriggerInputAction(action);
    }
    return api->TurnMech->TurnsCountBalance().LeftCount();
}

/*
 * Plays a level to its end, or up to a limit of turns, and reports what it took. Play runs _game;
 * the careful player also keeps _rehearsal in the same state, tries each move there and takes the
 * one that ProspectsOf rates highest. Each trial is undone by putting back the saved board and
 * random numbers, or by replaying _made if the round has ended.
 */
#include "bot/Judge.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "bot/Bot.h"
#include "bot/Prospects.h"
#include "match3/core/LevelImporter.h"
#include "match3/core/MechApi.h"
#include "match3/core/MechApiStateData.h"
#include "match3/mechs/boost/BoostMech.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/startboost/StartBoostLevelMech.h"
#include "match3/mechs/turn/TurnLevelMech.h"
#include "match3/mechs/tutorial/TutorialLevelMech.h"

using namespace match3;

Judge::Judge(const std::string& levelText, const std::vector<StartBoostId>& startBoosts) {
    _level.Import(JsonLevelImporter(levelText, "level"));
    _level.GetMech<StartBoostLevelMech>()->BoostIds = startBoosts;
    if (auto* script = _level.GetMech<TutorialLevelMech>(true)) script->Enabled = false;  // its players know the way
}

int Judge::TurnCount() const { return _level.GetMech<TurnLevelMech>()->TurnCount; }

bool Judge::Game::IsWon() const {
    return std::ranges::all_of(missing, [](int count) { return count == 0; });
}

static std::vector<int> MissingIn(const SteppedRound& game) {
    std::vector<int> missing;
    for (const Goal& goal : game.Api()->GoalMech->RoundGoals())
        missing.push_back(std::max(goal.Progress.LeftCount(), 0));
    return missing;
}

Judge::Game Judge::Play(int seed, Player player) {
    // The limit keeps a hopeless round from going on forever: with 25 turns, play stops once 100
    // are spent.
    const int turnCount = TurnCount(), tooMany = 4 * turnCount;
    _level.RandomSeed = seed;
    _imagined.SetSeed(seed);
    _made.clear();
    _game.Begin(_level);
    if (player == Player::Careful) Rehearse();
    Game result;
    while (!_game.HasEnded() && _game.TurnsSpent() < tooMany) {
        if (_game.TurnsSpent() == turnCount) result.missing = MissingIn(_game);
        const Move move = player == Player::Careful ? ChooseByTrials() : ChooseInHaste();
        if (!move || !_game.TryMake(move)) throw std::runtime_error("there is no move");
        _made.push_back(move);
    }
    // The round ended before the level's own turns were over, so the count is taken now.
    if (result.missing.empty()) result.missing = MissingIn(_game);
    result.turnsNeeded = _game.TurnsSpent();
    result.lostBy = _game.LostBy();
    return result;
}

Judge::Move Judge::ChooseInHaste() {
    // With two boosts taken along, only the first two moves look for a combo first.
    const bool hasBoosts = _made.size() < _level.GetMech<StartBoostLevelMech>()->BoostIds.size();
    const Move combo = hasBoosts ? Bot::LargestCombo(_game.Api()) : nullptr;
    return combo ? combo : Bot(Bot::Style::Best, 0).ChooseAction(_game.Api(), Question::None);
}

// ---- Trials

// A round that has ended can't be put back. So its moves are made again.
void Judge::Rehearse() {
    _rehearsal.Begin(_level);
    for (const Move& move : _made) _rehearsal.TryMake(move);
}

Judge::Move Judge::ChooseByTrials() {
    // After a move in the game the rehearsal is one behind and catches up by making the same one.
    if (_rehearsal.TurnsSpent() < _game.TurnsSpent()) _rehearsal.TryMake(_made.back());
    // Equal random states are the sign that both rounds agree; otherwise everything is replayed.
    if (_rehearsal.Api()->Random().State() != _game.Api()->Random().State()) Rehearse();
    Move best;
    float most = -std::numeric_limits<float>::infinity();
    for (const Move& move : Bot::AllMoves(_game.Api())) {
        const float prospects = Try(move);
        if (best && prospects <= most) continue;
        best = move;
        most = prospects;
    }
    return best;
}

float Judge::Try(const Move& move) {
    constexpr float Won = 1e6, Lost = -1e6;
    MechApi* api = _rehearsal.Api();
    // Copied before the imagined numbers are put in, so that PutBack can restore the true ones.
    const M3Randomizer random = api->Random();
    const auto board = api->SaveState();
    api->Random() = _imagined;
    _rehearsal.TryMake(move);
    // Kept, so that the next trial continues the sequence and doesn't see the same tiles fall.
    _imagined = api->Random();
    if (_rehearsal.HasEnded()) {
        const bool isWon = _rehearsal.IsWon();
        Rehearse();
        return isWon ? Won : Lost;
    }
    const float prospects = ProspectsOf(api);
    api->BoostMech->revertTurnBoost.ClearHistory();  // it would grow with each trial
    _rehearsal.PutBack(*board, random);
    return prospects;
}

/*
 * Plays a level many times with each of two players and puts the results into words. Verdict gives
 * both the same seeds, 1 to roundCount, and feeds each game to the player's Record, which adds up
 * wins, missing goals and ends, and keeps the turns needed in order. Text then draws averages and
 * turn estimates from them.
 */
#include "play/Verdict.h"

#include <fmt/format.h>

#include <algorithm>
#include <vector>

#include "base/Ordered.h"
#include "play/Judge.h"

namespace {

// What the rounds of one player come to.
struct Record {
    void Add(const Judge::Game& game, int turnCount);
    std::string Text() const;

private:
    int TurnsFor(int winsOf100) const;

    std::vector<int> _turnsNeeded;  // of all rounds; of those that something else has ended: too many
    int _wins = 0, _turnsLeft = 0;
    std::vector<int> _missing;  // of each goal, in all lost rounds
    OrderedMap<std::string, int> _ends;
};

void Record::Add(const Judge::Game& game, int turnCount) {
    constexpr int TooMany = 999;
    _turnsNeeded.push_back(*game.lostBy ? TooMany : game.turnsNeeded);
    std::ranges::sort(_turnsNeeded);
    if (game.IsWon()) {
        ++_wins;
        _turnsLeft += turnCount - game.turnsNeeded;
        return;
    }
    // The first lost round makes the zeros to add to; later ones keep the sums.
    _missing.resize(game.missing.size());
    for (size_t i = 0; i < _missing.size(); ++i) _missing[i] += game.missing[i];
    if (*game.lostBy) ++_ends[game.lostBy];
}

int Record::TurnsFor(int winsOf100) const {
    // Works only on the sorted list that Add leaves. With 21 rounds, 80 of 100 gives index 20 * 80
    // / 100 = 16, the 17th smallest count.
    return _turnsNeeded[(_turnsNeeded.size() - 1) * static_cast<size_t>(winsOf100) / 100];
}

std::string Record::Text() const {
    const int rounds = static_cast<int>(_turnsNeeded.size()), lost = rounds - _wins;
    std::string text =
        fmt::format("wins {} of {} with {} turns left; would win 55, 80, 95 of 100 with {}, {}, {} turns", _wins,
                    rounds, _turnsLeft / std::max(_wins, 1), TurnsFor(55), TurnsFor(80), TurnsFor(95));
    if (lost > 0) text += "; else lacks";
    // Only lost rounds fill _missing, so lost isn't 0 inside this loop. 3 missing in 2 lost rounds
    // print as 1.5.
    for (int missing : _missing) text += fmt::format(" {:.1f}", static_cast<float>(missing) / static_cast<float>(lost));
    for (auto& [end, count] : _ends) text += fmt::format("; {} times: {}", count, end);
    return text;
}

}  // namespace

std::string Verdict(const std::string& levelText, int roundCount) {
    Judge judge(levelText);
    std::string text = fmt::format("{} turns\n", judge.TurnCount());
    for (auto [player, name] : {std::pair(Judge::Player::Hasty, "hasty"), {Judge::Player::Careful, "careful"}}) {
        Record record;
        for (int seed = 1; seed <= roundCount; ++seed) record.Add(judge.Play(seed, player), judge.TurnCount());
        text += fmt::format("{:<8}{}\n", name, record.Text());
    }
    return text;
}

/*
 * Has a Judge play a level many times as a hasty and as a careful player and puts the results into
 * words. RecordOf plays the seeds from 1 up and adds each game to a Record, which keeps the wins,
 * the turns needed and what lost rounds lacked. Verdict prints both records in full; VerdictRow
 * prints one line and lets ComplaintAbout hold the win rates against Bands and CarefulWins. Both
 * need a roundCount of at least 1, since a Record divides by its rounds.
 */
#include "bot/Verdict.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <climits>
#include <vector>

#include "base/Ordered.h"
#include "base/Text.h"
#include "bot/Judge.h"
#include "level/LevelFile.h"

namespace {

// What the rounds of one player come to.
struct Record {
    void Add(const Judge::Game& game, int turnCount);
    std::string Text() const;
    int WinsOf100() const { return _wins * 100 / static_cast<int>(_turnsNeeded.size()); }
    int TurnsFor(int winsOf100) const;

private:
    std::vector<int> _turnsNeeded;  // of all rounds; of those that something else has ended: too many
    int _wins = 0, _turnsLeft = 0;
    std::vector<int> _missing;  // of each goal, in all lost rounds
    OrderedMap<std::string, int> _ends;
};

void Record::Add(const Judge::Game& game, int turnCount) {
    constexpr int TooMany = 999;
    _turnsNeeded.push_back(*game.lostBy ? TooMany : game.turnsNeeded);
    // TurnsFor reads ranks from this list, so it has to be in order after each game; the 999 of
    // rounds that something else has ended go to its end.
    std::ranges::sort(_turnsNeeded);
    if (game.IsWon()) {
        ++_wins;
        _turnsLeft += turnCount - game.turnsNeeded;
        return;
    }
    // The first lost round sets the size, filled with zeros; later ones with as many goals leave
    // the sums as they are.
    _missing.resize(game.missing.size());
    for (size_t i = 0; i < _missing.size(); ++i) _missing[i] += game.missing[i];
    if (*game.lostBy) ++_ends[game.lostBy];
}

// The turns with which that share of the rounds would have been won. Of 20 rounds, 55 gives index
// 19 * 55 / 100 = 10, the eleventh smallest number, and 11 of 20 are 55 of 100.
int Record::TurnsFor(int winsOf100) const {
    return _turnsNeeded[(_turnsNeeded.size() - 1) * static_cast<size_t>(winsOf100) / 100];
}

std::string Record::Text() const {
    const int rounds = static_cast<int>(_turnsNeeded.size()), lost = rounds - _wins;
    std::string text =
        fmt::format("wins {} of {} with {} turns left; would win 55, 80, 95 of 100 with {}, {}, {} turns", _wins,
                    rounds, _turnsLeft / std::max(_wins, 1), TurnsFor(55), TurnsFor(80), TurnsFor(95));
    if (lost > 0) text += "; else lacks";
    // _missing stays empty until a round is lost, so lost isn't 0 inside this loop.
    for (int missing : _missing) text += fmt::format(" {:.1f}", static_cast<float>(missing) / static_cast<float>(lost));
    for (auto& [end, count] : _ends) text += fmt::format("; {} times: {}", count, end);
    return text;
}

Record RecordOf(Judge& judge, Judge::Player player, int roundCount) {
    Record record;
    for (int seed = 1; seed <= roundCount; ++seed) record.Add(judge.Play(seed, player), judge.TurnCount());
    return record;
}

// ---- How many rounds of 100 a level is to let each player win

struct Band {
    int lastLevel;
    std::array<int, 3> hasty;  // of easy, medium and hard levels: at least so many
    int width = 100;           // and no more than so many above
};
// ComplaintAbout takes the first band whose lastLevel isn't below the level's number, so they have
// to ascend; INT_MAX makes sure that one is found.
constexpr Band Bands[] = {
    {5, {95, 95, 95}}, {10, {80, 80, 40}}, {20, {80, 60, 35}, 20}, {60, {65, 45, 20}, 20}, {INT_MAX, {55, 35, 15}, 20}};
constexpr std::array CarefulWins{97, 90, 75};
constexpr int TooQuick = 3;  // swaps after which half of the careful player's rounds are over

std::string ComplaintAbout(int number, int difficulty, int hastyWins, const Record& careful) {
    const auto kind = static_cast<size_t>(difficulty - 1);
    const Band& band = *std::ranges::find_if(Bands, [number](const Band& each) { return number <= each.lastLevel; });
    // Level 15 of medium difficulty falls in the third band: least is 60, most is 80. With the
    // default width the cap of 100 leaves no upper limit.
    const int least = band.hasty[kind], most = std::min(least + band.width, 100);
    std::string text;
    if (hastyWins < least || hastyWins > most) text = fmt::format("  the hasty one is to win {} to {}", least, most);
    if (careful.WinsOf100() < CarefulWins[kind])
        text += fmt::format("  the careful one is to win {}", CarefulWins[kind]);
    if (careful.TurnsFor(50) <= TooQuick) text += fmt::format("  it is to last more than {} swaps", TooQuick);
    return text;
}

}  // namespace

std::string Verdict(const std::string& levelText, int roundCount,
                    const std::vector<match3::StartBoostId>& startBoosts) {
    Judge judge(levelText, startBoosts);
    std::string text = fmt::format("{} turns\n", judge.TurnCount());
    for (auto [player, name] : {std::pair(Judge::Player::Hasty, "hasty"), {Judge::Player::Careful, "careful"}})
        text += fmt::format("{:<8}{}\n", name, RecordOf(judge, player, roundCount).Text());
    return text;
}

std::string VerdictRow(const std::filesystem::path& file, int roundCount,
                       const std::vector<match3::StartBoostId>& startBoosts) {
    constexpr std::array Difficulties{"easy", "medium", "hard"};
    const LevelFile level(file);
    Judge judge(level.text, startBoosts);
    const int hasty = RecordOf(judge, Judge::Player::Hasty, roundCount).WinsOf100();
    const Record careful = RecordOf(judge, Judge::Player::Careful, roundCount);
    const std::string name = file.stem().string();
    // A level with bonusOf set is measured as the level of that number; a file whose name is no
    // number gets 0 and so no complaint.
    const int number = level.bonusOf > 0 ? level.bonusOf : text::ToNumber<int>(name).value_or(0);
    return fmt::format("{:<12}{:<7}{:>3} turns  hasty {:>3}  careful {:>3} after {:>2}{}\n", name,
                       Difficulties.at(static_cast<size_t>(level.difficulty - 1)), judge.TurnCount(), hasty,
                       careful.WinsOf100(), careful.TurnsFor(50),
                       number > 0 ? ComplaintAbout(number, level.difficulty, hasty, careful) : "");
}

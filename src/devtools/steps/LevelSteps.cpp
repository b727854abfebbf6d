/*
 * Plays levels by typed steps, without a board: a level is begun, and then finished with a
 * ready-made result, left open or given up. Winning and losing go through BeginLevel, so they are
 * refused for the same reasons as a plain begin. The step "level" takes another way: it sets the
 * progress directly and closes the tutorial steps of the map that lie before it.
 */
#include <fmt/format.h>

#include <algorithm>

#include "base/Text.h"
#include "devtools/steps/Step.h"
#include "game/library/map/LevelLibrary.h"
#include "game/library/prompts/TutorialStepLibrary.h"
#include "game/player/progress/LevelController.h"
#include "game/player/progress/TutorialController.h"
#include "game/player/resources/LiveController.h"

namespace devtools {
namespace {

using game::player::Player;

constexpr int MostStars = 3;

// An id that the library lacks is a mistake in the writing and throws; a locked level or a lack of
// lives is the game's refusal and comes back as text. The level starts after all three checks, so
// neither leaves it half begun.
Refusal BeginLevel(Player& player, int levelId) {
    const auto level = game::library::LevelLibrary::Instance()->GetItem(levelId);
    if (!level) throw Failure(fmt::format("there is no level with the id {}", levelId));
    if (!player.Levels()->IsAvailable(levelId)) return "this level can't be played yet";
    if (!player.CanStartLevel())
        return fmt::format("no life is left: the next one comes in {} s", player.Lives()->GetTimeToAutoIncrement());
    player.StartLevel(*level);
    return {};
}

// The result is booked only if the level has begun; otherwise the refusal is passed on unchanged.
Refusal PlayLevel(Player& player, const game::shared::LevelResult& result, int levelId) {
    Refusal refusal = BeginLevel(player, levelId);
    if (refusal.empty()) player.FinishLevel(result);
    return refusal;
}

// A missing number means the player's current level. The place differs: the id is the second
// number of "win" but the first of "lose" and "begin".
int LevelOf(Player& player, const Numbers& numbers, size_t place) {
    return numbers.AtOr(place, player.Levels()->CurrentLevelId());
}

const Step win{"win", "[:STARS[:ID]]", "wins the current level, or that with the id, with 3 stars unless said",
               [](Player& player, const Numbers& numbers) {
                   // "win:2:12" wins level 12 with 2 stars, "win:5" is cut to 3 stars, and a bare
                   // "win" gives 3 at the current level.
                   return PlayLevel(
                       player, {.isVictory = true, .starsAquaired = std::min(numbers.AtOr(0, MostStars), MostStars)},
                       LevelOf(player, numbers, 1));
               }};
const Step lose{
    "lose", "[:ID]", "loses the current level, or that with the id",
    [](Player& player, const Numbers& numbers) { return PlayLevel(player, {}, LevelOf(player, numbers, 0)); }};
const Step begin{
    "begin", "[:ID]", "begins the current level, or that with the id, and stays in it",
    [](Player& player, const Numbers& numbers) { return BeginLevel(player, LevelOf(player, numbers, 0)); }};
const Step leave{"leave", "", "gives the begun level up", [](Player& player) -> Refusal {
                     if (!player.Levels()->IsPlayingLevel()) return "no level is begun";
                     player.AbortLevel();
                     return {};
                 }};
// Levels are looked up by their number as the index, so a list of size 13 ends with number 12.
// Place 0 doesn't count, and a place may be empty. The test for more than 0 comes before the cast,
// which would turn a negative number into a huge one.
bool IsOnMap(int number) {
    const auto& levels = game::library::LevelLibrary::Instance()->LevelsByOrder();
    return number > 0 && static_cast<size_t>(number) < levels.size() && levels[static_cast<size_t>(number)];
}

// What the map would have explained on the way.
void CloseMapStepsBefore(Player& player, int progress) {
    using enum game::shared::TutorialTrigger;
    for (const auto& step : game::library::TutorialStepLibrary::Instance()->EnumerateItems()) {
        const auto& [type, params] = step->trigger;
        if (type != MapSceneEnteredWithProgress && type != MapSceneEnteredWithProgressForced) continue;
        // With progress 11 a step for 10 is closed and one for 11 stays open. A step without a
        // number is taken as equal to the progress, so it stays open too.
        if (step->NumberIn(params).value_or(progress) < progress) player.Tutorial()->CloseStep(step->id);
    }
}

Refusal WinAllBefore(Player& player, const Numbers& numbers) {
    // "level:12" means that 11 levels are won. "level:1", like anything below it, gives 0: nothing
    // is won, and the map needn't be asked.
    const int last = std::max(numbers.at(0), 1) - 1;
    if (last > 0 && !IsOnMap(last)) return fmt::format("there is no level {}", last);
    // Comes after the check of the map, so that a refusal leaves the tutorial as it was.
    CloseMapStepsBefore(player, last);
    player.SetLevel(static_cast<uint32_t>(last), std::min(numbers.AtOr(1, 0), MostStars));
    return {};
}

const Step level{"level", ":NUMBER[:STARS]", "(developers) has won all levels before that one", WinAllBefore};

}  // namespace
}  // namespace devtools

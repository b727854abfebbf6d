#include <fmt/format.h>

#include <algorithm>

#include "devtools/steps/Step.h"
#include "game/library/map/LevelLibrary.h"
#include "game/player/progress/LevelController.h"
#include "game/player/resources/LiveController.h"

namespace devtools {
namespace {

using game::player::Player;

Refusal BeginLevel(Player& player, int levelId) {
    const auto level = game::library::LevelLibrary::Instance()->GetItem(levelId);
    if (!level) throw Failure(fmt::format("there is no level with the id {}", levelId));
    if (!player.Levels()->IsAvailable(levelId)) return "this level can't be played yet";
    if (!player.CanStartLevel())
        return fmt::format("no life is left: the next one comes in {} s", player.Lives()->GetTimeToAutoIncrement());
    player.StartLevel(*level);
    return {};
}

Refusal PlayLevel(Player& player, const game::shared::LevelResult& result, int levelId) {
    Refusal refusal = BeginLevel(player, levelId);
    if (refusal.empty()) player.FinishLevel(result);
    return refusal;
}

int LevelOf(Player& player, const Numbers& numbers, size_t place) {
    return numbers.At(place, player.Levels()->CurrentLevelId());
}

const Step win{"win", "[:STARS[:ID]]", "wins the current level, or that with the id; 3 stars unless given",
               [](Player& player, const Numbers& numbers) {
                   return PlayLevel(player, {.isVictory = true, .starsAquaired = numbers.At(0, 3)},
                                    LevelOf(player, numbers, 1));
               }};
const Step lose{"lose", "[:ID]", "loses one", [](Player& player, const Numbers& numbers) {
                    return PlayLevel(player, {}, LevelOf(player, numbers, 0));
                }};
const Step begin{"begin", "[:ID]", "begins one and stays in it", [](Player& player, const Numbers& numbers) {
                     return BeginLevel(player, LevelOf(player, numbers, 0));
                 }};
const Step leave{"leave", "", "gives the begun one up", [](Player& player) -> Refusal {
                     if (!player.Levels()->IsPlayingLevel()) return "no level is begun";
                     player.AbortLevel();
                     return {};
                 }};
const Step level{"level", ":NUMBER[:STARS]", "(developers) has won all levels before that one",
                 [](Player& player, const Numbers& numbers) {
                     const int number = std::clamp(numbers.at(0), 1, 100'000);
                     player.SetLevel(static_cast<uint32_t>(number - 1), numbers.At(1, 0));
                 }};

}  // namespace
}  // namespace devtools

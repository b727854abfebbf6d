/*
 * Closes, reopens or clears steps of the tutorial for developers, each by a single call to the
 * tutorial's controller. None of them can be refused, and an id is passed on without being looked
 * up here.
 */
#include "devtools/steps/Step.h"
#include "game/player/progress/TutorialController.h"

namespace devtools {
namespace {

using game::player::Player;

const Step learned{"learned", ":ID", "(developers) has done that step of the tutorial",
                   [](Player& player, const Numbers& numbers) { player.Tutorial()->CloseStep(numbers.at(0)); }};
const Step unlearned{
    "unlearned", ":ID", "(developers) hasn't done that step of the tutorial",
    [](Player& player, const Numbers& numbers) { player.Tutorial()->OpenStepForDebug(numbers.at(0)); }};
// Takes no number, as it clears the data of the whole tutorial at once.
const Step newcomer{"new", "", "(developers) begins as somebody who hasn't done any step of the tutorial",
                    [](Player& player) { player.Tutorial()->ClearAllDataForDebug(); }};

}  // namespace
}  // namespace devtools

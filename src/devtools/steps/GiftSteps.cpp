/*
 * Takes rewards that wait for the player: full chests, the daily bonus and finished statues. These
 * steps go the same way: ask the controller, refuse if nothing waits, read the drop, apply it, and
 * only then tell the controller that it was taken. The developers' steps for the daily bonus just
 * pass their call on and can't be refused.
 */
#include "devtools/steps/Step.h"
#include "game/player/progress/ChestsController.h"
#include "game/player/progress/DailyController.h"
#include "game/player/progress/StatuesController.h"
#include "game/player/resources/DropController.h"

namespace devtools {
namespace {

using game::library::EChestType;
using game::player::Drops;
using game::player::Player;

// Serves both kinds of chest. The drop is read before SetTakeChest, while the chests still count
// as full.
Refusal TakeChests(Player& player, EChestType type) {
    game::player::ChestsController& chests = *player.Chests();
    if (!chests.CanTakeDrop(type)) return "no chest is full";
    player.Drop()->ApplyInstantDrop(Drops(chests.GetDropForChests(type)));
    chests.SetTakeChest(type);
    return {};
}

const Step starsChest{"stars-chest", "", "takes all chests that stars have filled",
                      [](Player& player) { return TakeChests(player, EChestType::stars); }};
const Step levelChest{"level-chest", "", "takes all chests that waited at levels",
                      [](Player& player) { return TakeChests(player, EChestType::levelProgress); }};
const Step daily{"daily", "", "takes the daily bonus", [](Player& player) -> Refusal {
                     bool canShow = false;
                     // The answer is read right after the call, so the callback has to run inside
                     // it; without an answer canShow stays false and the step refuses.
                     player.Daily()->CanShowDaily([&](bool can) { canShow = can; });
                     if (!canShow) return "there is no more today";
                     // PickupBonus comes last, because GetCurrentDrop asks for the bonus that is
                     // current at that moment.
                     player.Drop()->ApplyInstantDrop(Drops(player.Daily()->GetCurrentDrop()));
                     player.Daily()->PickupBonus();
                     return {};
                 }};
const Step nextDay{"next-day", "", "(developers) goes to the next daily bonus",
                   [](Player& player) { player.Daily()->SetNextDayFromHud(); }};
const Step day{"day", ":INDEX", "(developers) goes to that day of the daily bonus, from 0",
               [](Player& player, const Numbers& numbers) { player.Daily()->SetDayFromHud(numbers.at(0)); }};
const Step firstDay{"first-day", "", "(developers) begins with the first week",
                    [](Player& player) { player.Daily()->ResetBonusFromHud(); }};
const Step statue{"statue", "", "takes the reward of a finished statue", [](Player& player) -> Refusal {
                      const auto waiting = player.Statues()->GetStatueLibItemForPanel();
                      // The null test must come first: the id is read from the item.
                      if (!waiting || !player.Statues()->IsCollected(waiting->id)) return "no statue waits";
                      player.Drop()->ApplyInstantDrop(Drops(waiting->drop));
                      player.Statues()->ApplyDrop(waiting->id);
                      return {};
                  }};

}  // namespace
}  // namespace devtools

/*
 * Changes what the player has in stock: keys, lives and the time on the clock. Only "pay" can be
 * refused, since it goes through the price check as a purchase does; the others hand their number
 * straight to the player or a controller and return nothing, which counts as done.
 */
#include "devtools/steps/Step.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"
#include "game/player/resources/PriceController.h"

namespace devtools {
namespace {

using game::player::Player;

const Step pay{"pay", ":KEYS", "pays so many keys", [](Player& player, const Numbers& numbers) -> Refusal {
                   game::player::Price price;
                   // The 1 names the kind of money and is the same that "keys" changes, so both
                   // steps work on one balance.
                   price.moneyPriceItems = {game::player::MoneyPriceItem(1, numbers.at(0))};
                   // PayInstantPrice follows only after this check, so a refused payment takes no
                   // keys.
                   if (!player.Price()->CheckCanPayPrice(price)) return "there are too few keys";
                   player.Price()->PayInstantPrice(price);
                   return {};
               }};
const Step keys{"keys", ":COUNT", "(developers) gets so many keys",
                [](Player& player, const Numbers& numbers) { player.Money()->ChangeMoneyDatas(1, numbers.at(0)); }};
const Step lives{"lives", ":COUNT", "(developers) gets so many lives",
                 [](Player& player, const Numbers& numbers) { player.Lives()->ChangeLiveDatas(numbers.at(0)); }};
const Step ahead{"ahead", ":SECONDS", "(developers) has a clock that is so far ahead",
                 [](Player& player, const Numbers& numbers) { player.AddTimeHack(numbers.at(0)); }};

}  // namespace
}  // namespace devtools

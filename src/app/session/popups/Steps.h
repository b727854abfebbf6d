#pragma once
#include "core/Action.h"

namespace app {
class MapPopups;
}

// What may come up when the player comes to the map, a file each. A step calls `onDone` once it is over, at once if it
// has nothing to show.
namespace app::popups {

using Step = void (*)(MapPopups& popups, core::Action onDone);

void ShowServerGifts(MapPopups& popups, core::Action onDone);
void BeginMapTutorial(MapPopups& popups, core::Action onDone);  // lessons for what has come with the last levels
void AskForName(MapPopups& popups, core::Action onDone);
void ShowDailyBonus(MapPopups& popups, core::Action onDone);
void ShowNextDailyBonus(MapPopups& popups, core::Action onDone);  // the same, but not on the first evening
bool IsDailyBonusWaiting();                                       // whether that one comes up on the map now
// Ready for use; no visit of the map has this step yet.
void ShowFirstPaySpecialOfferWindow(MapPopups& popups, core::Action onDone);
void ShowRewards(MapPopups& popups, core::Action onDone);  // gifts of the tables
// What was paid for and hasn't been handed over yet.
void ShowUnclaimedPurchases(MapPopups& popups, core::Action onDone);
void ShowNewPlace(MapPopups& popups, core::Action onDone);
bool IsMapAtNewPlace();  // whether that one has a comic for where the map is, or comes up next
void AskForRating(MapPopups& popups, core::Action onDone);
bool IsRatingWaiting();  // whether that one has a window for the map
void ShowLastLevel(MapPopups& popups, core::Action onDone);
void BeginLastTutorial(MapPopups& popups, core::Action onDone);  // the lesson for what follows the last level
void ShowAdvert(MapPopups& popups, core::Action onDone);

}  // namespace app::popups

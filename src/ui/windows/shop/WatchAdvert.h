#pragma once
#include "game/meta/ads/GameAdsController.h"

namespace ui {

// Shows an advert, or an alert if there is none, and answers when either has gone. The caller gives the reward once it
// was watched.
void WatchAdvert(game::shared::EAdsPlace place, const game::player::Drops& drops,
                 std::function<void(bool watched)> onDone);

// Tells analytics that a window has come up with an advert to watch.
void RecordOfferedAdvert(game::shared::EAdsPlace place);  // it brings what the table says
void RecordOfferedAdvert(game::shared::EAdsPlace place, const game::player::Drops& drops);

}  // namespace ui

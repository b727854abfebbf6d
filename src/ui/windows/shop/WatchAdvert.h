#pragma once
#include "game/meta/ads/GameAdsController.h"

namespace ui {

// Shows an advert, or an alert if there is none. The caller gives the reward once it was watched.
void WatchAdvert(game::shared::EAdsPlace place, const game::player::Drops& drops,
                 std::function<void(bool watched)> onDone);

}  // namespace ui

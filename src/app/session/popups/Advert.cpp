#include "app/session/MapPopups.h"
#include "app/session/popups/Steps.h"
#include "engine/Random.h"
#include "game/meta/ads/GameAdsController.h"
#include "game/shared/ITutorial.h"

namespace app::popups {

// Only where nothing else has come up; each second time, or on the way to another land.
void ShowAdvert(MapPopups& popups, core::Action onDone) {
    using enum game::shared::EAdsPlace;
    auto& adverts = *game::meta::GameAdsController::Instance();
    const bool isElsewhere = std::exchange(adverts.NeedShowOnNavigationAds, false);
    if (!popups.hasOpened && !game::shared::ITutorial::Instance().IsPlaying()) {
        if (isElsewhere && adverts.CanShowAds(ChangeZone))
            adverts.ShowAd(ChangeZone, {}, {});
        else if (adverts.CanShowAds(Main) && engine::random::Below(2) == 1)
            adverts.ShowAd(Main, {}, {});
    }
    onDone();
}

}  // namespace app::popups

#include "app/session/MapPopups.h"
#include "app/session/popups/Steps.h"
#include "core/Juggler.h"
#include "engine/Random.h"
#include "game/map/MapScene.h"
#include "game/meta/ads/GameAdsController.h"
#include "game/shared/ITutorial.h"
#include "ui/framework/Overlay.h"
#include "ui/framework/WindowManager.h"

namespace app::popups {

// Only where nothing else has come up, and after the comic of a new place; each second time, or on the way to another
// land.
void ShowAdvert(MapPopups& popups, core::Action onDone) {
    if (ui::IsScreenCovered() || game::map::MapScene::Instance()->Comics().IsExpected())
        return core::Juggler::Invoke(
            1, popups.WhileOnMap([&popups, onDone = std::move(onDone)] { ShowAdvert(popups, onDone); }));
    using enum game::shared::EAdsPlace;
    auto& adverts = *game::meta::GameAdsController::Instance();
    const bool isElsewhere = std::exchange(adverts.NeedShowOnNavigationAds, false);
    const bool hasOpened = popups.hasOpened || ui::WindowManager::Instance()->HasOpenedWindows();
    if (!hasOpened && !game::shared::ITutorial::Instance().IsPlaying()) {
        if (isElsewhere && adverts.CanShowAds(ChangeZone))
            adverts.ShowAd(ChangeZone, {}, {});
        else if (adverts.CanShowAds(Main) && engine::random::Below(2) == 1)
            adverts.ShowAd(Main, {}, {});
    }
    onDone();
}

}  // namespace app::popups

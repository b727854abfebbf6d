/*
 * Leads a request for an advert past three hurdles, namely an earlier advert left without an end,
 * no network, and no advert to show, before it starts one. Each hurdle answers false, the last two
 * only after their alert is read. Nothing is given here, as the drops are just passed on.
 */
#include "ui/windows/shop/WatchAdvert.h"

#include "engine/device/OnlineStatus.h"
#include "game/library/LocaleLibrary.h"
#include "game/player/RecordedPlayer.h"
#include "services/analytics/GameAnalyticsController.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/alerts/InternetAlertWindow.h"

namespace ui {

void WatchAdvert(game::shared::EAdsPlace place, const game::player::Drops& drops, std::function<void(bool)> onDone) {
    auto& adverts = *game::meta::GameAdsController::Instance();
    const core::Action onRead = [onDone] { onDone(false); };  // an overlay that asks makes way until then
    // One whose end nobody has told is over: without a network none can come that would end it.
    if (adverts.EndForgottenAd(place)) return onDone(false);
    if (!engine::OnlineStatus::Instance()->IsOnline()) {
        TellNoInternet(onRead);
        return;
    }
    if (!adverts.CanShowAds(place)) {
        const auto texts = game::library::LocaleLibrary::Instance()->Locale();
        const auto& alert = texts->windows.adsAlert;
        OpenAlertWindow(alert.title, alert.description, alert.btn, onRead, true, false);
        return;
    }
    // onRead holds its own copy of onDone, so moving it here takes nothing from the alerts.
    adverts.ShowAd(place, drops, [onDone = std::move(onDone)](services::EAdStatus end) {
        // Any end but Watched counts as not watched, so the caller gives no reward for it.
        onDone(end == services::EAdStatus::Watched);
    });
}

void RecordOfferedAdvert(game::shared::EAdsPlace place) {
    RecordOfferedAdvert(place, game::meta::GameAdsController::Instance()->GetDrops(place));
}

void RecordOfferedAdvert(game::shared::EAdsPlace place, const game::player::Drops& drops) {
    // Recorded as Available, which tells an offer from an advert that was watched.
    services::GameAnalyticsController::LogAdsEvent(StockOfAdvert(drops), place,
                                                   game::meta::GameAdsController::GetAdTypeByPlace(place),
                                                   services::EAdStatus::Available);
}

}  // namespace ui

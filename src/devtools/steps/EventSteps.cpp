/*
 * Lets a player spin the lucky wheel or watch a television advert by a typed step. The spin is
 * over when its step returns; the advert is only begun, and its reward comes from a callback. Both
 * ask their controllers first and return a refusal before any reward is drawn.
 */
#include <fmt/core.h>

#include "devtools/steps/Television.h"
#include "game/meta/ads/GameAdsController.h"
#include "game/meta/events/EventsController.h"
#include "game/meta/gifts/DailyAdsTVController.h"
#include "game/player/resources/DropController.h"

namespace devtools {

using game::meta::DailyAdsTVController;
using game::meta::EventsController;
using game::player::Drops;

// A paid spin costs nothing here. Time may have passed in one frame, and events look only once a second.
static Refusal SpinWheel(game::player::Player& player) {
    EventsController::Instance()->Tick();
    auto& wheel = EventsController::Instance()->RouletteEvent();
    if (!wheel.IsReadyToShow()) return "the lucky wheel isn't there";
    // One spin serves both calls below, so the wheel books the very reward that the player got.
    const auto spin = wheel.DrawSpin(false);
    player.Drop()->ApplyInstantDrop(Drops(spin.reward));
    wheel.PickupBonus(spin);
    return {};
}

// An empty answer means that the advert has begun, not that it was watched. After a refusal onEnd
// isn't called.
Refusal WatchTelevision(std::function<void(services::EAdStatus)> onEnd) {
    auto& television = *DailyAdsTVController::Instance();
    const auto answer = television.CheckCanShowAds();
    if (!answer.canShow) return fmt::format("the next advert comes in {} s", answer.seconds);
    if (!game::meta::GameAdsController::Instance()->CanShowAds(game::shared::EAdsPlace::DailyAdsTV))
        return "there is no advert";
    // Drawn before the advert and copied into the callback, which may run after this function has
    // returned.
    const auto reward = television.DrawNext();
    game::meta::GameAdsController::Instance()->ShowAd(
        game::shared::EAdsPlace::DailyAdsTV, {}, [reward, onEnd = std::move(onEnd)](services::EAdStatus end) {
            // An advert that ended in another way sets no stamp and gives no reward, but onEnd
            // still hears of it.
            if (end == services::EAdStatus::Watched) {
                DailyAdsTVController::Instance()->SetLastAdsShowingStamp();
                if (reward) DailyAdsTVController::Instance()->Take(*reward);
            }
            if (onEnd) onEnd(end);
        });
    return {};
}

static const Step spin{"spin", "", "spins the lucky wheel", SpinWheel},
    tv{"tv", "", "watches an advert of the day's television", [](game::player::Player&) { return WatchTelevision(); }};

}  // namespace devtools

/*
 * Makes one object of each listed type, in the order of the list, and hands the whole list over to
 * the caller.
 */
#include "game/meta/Areas.h"

#include "game/meta/ads/GameAdsController.h"
#include "game/meta/clans/ClanController.h"
#include "game/meta/events/EventsController.h"
#include "game/meta/gifts/DailyAdsTVController.h"
#include "game/meta/mail/MailController.h"
#include "game/meta/offers/SpecialOffersController.h"
#include "game/meta/profile/AvatarsController.h"
#include "game/meta/profile/FramesController.h"
#include "game/meta/profile/MyDataController.h"
#include "game/meta/purchases/Purchases.h"
#include "game/meta/rankings/TopController.h"
#include "game/meta/rating/RateUsController.h"
#include "game/meta/social/PlayerSocial.h"

namespace game::meta {

template <class... Each>
static player::Areas Make() {
    // The comma fold runs from left to right, so the areas lie in the list just as the types stand
    // between the angle brackets.
    player::Areas areas;
    (areas.push_back(std::make_unique<Each>()), ...);
    return areas;
}

player::Areas MakeAreas() {
    // The order is meaningful: put a new type behind those that its Init asks.
    return Make<Purchases, FramesController, AvatarsController, MyDataController, ClanController, TopController,
                RateUsController, GameAdsController, DailyAdsTVController, EventsController, PlayerSocial,
                MailController, SpecialOffersController>();
}

}  // namespace game::meta

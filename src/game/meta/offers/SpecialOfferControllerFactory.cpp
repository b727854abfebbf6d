/*
 * Makes a new controller for an offer type, which the caller then owns. The cases are the TYPE
 * constants of the classes themselves, so two classes that claim the same type won't compile here.
 */
#include "game/meta/offers/SpecialOfferControllerFactory.h"

#include <fmt/format.h>

#include "game/meta/offers/OfferNames.h"
#include "game/meta/offers/PackSpecialOfferControllers.h"
#include "game/meta/offers/PiggySpecialOfferController.h"
#include "game/meta/offers/WithImageSpecialOfferController.h"

namespace game::meta {

std::unique_ptr<SpecialOfferController> SpecialOfferControllerFactory::CreateSpecialOfferController(
    shared::BankType offerType) {
    switch (offerType) {
        case FirstPaySpecialOfferController::TYPE: return std::make_unique<FirstPaySpecialOfferController>();
        case TurnsSpecialOfferController::TYPE: return std::make_unique<TurnsSpecialOfferController>();
        case WithImageSpecialOfferController::TYPE: return std::make_unique<WithImageSpecialOfferController>();
        case PiggySpecialOfferController::TYPE: return std::make_unique<PiggySpecialOfferController>();
        case SingleSpecialOfferController::TYPE: return std::make_unique<SingleSpecialOfferController>();
        default:
            // A type without a case throws instead of giving null, so callers needn't test the
            // result but must expect the exception.
            throw std::invalid_argument(fmt::format("can't create offer controller for type: {}", NameOf(offerType)));
    }
}

}  // namespace game::meta

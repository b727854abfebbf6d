/*
 * Lets callers create a controller by its type without including the concrete classes.
 */
#pragma once
#include <memory>

#include "game/meta/offers/SpecialOfferController.h"

namespace game::meta {

struct SpecialOfferControllerFactory {
    static std::unique_ptr<SpecialOfferController> CreateSpecialOfferController(shared::BankType offerType);
};

}  // namespace game::meta

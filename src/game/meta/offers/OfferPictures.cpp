/*
 * Holds the bundle of one pack at a time and logs an error when it is missing or fails to load.
 */
#include "game/meta/offers/OfferPictures.h"

#include "base/Log.h"
#include "game/meta/offers/OfferNames.h"

namespace game::meta {

void OfferPictures::Load(const library::BankLibItem& pack) {
    if (pack.id == _packId) return;
    Clear();
    // Noted before loading starts, so a pack whose bundle fails isn't tried again until Clear or
    // another pack.
    _packId = pack.id;
    auto complain = [type = NameOf(pack.type), id = pack.id](const char* what) {
        logs::Error("Offer type: {} - bundle {}! Offer will not show. Bank id: {}", type, what, id);
    };
    const auto bundle = pack.Bundle();
    if (!bundle) return complain("is null");
    _bundle.Load(*bundle, [complain] { complain("loaded with error"); });
}

void OfferPictures::Clear() {
    _bundle.Clear();
    _packId = 0;
}

}  // namespace game::meta

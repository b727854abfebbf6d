/*
 * Turns an offer type into a label by using its number as an index into a table, so the order of
 * the names must follow the enum's values.
 */
#include "game/meta/offers/OfferNames.h"

#include <array>
#include <cstddef>

namespace game::meta {

const char* NameOf(shared::BankType type) {
    constexpr std::array Names{"",          "Simple",        "Bundle",      "Conversion", "Bound",
                               "DailySpin", "InfinityLives", "TurnsAction", "WithImage",  "Piggy",
                               "Single",    "Newbie",        "Premium",     "InvalidItem"};
    const auto place = static_cast<size_t>(type);
    return place < Names.size() ? Names[place] : "unknown";
}

}  // namespace game::meta

/*
 * Keeps the currencies as rows with nothing beyond BaseLibItem, and names the id of the hard one.
 */
#pragma once
#include "game/library/BaseLibrary.h"

namespace game::library {

using CurrencyLibItem = BaseLibItem;

class CurrencyLibrary final : public BaseItemListLibrary<CurrencyLibrary, CurrencyLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;
    static constexpr int HARD_ID = 1;
};

}  // namespace game::library

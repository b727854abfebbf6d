/*
 * Looks up a product by its id in the store, and lists the products of one type.
 */
#include "game/library/shop/BankLibrary.h"

namespace game::library {

Row<BankLibItem> BankLibrary::GetItemByStoreId(const std::string& storeId) const {
    return FindItem([&](auto& item) { return item.identificator == storeId; });
}
BankLibrary::Items BankLibrary::GetItemsByType(shared::BankType type) const {
    return FindItems([=](auto& item) { return item.type == type; });
}

}  // namespace game::library

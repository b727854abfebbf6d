#pragma once
#include <string>

namespace services {

// What the store says of a purchase. All of it is empty when there was none.
struct PurchasedProductInfo {
    std::string Id, StoreId, TransactionId;
    int OrderId = 0;
    std::string PurchaseToken, IsoCurrencyCode;
    double LocalizedPrice = 0;
    std::string Receipt;
};

}  // namespace services

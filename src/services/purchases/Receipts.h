#pragma once
#include "base/Json.h"

namespace services {

// The proof of a purchase, as the store package of phones writes it: texts within texts.
struct Receipt {
    std::string Payload;
    FIELDS(Payload)
};
struct Payload {
    std::string json, signature;
    FIELDS(json, signature)
};

struct ReceiptInfo {
    struct Json {
        std::string orderId, packageName, productId, purchaseToken;
        FIELDS(orderId, packageName, productId, purchaseToken)
    } json;  // empty if the receipt can't be read

    explicit ReceiptInfo(const std::string& receipt);
};

struct AmazonReceipt {
    struct AmazonPayload {
        std::string receiptId, userId;
        bool isSandbox = false;
        FIELDS(receiptId, userId, isSandbox)
    };
    std::string Store, TransactionID, Payload;
    FIELDS(Store, TransactionID, Payload)

    AmazonPayload payload() const { return FromJson<AmazonPayload>(Payload); }
};

}  // namespace services

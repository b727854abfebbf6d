#pragma once
#include "game/server/RequestController.h"

namespace game::server {

// Tells the server of a purchase that the store has completed; error TRANSACTION_ALREADY_EXIST says that it knew.
struct BillingCallbackRequest {
    static Sent<Response> Send(const std::string& purchaseToken, const std::string& packageName,
                               const std::string& productStoreSpecificId, bool subscription);
};

struct BillingGetResponse {
    struct Transacrion {
        int bank_id = 0;
        std::string transaction_id;
        FIELDS(bank_id, transaction_id)
    };
    std::vector<Transacrion> transactions;
    FIELDS(transactions)
};
// The player's purchases since that time.
struct BillingGetRequest {
    static Sent<BillingGetResponse> Send(int timestamp);
};

}  // namespace game::server

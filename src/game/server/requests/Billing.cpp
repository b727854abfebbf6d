/*
 * Reports a store purchase to the server, or asks for the purchases since a given time. The report
 * depends on a lookup in the bank tables, which turns the store's product id into the bankId that
 * goes with it.
 */
#include "game/server/requests/Billing.h"

#include "core/log/Debug.h"
#include "game/library/shop/BankLibrary.h"

namespace game::server {

// Of a product that the tables don't know the server hears no more than that there was one.
Sent<Response> BillingCallbackRequest::Send(const std::string& purchaseToken, const std::string& packageName,
                                            const std::string& productStoreSpecificId, bool subscription) {
    const AuthData& auth = RequestController::Instance()->GetAuthData();
    Request<Response> request("billing.callback");
    if (const auto item = library::BankLibrary::Instance()->GetItemByStoreId(productStoreSpecificId)) {
        request.AddArgument("sku", productStoreSpecificId);
        // Follows the kind of build, not the purchase: whatever a debug build reports is marked as
        // a test.
        request.AddArgument("test", Text(core::Debug::isDebugBuild));
        request.AddWWWArgument("purchaseToken", purchaseToken);
        request.AddArgument("packageName", packageName);
        request.AddArgument("bankId", Text(item->id));
        request.AddArgument("subscription", Text(subscription));
        // mobileId goes first; platformId takes its place only where that is empty.
        request.AddArgument("platformId", auth.mobileId.empty() ? auth.platformId : auth.mobileId);
    }
    return RequestController::Instance()->Send(std::move(request));
}

Sent<BillingGetResponse> BillingGetRequest::Send(int timestamp) {
    return SendRequest<BillingGetResponse>("billing.get", {{"timestamp", Text(timestamp)}});
}

}  // namespace game::server

#include "services/purchases/Receipts.h"

#include "core/log/Debug.h"

namespace services {

// Whoever has a receipt can claim its purchase, so none gets into the log.
ReceiptInfo::ReceiptInfo(const std::string& receipt) {
    try {
        json = FromJson<Json>(FromJson<Payload>(FromJson<Receipt>(receipt).Payload).json);
    } catch (const JsonError&) {
        core::Debug::LogError("Could not parse receipt of {} bytes", receipt.size());
    }
}

}  // namespace services

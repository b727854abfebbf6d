#pragma once
#include <filesystem>

#include "base/Json.h"
#include "engine/device/Later.h"
#include "services/purchases/Store.h"

namespace services {

// A store for whoever builds the game: it sells all products of the tables that have a price in dollars, and takes no
// money. Its books are a file, so they outlive a game that is killed.
class TestStore final : public Store {
public:
    enum class Answer { Pay, Cancel, Decline, None, PayAndKill, Ask };  // Ask: whoever sits in front of the screen

    TestStore(const std::filesystem::path& books, Answer answer);

    void Initialize(StoreListener& listener, const std::vector<BillingProduct>& products) override;
    void Forget(const StoreListener& listener) override;
    const std::vector<StoreProduct>& Products() const override { return _products; }
    void InitiatePurchase(const std::string& productId) override;
    void ConfirmPendingPurchase(const std::string& transactionId) override;
    void RestoreTransactions(std::function<void(bool isComplete)> onDone) override;
    bool IsInFront() const override { return _isAsking; }

    // What is kept of a purchase.
    struct Entry {
        std::string transaction, product;
        bool isConfirmed = false;
        FIELDS(transaction, product, isConfirmed)
    };
    const std::vector<Entry>& Books() const { return _books; }

    Answer answer;

private:
    void Take(const StoreProduct& product, Answer answer);
    bool TrySell(const StoreProduct& product);
    void Tell(const Entry& entry);
    void Keep() const;

    std::filesystem::path _file;
    std::vector<Entry> _books;
    std::vector<StoreProduct> _products;
    StoreListener* _listener = nullptr;
    bool _isAsking = false;
    engine::Later _later;
};

}  // namespace services

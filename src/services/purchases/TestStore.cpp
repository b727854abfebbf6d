/*
 * Plays the store of a device, with its sales in _books, which are written to a JSON file.
 * InitiatePurchase settles on an answer, either fixed or chosen in a dialog; Take carries it out,
 * TrySell enters a paid sale in the books, and Tell reports it to the listener with a receipt. An
 * entry stays open until ConfirmPendingPurchase, and each Initialize tells of the open ones again.
 * Answers that need no dialog go through _later, so they don't reach the listener inside its own
 * request.
 */
#include "services/purchases/TestStore.h"

#include <fmt/core.h>

#include <csignal>

#include "base/Log.h"
#include "engine/Clock.h"
#include "engine/Guard.h"
#include "engine/device/Folder.h"
#include "game/library/shop/BankLibrary.h"
#include "services/Outside.h"

namespace services {

TestStore::TestStore(const std::filesystem::path& books, Answer answer) : answer(answer), _file(books) {
    const engine::Folder folder(books.parent_path());
    if (!folder.Exists(books.filename().string())) return;
    try {
        // If the text can't be parsed, _books stays empty, and the old file remains until the next
        // Keep.
        _books = FromJson<std::vector<Entry>>(folder.Read(books.filename().string()));
    } catch (const JsonError& error) {
        logs::Error("The test store begins new books: {}", error.what());
    }
}

void TestStore::Keep() const {
    const engine::Folder folder(_file.parent_path());
    std::filesystem::create_directories(_file.parent_path());
    folder.Replace(_file.filename().string(), ToJson(_books));
}

void TestStore::Initialize(StoreListener& listener, const std::vector<BillingProduct>& products) {
    _listener = &listener;
    _products.clear();
    for (const BillingProduct& product : products) {
        const auto row = game::library::BankLibrary::Instance()->GetItemByStoreId(product.Id);
        // A product without a row or a price in dollars is left out, so buying it ends in
        // ProductUnavailable.
        if (!row || row->usdPrice <= 0) continue;
        _products.push_back({.id = product.Id,
                             .storeId = product.Id,
                             .type = product.Type,
                             .isoCurrencyCode = "USD",
                             .localizedPriceString = fmt::format("${:.2f}", row->usdPrice),
                             .localizedPrice = row->usdPrice});
    }
    _later.Add([this, to = _listener] {
        // Only the listener that asked may get this answer. If A starts and B follows before the
        // task runs, A's task finds B registered and returns, and B hears of its start once.
        if (_listener != to) return;
        _listener->OnInitialized();
        // Goes over a copy, because the listener may confirm or buy while it is being told.
        for (const Entry& entry : std::vector(_books))
            if (!entry.isConfirmed) Tell(entry);
    });
}

void TestStore::Forget(const StoreListener& listener) {
    // Compares first, so that an old listener which goes late doesn't remove its successor.
    if (_listener == &listener) _listener = nullptr;
}

void TestStore::InitiatePurchase(const std::string& productId) {
    const auto found = std::ranges::find(_products, productId, &StoreProduct::id);
    if (found == _products.end())
        return _later.Add([this, productId] {
            if (_listener) _listener->OnPurchaseFailed({.id = productId}, PurchaseFailureReason::ProductUnavailable);
        });
    const auto& ask = Outside::Instance()->ask;
    // With nobody to ask, Ask counts as Pay. The product is copied, since another Initialize would
    // clear _products before the task runs.
    if (answer != Answer::Ask || !ask)
        return _later.Add([this, product = *found] { Take(product, answer == Answer::Ask ? Answer::Pay : answer); });
    _isAsking = true;
    // The buttons stand in the order of Answer, because the chosen number is cast to it: 1 is
    // Cancel, 3 is None. A new button needs its value at the same place.
    ask(fmt::format("Test store: {} for {}", productId, found->localizedPriceString),
        {"Pay", "Cancel", "Decline", "No answer", "Pay and kill the game"}, [this, product = *found](int chosen) {
            _isAsking = false;
            Take(product, static_cast<Answer>(chosen));
        });
}

void TestStore::Take(const StoreProduct& product, Answer chosen) {
    const bool isPaid = chosen == Answer::Pay || chosen == Answer::PayAndKill;
    // The sale is in the file before the game may be killed, so the next start can tell of it. If
    // it couldn't be written, the answer turns into Decline, and PayAndKill doesn't kill either.
    if (isPaid && !TrySell(product)) chosen = Answer::Decline;
    if (chosen == Answer::PayAndKill) std::raise(SIGKILL);
    if (!_listener) return;  // the game is made anew: it hears of what was paid then
    switch (chosen) {
        // The last entry is the one that TrySell has just added.
        case Answer::Pay: return Tell(_books.back());
        case Answer::Cancel: return _listener->OnPurchaseFailed(product, PurchaseFailureReason::UserCancelled);
        case Answer::Decline: return _listener->OnPurchaseFailed(product, PurchaseFailureReason::PaymentDeclined);
        default: return;
    }
}

// Nobody pays for what the books have no room for.
bool TestStore::TrySell(const StoreProduct& product) {
    // The number of entries keeps two sales of one millisecond apart: with two entries at 5000 the
    // new one is TEST.5000.2.
    _books.push_back(
        {.transaction = fmt::format("TEST.{}.{}", engine::Clock::Instance().UtcMilliseconds(), _books.size()),
         .product = product.id});
    if (engine::Guarded([this] { Keep(); })) return true;
    // Taken back, so that the books in memory match the file.
    _books.pop_back();
    return false;
}

// The receipt is written as phones write theirs.
static std::string ReceiptOf(const TestStore::Entry& entry) {
    // Built from the inside out: the purchase is a text within the payload, and that a text within
    // the receipt. ReceiptInfo undoes the three layers in reverse.
    const Json purchase = Json::Record{{"orderId", entry.transaction},
                                       {"packageName", "zembrel"},
                                       {"productId", entry.product},
                                       {"purchaseToken", "token-" + entry.transaction}};
    const Json payload = Json::Record{{"json", purchase.Write()}, {"signature", "test"}};
    return Json(
               Json::Record{{"Store", "TestStore"}, {"TransactionID", entry.transaction}, {"Payload", payload.Write()}})
        .Write();
}

void TestStore::Tell(const Entry& entry) {
    const auto known = std::ranges::find(_products, entry.product, &StoreProduct::id);
    // An open entry may name a product that is no longer sold; it is still told, with its id but
    // without a price.
    StoreProduct product =
        known != _products.end() ? *known : StoreProduct{.id = entry.product, .storeId = entry.product};
    product.transactionId = entry.transaction;
    product.receipt = ReceiptOf(entry);
    if (_listener) _listener->ProcessPurchase(product);
}

void TestStore::ConfirmPendingPurchase(const std::string& transactionId) {
    const auto found = std::ranges::find(_books, transactionId, &Entry::transaction);
    // std::exchange marks the entry and gives its former state, so a second confirmation writes
    // nothing.
    if (found == _books.end() || std::exchange(found->isConfirmed, true)) return;
    Keep();
}

void TestStore::RestoreTransactions(std::function<void(bool)> onDone) {
    _later.Add([onDone = std::move(onDone)] { onDone(true); });  // nothing that it sells lasts
}

}  // namespace services

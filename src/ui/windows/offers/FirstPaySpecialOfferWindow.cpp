/*
 * Shows the pack that an offer of the Conversion kind sells, and opens its window. Load takes the
 * texts, the price and the reward from the offer's current bank item, and LoadRows spreads the
 * reward over two rows. A tap on the button goes to the root window, which runs the purchase, and
 * the sale of any Conversion item closes the window. The opening function wraps the caller's
 * callback, so that closing is logged before the caller goes on.
 */
#include "ui/windows/offers/FirstPaySpecialOfferWindow.h"

#include "engine/scene/Fields.h"
#include "game/meta/purchases/Purchases.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"

namespace ui {

using game::meta::Purchases;
using game::player::Drops;

COMPONENT(FirstPaySpecialOfferWindow, Window, _buyButton, _currencyText, _title, _dropRow0Layout, _dropRow1Layout)

void FirstPaySpecialOfferWindow::Load(const IWindowArgs&) {
    const auto item = OfferOf(Root()).Offer()->CurrentMainBankItem();
    const Drops reward(item->drop);
    _title->SetText(item->description);
    _currencyText->SetText(std::to_string(reward.GetHard()));
    _buyButton->SetText(Purchases::Instance()->PriceOf(*item));
    LoadRows(reward);
}

// Three things in the first row, the boosters that are left in the second.
void FirstPaySpecialOfferWindow::LoadRows(const Drops& reward) {
    constexpr size_t ROW = 3;
    Drops first = reward, second;
    // Load has put the hard currency into a label of its own, so money takes no place in the rows.
    first.money.clear();
    // Each kind of lives fills one place, whatever its amount. With both kinds and three boosters,
    // 3 + 2 is more than ROW: the first row keeps 3 - 2 = 1 booster, and two move down.
    const size_t lives = (reward.lives.value > 0) + (reward.infiniteLives.value > 0);
    if (first.boosts.size() + lives > ROW) {
        const auto end = first.boosts.begin() + static_cast<ptrdiff_t>(ROW - lives);
        second.boosts.assign(end, first.boosts.end());
        first.boosts.erase(end, first.boosts.end());
    }
    // If all fits into the first row, second is still empty here and its row is hidden.
    for (const auto& [row, drops] : {std::pair(&_dropRow0Layout, &first), std::pair(&_dropRow1Layout, &second)}) {
        (*row)->object.SetActive(!drops->IsEmpty());
        (*row)->Load(*drops);
    }
}

void FirstPaySpecialOfferWindow::AttachListeners() {
    listeners += _buyButton->OnClick.Add([this](auto&) { OfferOf(Root()).Buy(); });
    // It gives way to the reward at once.
    listeners += Purchases::Instance()->OnSold.Add([this](const auto& item) {
        if (item.type == game::shared::BankType::Conversion) Close();
    });
}

void OpenFirstPaySpecialOfferWindow(core::Action onDone, bool useQueue) {
    using services::GameAnalyticsController;
    constexpr auto KIND = game::shared::BankType::Conversion;
    // Open checks this too, but without the check here an opening would be logged for a window
    // that never comes.
    if (!SpecialOfferBaseWindow::IsOnSale(KIND)) return onDone ? onDone() : void();
    GameAnalyticsController::LogEvent(services::OpenWindowMetaData("sale"));
    SpecialOfferBaseWindow::Open(
        "FirstPaySpecialOfferWindow", KIND,
        [onDone = std::move(onDone)] {
            GameAnalyticsController::LogEvent(services::CloseWindowMetaData("sale"));
            if (onDone) onDone();
        },
        useQueue);
}

}  // namespace ui

/*
 * Runs a purchase from tap to answer, giving up early with false when the tap, the network or the
 * store doesn't allow it. A successful one plays its sound and shows the reward before onDone
 * hears true.
 */
#include "ui/windows/shop/BuyInStore.h"

#include "core/audio/AudioController.h"
#include "engine/device/OnlineStatus.h"
#include "game/library/texts/ShopTexts.h"
#include "services/purchases/PurchasingService.h"
#include "ui/framework/UiCanvas.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/alerts/InternetAlertWindow.h"
#include "ui/windows/gifts/RewardGetOverlay.h"

namespace ui {

void TellShopIsClosed(core::Action onClosed, bool useQueue) {
    services::WakeStore();
    const auto texts = game::library::Texts<game::library::ShopTexts>();
    OpenAlertWindow(texts->bank.closed, texts->bank.closedDescription, texts->adsAlert.btn, std::move(onClosed), true,
                    useQueue);
}

void BuyInStore(game::meta::Sale sale, std::function<void(bool)> onDone) {
    // This refusal comes without an alert, unlike the two below.
    if (!WindowManager::Instance()->IsTopNoticed()) return onDone(false);
    if (!engine::OnlineStatus::Instance()->IsOnline()) {
        TellNoInternet();
        return onDone(false);
    }
    auto& purchases = *game::meta::Purchases::Instance();
    if (purchases.IsClosed()) {
        TellShopIsClosed();
        return onDone(false);
    }
    // The reward is fixed before the purchase starts, so the overlay later shows the same one that
    // was sold.
    sale.reward = purchases.RewardOf(sale);
    purchases.Buy(sale, [reward = sale.reward, onDone = std::move(onDone)](game::meta::SaleEnd end, int transaction) {
        if (end != game::meta::SaleEnd::Bought) return onDone(false);
        core::AudioController::PlayClip(*UiCanvas::Instance(), "buy", 1, false, core::AudioController::EType::Sound);
        // Without a reward there is no overlay whose end could bring the answer, so it is given at
        // once.
        if (reward.IsEmpty()) return onDone(true);
        ShowRewardGetOverlay(reward, transaction, [onDone] { onDone(true); });
    });
}

}  // namespace ui

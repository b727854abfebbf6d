#include "app/session/MapPopups.h"
#include "app/session/popups/Steps.h"
#include "base/Log.h"
#include "game/library/LocaleLibrary.h"
#include "game/meta/purchases/Purchases.h"
#include "ui/windows/gifts/AdminDropWindow.h"

namespace app::popups {

// What was paid when nobody waited for it any more, one by one.
void ShowUnclaimedPurchases(MapPopups& popups, core::Action onDone) {
    logs::Info("TryGivePendingPurchase");
    const auto late = game::meta::Purchases::Instance()->TakeLate();
    if (!late) return onDone();
    auto next = popups.WhileOnMap([&popups, onDone = std::move(onDone)] { ShowUnclaimedPurchases(popups, onDone); });
    if (late->reward.IsEmpty()) return next();  // it has been noted
    const auto texts = game::library::LocaleLibrary::Instance()->Locale();
    const auto& purchase = texts->windows.pendingPurchases;
    ui::OpenAdminDropWindow(purchase.title, purchase.description, late->reward, late->transaction, std::move(next));
}

}  // namespace app::popups

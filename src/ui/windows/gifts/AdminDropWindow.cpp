#include "ui/windows/gifts/AdminDropWindow.h"

#include "ui/windows/gifts/RewardGetOverlay.h"

namespace ui {

void OpenAdminDropWindow(const std::string&, const std::string&, const game::player::Drops& drops,
                         std::optional<int> transaction, core::Action onClosed) {
    ShowRewardGetOverlay(drops, transaction, std::move(onClosed));
}

}  // namespace ui

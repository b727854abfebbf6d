#include "game/library/prompts/RateUsWindowLibrary.h"
#include "game/meta/rating/RateUsController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "ui/windows/profile/RateUsWindows.h"
#include "windows/Sample.h"

namespace {

// As after the level that the row names.
template <int row>
void Ask() {
    game::player::Player& player = *game::player::Player::Instance();
    const auto& trigger = game::library::RateUsWindowLibrary::Instance()->GetItem(row)->showTrigger.front();
    player.GetData().sessionId = 100;
    player.GetData().rateUsData = {};
    player.SetLevel(static_cast<uint32_t>(std::stoi(trigger.value) - 1), 3);
    game::meta::RateUsController::Instance()->OpenRateUsWindow(trigger.triggerType);
    ui::OpenRateUsWindowByType([] {});
}

const windows::Sample samples[] = {{"RateUsDropWindow", Ask<1>},
                                   {"RateUsStarsWindow", Ask<2>},
                                   {"RateUsWithoutStarsWindow", Ask<3>},
                                   {"RateUsReviewWindow", [] { ui::OpenRateUsReviewWindow(); }}};

}  // namespace

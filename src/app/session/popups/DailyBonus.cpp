#include "app/session/MapPopups.h"
#include "app/session/popups/Steps.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/DailyController.h"
#include "game/shared/ITutorial.h"
#include "ui/windows/gifts/DailyWindow.h"

namespace app::popups {

void ShowDailyBonus(MapPopups& popups, core::Action onDone) {
    auto show = [onDone = std::move(onDone)](bool canShow) {
        canShow && !game::shared::ITutorial::Instance().IsPlaying() ? ui::OpenDailyWindow(onDone) : onDone();
    };
    game::player::Player::Instance()->Daily()->CanShowDaily(popups.WhileOnMap(std::move(show)));
}

// In the first hours the first one comes at a start alone: a newcomer has enough to see.
void ShowNextDailyBonus(MapPopups& popups, core::Action onDone) {
    constexpr int64_t FirstEvening = 12 * 3600;
    auto& player = *game::player::Player::Instance();
    const int64_t sinceRegistered = player.Clock().GetTimeStamp() - player.GetData().registerStamp / 1000;
    const bool isNew = !player.Daily()->IsFirstOpenWindowExist() && sinceRegistered < FirstEvening;
    isNew || !player.Clock().IsSet() ? onDone() : ShowDailyBonus(popups, std::move(onDone));
}

}  // namespace app::popups

#include "app/session/MapPopups.h"
#include "app/session/popups/Steps.h"
#include "game/player/Player.h"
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

// A newcomer gets the first one at the start of a later run.
void ShowNextDailyBonus(MapPopups& popups, core::Action onDone) {
    auto& player = *game::player::Player::Instance();
    const bool canAsk = player.Daily()->IsFirstOpenWindowExist() && player.Clock().IsSet();
    canAsk ? ShowDailyBonus(popups, std::move(onDone)) : onDone();
}

}  // namespace app::popups

#include "app/session/MapPopups.h"
#include "app/session/popups/Steps.h"
#include "core/Juggler.h"
#include "game/map/MapScene.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/DailyController.h"
#include "game/shared/ITutorial.h"
#include "ui/framework/Overlay.h"
#include "ui/windows/gifts/DailyWindow.h"

namespace app::popups {

void ShowDailyBonus(MapPopups& popups, core::Action onDone) {
    auto show = [onDone = std::move(onDone)](bool canShow) {
        canShow && !game::shared::ITutorial::Instance().IsPlaying() ? ui::OpenDailyWindow(onDone) : onDone();
    };
    game::player::Player::Instance()->Daily()->CanShowDaily(popups.WhileOnMap(std::move(show)));
}

// On the first evening there is enough to see: then a gift comes at a start alone.
static bool IsForStartsAlone() {
    constexpr int64_t FirstEvening = 12 * 3600;
    auto& player = *game::player::Player::Instance();
    const int64_t registered = player.GetData().registerStamp / 1000, now = player.Clock().GetTimeStamp();
    const bool isNew = registered == 0 || now < registered + FirstEvening;
    return !player.Clock().IsSet() || (isNew && !player.Daily()->IsFirstOpenWindowExist());
}

bool IsDailyBonusWaiting() {
    const auto canShow = std::make_shared<bool>(false);
    if (!IsForStartsAlone())  // the time is known: the answer comes at once
        game::player::Player::Instance()->Daily()->CanShowDaily([canShow](bool can) { *canShow = can; });
    return *canShow;
}

// It waits for the map to be seen.
void ShowNextDailyBonus(MapPopups& popups, core::Action onDone) {
    if (IsForStartsAlone()) return onDone();
    if (!ui::IsScreenCovered() && !game::map::MapScene::Instance()->Comics().IsExpected())
        return ShowDailyBonus(popups, std::move(onDone));
    core::Juggler::Invoke(
        0.2f, popups.WhileOnMap([&popups, onDone = std::move(onDone)] { ShowNextDailyBonus(popups, onDone); }));
}

}  // namespace app::popups

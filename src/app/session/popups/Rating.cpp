#include "app/session/MapPopups.h"
#include "app/session/popups/Steps.h"
#include "core/util/InternetChecker.h"
#include "game/meta/rating/RateUsController.h"
#include "game/shared/ITutorial.h"
#include "ui/windows/profile/RateUsWindows.h"

namespace app::popups {

void AskForRating(MapPopups& popups, core::Action onDone) {
    const bool canAsk =
        core::InternetChecker::IsConnectionAvailable() && !game::shared::ITutorial::Instance().IsPlaying();
    popups.hasOpened |= canAsk && !game::meta::RateUsController::Instance()->WindowToOpen().empty();
    canAsk ? ui::OpenRateUsWindowByType(std::move(onDone)) : onDone();
}

}  // namespace app::popups

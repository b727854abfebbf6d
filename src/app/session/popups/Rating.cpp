/*
 * Opens the window that asks for a rating if there is a connection and no lesson is playing, else
 * goes on at once; the waiting check ignores lessons.
 */
#include "app/session/popups/Steps.h"
#include "core/util/InternetChecker.h"
#include "game/shared/ITutorial.h"
#include "ui/windows/profile/RateUsWindows.h"

namespace app::popups {

void AskForRating(MapPopups&, core::Action onDone) {
    const bool canAsk =
        core::InternetChecker::IsConnectionAvailable() && !game::shared::ITutorial::Instance().IsPlaying();
    canAsk ? ui::OpenRateUsWindowByType(std::move(onDone)) : onDone();
}

bool IsRatingWaiting() { return core::InternetChecker::IsConnectionAvailable() && ui::HasRateUsWindow(); }

}  // namespace app::popups

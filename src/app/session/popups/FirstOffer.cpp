/*
 * Opens the offer after a delay of 0.5; if the map is left before that, neither window nor onDone
 * follows.
 */
#include "app/session/MapPopups.h"
#include "app/session/popups/Steps.h"
#include "core/Juggler.h"
#include "ui/windows/offers/FirstPaySpecialOfferWindow.h"

namespace app::popups {

void ShowFirstPaySpecialOfferWindow(MapPopups& popups, core::Action onDone) {
    core::Juggler::Invoke(
        0.5f, popups.WhileOnMap([onDone = std::move(onDone)] { ui::OpenFirstPaySpecialOfferWindow(onDone); }));
}

}  // namespace app::popups

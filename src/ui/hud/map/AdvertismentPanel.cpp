/*
 * Opens the adverts TV from a side button, or an alert when there is no connection. Whether the
 * panel is wanted is asked of the TV's controller, on each showing and whenever the offers change.
 */
#include "ui/hud/map/AdvertismentPanel.h"

#include "core/util/InternetChecker.h"
#include "engine/scene/Fields.h"
#include "game/library/texts/HudTexts.h"
#include "game/meta/ads/GameAdsController.h"
#include "game/meta/gifts/DailyAdsTVController.h"
#include "ui/windows/alerts/InternetAlertWindow.h"
#include "ui/windows/gifts/DailyAdsTVWindow.h"

namespace ui {

COMPONENT(AdvertismentPanel, SidePanel, _advertismentButton, _hint)

void AdvertismentPanel::Load() { _hint->SetText(game::library::Texts<game::library::HudTexts>()->ads.hint); }

void AdvertismentPanel::AttachListeners() {
    listeners += game::meta::GameAdsController::Instance()->OnOffersChanged.Add([this] { Refresh(); });
    listeners += _advertismentButton->OnClick.Add([](auto&) {
        // The connection is tested at the click, as it may have changed since the panel came up.
        if (core::InternetChecker::IsConnectionAvailable()) return OpenDailyAdsTVWindow();
        OpenInternetAlertWindow();
    });
}

void AdvertismentPanel::Show() {
    // The answer must be fresh before the base class shows the panel.
    Refresh();
    SidePanel::Show();
}

void AdvertismentPanel::Refresh() { SetWanted(game::meta::DailyAdsTVController::Instance()->IsPanelAvailable()); }

}  // namespace ui

#include "ui/windows/clans/ClanInfoWindow.h"

#include "game/library/LocaleLibrary.h"
#include "game/server/requests/Clans.h"
#include "ui/windows/alerts/AlertWindow.h"

namespace ui {

void OpenClanInfoWindow(const game::server::ClanGetCurrentResponse& clan, bool, bool useQueue, engine::Object* opener) {
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    OpenAlertWindow(locale->windows.clanInfo.title, clan.title, locale->windows.alert.btn, {}, true, useQueue, opener);
}

}  // namespace ui

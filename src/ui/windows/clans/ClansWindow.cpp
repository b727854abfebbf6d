#include "ui/windows/clans/ClansWindow.h"

#include "game/library/LocaleLibrary.h"
#include "ui/windows/alerts/AlertWindow.h"

namespace ui {

void OpenClansWindow(core::Action onClosed, bool useQueue, engine::Object* opener) {
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    OpenAlertWindow(locale->windows.clans.title, locale->panels.clan.clanLocked.createOrJoin, locale->windows.alert.btn,
                    std::move(onClosed), true, useQueue, opener);
}

}  // namespace ui

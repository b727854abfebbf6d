#include "ui/windows/profile/OtherPlayerProfileWindow.h"

#include "game/library/LocaleLibrary.h"
#include "game/server/requests/Friends.h"
#include "game/shared/NameOf.h"
#include "ui/framework/UiCanvas.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/screen/WaitingOverlays.h"

namespace ui {

void OpenOtherPlayerProfileWindow(const game::server::UserGetProfileResponse& profile, int uid, bool useQueue,
                                  engine::Object* opener) {
    const auto& texts = game::library::LocaleLibrary::Instance()->Locale()->windows;
    OpenAlertWindow(texts.profile.title, game::shared::NameOf(profile.nickName, uid), texts.alert.btn, {}, true,
                    useQueue, opener);
}

void TryOpenOtherPlayerProfileWindow(int uid) {
    using Result = game::server::RequestResult<game::server::UserGetProfileResponse>;
    auto& waiting = ShowThrobberLoadingOverlay();
    game::server::UserGetProfileRequest::Send(uid)->Tell(&waiting, [&waiting, uid](const Result& result) {
        waiting.Hide();
        if (result.IsSuccess()) OpenOtherPlayerProfileWindow(result.data, uid, false);
    });
}

}  // namespace ui

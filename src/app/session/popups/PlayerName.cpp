#include "app/session/popups/Steps.h"
#include "game/library/ControlLibrary.h"
#include "game/meta/profile/MyDataController.h"
#include "game/player/Player.h"
#include "ui/windows/profile/SetUserNameWindow.h"

namespace app::popups {

// Once, behind a certain level. Whoever was further already when the game began to ask isn't bothered.
void AskForName(MapPopups&, core::Action onDone) {
    if (!ui::SetUserNameWindow::IsWantsToOpen()) return onDone();
    const int asked = game::library::ControlLibrary::Instance()->Client()->userNameWindowRequiredLevelNum + 1;
    if (game::player::Player::Instance()->CurrentLevelOrder() <= asked)
        return (void)ui::OpenSetUserNameWindow(std::move(onDone));
    game::meta::MyDataController::Instance()->SetSetNickNameWindowIsShowedOneTime(true);
    onDone();
}

}  // namespace app::popups

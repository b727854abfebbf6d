/*
 * Opens the windows of the wheel, the adverts' television and the automatic event. The wheel and
 * the event depend on the player's level and on controllers shared by all samples, so their state
 * is set up first and the window opened last.
 */
#include "engine/device/OnlineStatus.h"
#include "game/library/ControlLibrary.h"
#include "game/meta/events/EventsController.h"
#include "game/player/Player.h"
#include "ui/windows/gifts/AutoEventTransitionWindow.h"
#include "ui/windows/gifts/DailyAdsTVWindow.h"
#include "ui/windows/gifts/SlotWindow.h"
#include "windows/Sample.h"

// After so many spins of this run.
static void OpenWheel(int spins) {
    auto& player = *game::player::Player::Instance();
    auto& wheel = game::meta::EventsController::Instance()->RouletteEvent();
    // The wheel is shown as if online, whatever the device says.
    engine::OnlineStatus::Instance()->Force(true);
    player.SetLevel(20, 3);
    wheel.DebugResetEvent();  // it may have been opened before
    // Switched on only after the level is set and the event reset, as both decide what it starts
    // from.
    wheel.TryOn(player.Clock().GetTimeStamp());
    while (spins-- > 0) wheel.PickupBonus(wheel.DrawSpin(false));
    ui::OpenSlotWindow();
}

// Behind the last level, once its pictures have come.
static void Invite() {
    const auto control = game::library::ControlLibrary::Instance()->Client();
    game::player::Player::Instance()->SetLevel(static_cast<uint32_t>(control->lastLevel), 3);
    // The pictures may take long, so the limit is set to 60 here.
    windows::Ground::Instance()->hand.WaitUntil(
        [] { return game::meta::EventsController::Instance()->AutoEvent().IsReadyToShow(); }, 60);
    ui::OpenAutoEventTransitionWindow([] {});
}

// Four spins taken beforehand leave the fifth to be shown, hence the 5 in the name.
static const windows::Sample freeSpin{"SlotWindow", [] { OpenWheel(0); }},
    lastSpin{"SlotWindow-5", [] { OpenWheel(4); }}, television{"DailyAdsTVWindow", [] { ui::OpenDailyAdsTVWindow(); }},
    invitation{"AutoEventTransitionWindow", Invite};

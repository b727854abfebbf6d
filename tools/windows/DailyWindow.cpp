/*
 * Opens the daily gifts on a chosen day, which has to be set before the window is built.
 */
#include "ui/windows/gifts/DailyWindow.h"
#include "game/player/Player.h"
#include "game/player/progress/DailyController.h"
#include "windows/Sample.h"

// Counts the days already past: 0 shows the first day, 3 the fourth.
template <int daysBefore>
static void OpenDay() {
    game::player::Player::Instance()->Daily()->SetDayFromHud(daysBefore);
    ui::OpenDailyWindow();
}

static const windows::Sample firstDay{"DailyWindow", OpenDay<0>, nullptr},
    fourthDay{"DailyWindow-4", OpenDay<3>, nullptr};

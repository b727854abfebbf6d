#include "ui/windows/gifts/DailyWindow.h"
#include "game/player/Player.h"
#include "game/player/progress/DailyController.h"
#include "windows/Sample.h"

static const windows::Sample firstDay{"DailyWindow", [] { ui::OpenDailyWindow(); }, nullptr};
static const windows::Sample fourthDay{"DailyWindow-4",
                                       [] {
                                           game::player::Player::Instance()->Daily()->SetDayFromHud(3);
                                           ui::OpenDailyWindow();
                                       },
                                       nullptr};

// The lucky wheel: from the call that opens it to the end of its first frame, and with all of its reels turning. Then
// the pictures of the levels without end, which only those have who have won all others.

#include <algorithm>

#include "PlayedGame.h"
#include "engine/device/OnlineStatus.h"
#include "engine/draw/Texture.h"
#include "game/library/ControlLibrary.h"
#include "game/meta/events/EventsController.h"
#include "game/player/Player.h"
#include "ui/framework/WindowManager.h"
#include "ui/windows/gifts/SlotWindow.h"

namespace {

// 0 while they aren't there.
double PicturesOfTheEvent() {
    const auto& event = game::meta::EventsController::Instance()->AutoEvent();
    if (!event.Factory()) return 0;
    std::set<const engine::Texture*> textures;
    for (const char* name : {"panel_ico", "windowPic", "AutoEventScreenBg", "autoEventBg"})
        textures.insert(event.Factory()->GetSprite(name, false)->texture.get());
    return bench::Megabytes(textures);
}

void RunEvents() {
    bench::PlayedGame played({.number = 3});
    engine::Stage& stage = played.stage;
    engine::OnlineStatus::Instance()->Force(true);
    game::player::Player::Instance()->SetLevel(20, 3);
    played.Pass(240);
    auto& wheel = game::meta::EventsController::Instance()->RouletteEvent();
    for (int spins = 0; spins < 4; ++spins) wheel.PickupBonus(wheel.DrawSpin(false));  // the next one turns all reels

    auto open = [&] {
        ui::OpenSlotWindow();
        stage.Run(1 / 60.f);
    };
    bench::Report("events.wheel_first_ms", bench::Time(1, open), "ms");
    double best = 1e9;
    for (int i = 0; i < 10; ++i) {
        ui::WindowManager::Instance()->CloseAllWindows(true);
        played.Pass(10);
        best = std::min(best, bench::Time(1, open));
    }
    bench::Report("events.wheel_again_ms", best, "ms");
    played.Pass(60);
    bench::Frames spinning(stage);
    spinning.Run(60);
    bench::Report("events.reels_ms", spinning.Fastest(), "ms");
    bench::Report("events.reels_draw_calls", stage.window.DrawCalls(), "calls");
    ui::WindowManager::Instance()->CloseAllWindows(true);

    bench::Report("events.pictures_level_20_mb", PicturesOfTheEvent(), "MB");
    const int last = game::library::ControlLibrary::Instance()->Client()->lastLevel;
    game::player::Player::Instance()->SetLevel(static_cast<uint32_t>(last), 3);
    stage.RunUntil([] { return game::meta::EventsController::Instance()->AutoEvent().IsReadyToShow(); });
    bench::Report("events.pictures_last_level_mb", PicturesOfTheEvent(), "MB");
    engine::OnlineStatus::Instance()->Force({});
}

const bench::Group events{"events", RunEvents, bench::Log::Off};

}  // namespace

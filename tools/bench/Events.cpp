// The lucky wheel: from the call that opens it to the end of its first frame, and with all of its reels turning. Then
// the pictures of the levels without end, which only those have who have won all others.

#include <algorithm>
#include <filesystem>

#include "Bench.h"
#include "Places.h"
#include "app/session/Session.h"
#include "engine/Hand.h"
#include "engine/Stage.h"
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
    const auto user = std::filesystem::temp_directory_path() / "zembrel-bench";
    engine::Stage stage({.hidden = true});
    app::Session game({.content = BuildDir() + "/content", .user = user, .silent = true, .locale = "en"},
                      {.number = 3});
    auto pass = [&](int frames) {
        while (frames-- > 0) stage.Run(1 / 60.f);
    };
    stage.RunUntil([&] { return game.IsPlaying(); });
    engine::OnlineStatus::Instance()->Force(true);
    game::player::Player::Instance()->SetLevel(20, 3);
    pass(240);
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
        pass(10);
        best = std::min(best, bench::Time(1, open));
    }
    bench::Report("events.wheel_again_ms", best, "ms");
    pass(60);
    double spinning = 1e9;
    for (int i = 0; i < 60; ++i) {
        const double before = bench::ProcessorMilliseconds();
        stage.Run(1 / 60.f);
        spinning = std::min(spinning, bench::ProcessorMilliseconds() - before);
    }
    bench::Report("events.reels_ms", spinning, "ms");
    bench::Report("events.reels_draw_calls", stage.window.DrawCalls(), "calls");
    ui::WindowManager::Instance()->CloseAllWindows(true);

    bench::Report("events.pictures_level_20_mb", PicturesOfTheEvent(), "MB");
    const int last = game::library::ControlLibrary::Instance()->Client()->lastLevel;
    game::player::Player::Instance()->SetLevel(static_cast<uint32_t>(last), 3);
    stage.RunUntil([] { return game::meta::EventsController::Instance()->AutoEvent().IsReadyToShow(); });
    bench::Report("events.pictures_last_level_mb", PicturesOfTheEvent(), "MB");
    engine::OnlineStatus::Instance()->Force({});
    std::filesystem::remove_all(user);
}

const bench::Group events{"events", RunEvents, bench::Log::Off};

}  // namespace

// From the call that opens a window to the end of its first frame, without the pixels: the richest one, which begins a
// level, for the first time, and a message again and again. Then the profile, 60 pictures to choose from, 100 statues
// and a shop with 40 products.

#include <algorithm>

#include "PlayedGame.h"
#include "engine/device/OnlineStatus.h"
#include "game/meta/purchases/Purchases.h"
#include "services/purchases/PurchasingService.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/level/StartLevelWindow.h"
#include "ui/windows/profile/FramesWindow.h"
#include "ui/windows/profile/ProfileWindow.h"
#include "ui/windows/profile/StatuesWindow.h"
#include "ui/windows/shop/BankWindow.h"

namespace {

// 60 pictures, and 100 statues of the first place.
void FillTables() {
    // Ids and orders run from 100 to 159, while the file names go round through seven pictures:
    // entry 0 and entry 7 both get ava_1.
    auto avatars = std::make_shared<std::vector<game::library::AvatarsLibItem>>(60);
    for (int i = 0; i < 60; ++i) {
        auto& avatar = (*avatars)[static_cast<size_t>(i)];
        avatar.id = avatar.order = 100 + i;
        avatar.fileName = "ava_" + std::to_string(1 + i % 7);
        avatar.typeOfReceipt.type = "empty";
    }
    game::library::AvatarsLibrary::Instance()->Load(avatars);
    // Ids run from 1 to 100.
    auto statues = std::make_shared<std::vector<game::library::StatueLibItem>>(100);
    for (int i = 0; i < 100; ++i) {
        auto& statue = (*statues)[static_cast<size_t>(i)];
        statue.id = 1 + i;
        statue.title = "A statue";
        statue.levels = {1001};
    }
    game::library::StatueLibrary::Instance()->Load(statues);
}

// Packs with two boosters, and heaps of keys.
void FillShop(engine::Stage& stage) {
    using game::shared::BankType, game::shared::DropData;
    // Of the 40 products, 0 to 3 are Newbie, 4 to 19 are Bundle and 20 to 39 are Simple, so the
    // shop has several kinds to lay out.
    auto products = std::make_shared<std::vector<game::library::BankLibItem>>(40);
    for (int i = 0; i < 40; ++i) {
        auto& product = (*products)[static_cast<size_t>(i)];
        product.id = 1 + i;
        product.title = "A bag";
        product.type = i < 4 ? BankType::Newbie : i < 20 ? BankType::Bundle : BankType::Simple;
        product.identificator = "bench." + std::to_string(i);
        product.usdPrice = 1;
        product.drop = {{.id = DropData::CURRENCY, .data = {.currency = {{1, 100}}}}};
        // The first 20, which are the Newbie and Bundle packs, hold boosters on top of the
        // currency that every product gives.
        if (i < 20) product.drop.push_back({.id = DropData::BOOST, .data = {.boost = {{1, 1}, {2, 3}}}});
    }
    // The products are in the library and the status is online before purchasing starts. Then the
    // stage runs until purchases are ready, so that this wait doesn't fall into the shop's time.
    game::library::BankLibrary::Instance()->Load(products);
    engine::OnlineStatus::Instance()->Force(true);
    services::InitPurchasing();
    stage.RunUntil([] { return game::meta::Purchases::Instance()->IsReady(); });
}

void RunWindows() {
    bench::PlayedGame played({.number = 3}, {.store = "pay", .adverts = "watch"});
    engine::Stage& stage = played.stage;
    // Opening alone isn't the whole cost: the frame that follows is part of the measured call.
    auto open = [&] {
        ui::OpenAlertWindow("The end of the map", "You have explored all that there is.", "Great");
        stage.Run(1 / 60.f);
    };
    // Four seconds of frames pass first, so that work left from the start of the game stays out of
    // the first window's time.
    played.Pass(240);

    auto begin = [&] {
        ui::OpenStartLevelWindow(game::library::LevelLibrary::Instance()->LevelsByOrder()[3], 1,
                                 [](bool, const auto&) {});
        stage.Run(1 / 60.f);
    };
    // Timed only once, because a window can be opened for the first time only once. It has to come
    // before the other windows for the same reason.
    bench::Report("windows.first_ms", bench::Time(1, begin), "ms");
    double slowest = 0;  // it can't be seen before the next frames
    // The second after the opening, frame by frame; the slowest of its 60 frames is what gets
    // reported.
    for (int i = 0; i < 60; ++i) slowest = std::max(slowest, bench::Time(1, [&] { stage.Run(1 / 60.f); }));
    bench::Report("windows.coming_ms", slowest, "ms");
    double best = 1e9;
    for (int i = 0; i < 10; ++i) {
        ui::WindowManager::Instance()->CloseAllWindows(true);
        // Ten frames run between closing and the next opening, outside the measured time, so that
        // what closing leaves behind isn't charged to the new window.
        played.Pass(10);
        best = std::min(best, bench::Time(1, open));
    }
    bench::Report("windows.open_ms", best, "ms");
    // The last message is still open here. After a second of frames, the draw calls are those of
    // the map with this window on it.
    played.Pass(60);
    bench::Report("windows.draw_calls", stage.window.DrawCalls(), "calls");
    // Filled only now, after the start window and the message have been measured, and before the
    // windows that show these tables.
    FillTables();
    // Every window goes through the same steps: close the others, let ten frames pass, time the
    // opening with its first frame, then find the slowest of the next 60. "profile" is reported as
    // windows.profile_ms and windows.profile_coming_ms. The opener is a plain function pointer, so
    // the lambdas given to it can't capture anything.
    auto measure = [&](const std::string& name, void (*openIt)()) {
        ui::WindowManager::Instance()->CloseAllWindows(true);
        played.Pass(10);
        bench::Report(("windows." + name + "_ms").c_str(),
                      bench::Time(1,
                                  [&] {
                                      openIt();
                                      stage.Run(1 / 60.f);
                                  }),
                      "ms");
        double longest = 0;
        for (int i = 0; i < 60; ++i) longest = std::max(longest, bench::Time(1, [&] { stage.Run(1 / 60.f); }));
        bench::Report(("windows." + name + "_coming_ms").c_str(), longest, "ms");
    };
    measure("profile", [] { ui::OpenProfileWindow(); });
    measure("pictures", [] { ui::OpenFramesWindow(); });
    measure("statues", [] { ui::OpenStatuesWindow(); });
    // Called outside measure, so neither loading the products nor waiting for purchases counts.
    FillShop(stage);
    measure("shop", [] { ui::OpenBankWindow(); });
    // The same window a second time: the difference from "shop" shows what only the first opening
    // costs.
    measure("shop_again", [] { ui::OpenBankWindow(); });
    ui::WindowManager::Instance()->CloseAllWindows(true);
    engine::OnlineStatus::Instance()->Force({});
}

const bench::Group windows{"windows", RunWindows, bench::Log::Off};

}  // namespace

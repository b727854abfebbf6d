// Special offers: one look at all of them, with 200 packs that this player can't have.

#include <fmt/format.h>

#include "Bench.h"
#include "TempFolder.h"
#include "engine/device/OnlineStatus.h"
#include "engine/device/Settings.h"
#include "game/library/LibrariesData.h"
#include "game/library/LibraryList.h"
#include "game/meta/offers/SpecialOffersController.h"
#include "game/player/Player.h"
#include "game/player/storage/GamePrefsStorage.h"

namespace {

// The types go round through 7 to 10, the four that bankType declares: pack 1 gets 8, pack 3 gets
// 10 and pack 4 gets 7. Only the first pack goes without a comma before it. Doubled braces are how
// fmt writes a single one.
std::string TwoHundredPacks() {
    std::string packs;
    for (int id = 1; id <= 200; ++id)
        packs += fmt::format(
            R"({}{{"id":{},"type":{},"duration":9,"targeting":[{{"data":{{"balance":{{"min":5,"max":9}}}}}}]}})",
            id == 1 ? "" : ",", id, id % 4 + 7);
    return fmt::format(R"({{"bankType":[{{"id":7}},{{"id":8}},{{"id":9}},{{"id":10}}],"bank":[{}]}})", packs);
}

void RunOffers() {
    // Locals go in reverse order, so the folder outlives the settings that are kept in it.
    const TempFolder user;
    engine::Settings settings(engine::Folder(user.path));
    game::library::LibraryList tables;
    tables.LoadData(
        std::make_shared<game::library::LibrariesData>(FromJson<game::library::LibrariesData>(TwoHundredPacks())));
    engine::OnlineStatus online;
    online.Force(true);
    game::player::GamePrefsStorage storage;
    game::player::Player player(storage);
    game::meta::SpecialOffersController offers;
    offers.Init();
    // One measured call is sixty updates, a second's worth of frames, and not a single update.
    const auto passASecond = [&] {
        for (int frame = 0; frame < 60; ++frame) offers.Update();
    };
    bench::Report("offers.tick_ms", bench::BestTime(100, passASecond), "ms");
}

const bench::Group offers{"offers", RunOffers};

}  // namespace

// What all offers beside the map add to a frame, and whether their countdowns leave the heap alone while they read the
// same.

#include "PlayedGame.h"
#include "engine/device/OnlineStatus.h"
#include "game/meta/offers/SpecialOffersController.h"
#include "game/player/Player.h"
#include "offers/Standing.h"

namespace {

struct MapFrame {
    double milliseconds = 1e9;
    long allocations = 1L << 30;
};

// The best of many: in between seconds pass, and texts change.
MapFrame Measure(engine::Stage& stage) {
    MapFrame best;
    for (int i = 0; i < 240; ++i) {
        const double begin = bench::ProcessorMilliseconds();
        const long before = bench::Allocations();
        stage.Run(1 / 60.f);
        best.allocations = std::min(best.allocations, bench::Allocations() - before);
        best.milliseconds = std::min(best.milliseconds, bench::ProcessorMilliseconds() - begin);
    }
    return best;
}

void RunSideColumns() {
    bench::PlayedGame played({.playsAtOnce = true});
    engine::Stage& stage = played.stage;
    stage.RunUntil([] { return engine::Hand::Find("GamePanelVertical") != nullptr; });
    engine::OnlineStatus::Instance()->Force(true);
    played.Pass(240);

    using game::shared::BankType;
    game::meta::SpecialOffersController::Instance()->SetUpAgain({});
    played.Pass(60);
    const MapFrame without = Measure(stage);
    offers::Stand({{BankType::WithImage}, {BankType::Piggy}, {BankType::Conversion}});
    stage.RunUntil(offers::AreReady);
    played.Pass(60);
    const MapFrame with = Measure(stage);
    bench::Report("columns.offers_ms", with.milliseconds - without.milliseconds, "ms");
    bench::Report("columns.offers_allocations", static_cast<double>(with.allocations - without.allocations), "a frame");
    engine::OnlineStatus::Instance()->Force({});
}

const bench::Group columns{"columns", RunSideColumns, bench::Log::Off};

}  // namespace

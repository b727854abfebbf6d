// A record of a level with its text, while one is played; and those that wait for a server: stored, and read again.
#include <filesystem>

#include "Bench.h"
#include "Places.h"
#include "app/session/Session.h"
#include "engine/Stage.h"
#include "services/analytics/DizoravadAnalyticsService.h"
#include "services/analytics/LevelRecords.h"

namespace {

void RunAnalytics() {
    const auto user = std::filesystem::temp_directory_path() / "zembrel-bench-analytics";
    engine::Stage stage({.hidden = true});
    app::Session game({.content = BuildDir() + "/content", .user = user, .silent = true, .locale = "en"},
                      {.number = 1});
    stage.RunUntil([&] { return game.IsPlaying(); });
    size_t bytes = 0;
    bench::Report("analytics.record_ms",
                  bench::Time(1000, [&] { bytes = services::CompleteLevelData().GetJson().size(); }), "ms");
    bench::Report("analytics.record_bytes", static_cast<double>(bytes), "bytes");

    services::DizoravadAnalyticsService waiting;
    waiting.Initialize();
    for (size_t i = 0; i < services::DizoravadAnalyticsService::MostKept; ++i)
        waiting.HandleCustom(services::CompleteLevelData());
    bench::Report("analytics.store_ms", bench::Time(5, [&] { waiting.SaveToFile(); }), "ms");
    bench::Report("analytics.read_ms", bench::Time(1, [] { services::DizoravadAnalyticsService().Initialize(); }),
                  "ms");
    std::filesystem::remove_all(user);
}

const bench::Group analytics{"analytics", RunAnalytics, bench::Log::Off};

}  // namespace

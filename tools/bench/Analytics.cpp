// A record of a level with its text, while one is played; and those that wait for a server: stored, and read again.

#include "PlayedGame.h"
#include "services/analytics/DizoravadAnalyticsService.h"
#include "services/analytics/LevelRecords.h"

namespace {

void RunAnalytics() {
    const bench::PlayedGame played({.number = 1});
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
}

const bench::Group analytics{"analytics", RunAnalytics, bench::Log::Off};

}  // namespace

#pragma once
#include "services/analytics/AnalyticsFaces.h"

namespace game::match3scene {

// What records tell of the level that is played.
class LevelSnapshot final : public services::AnalyticsRound {
    void Describe(services::GameEventData& record) const override;
    void DescribeLevel(services::LevelData& record) const override;
};

}  // namespace game::match3scene

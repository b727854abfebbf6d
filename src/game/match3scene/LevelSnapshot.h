#pragma once
#include "services/analytics/AnalyticsFaces.h"

namespace game::match3scene {

// What records tell of the round in this scene. Without one it says nothing.
class LevelSnapshot final : public services::AnalyticsRound {
    void Describe(services::GameEventData& record) const override;
    void DescribeLevel(services::LevelData& record) const override;
};

}  // namespace game::match3scene

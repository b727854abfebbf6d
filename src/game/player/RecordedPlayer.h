#pragma once
#include "services/analytics/AnalyticsFaces.h"
#include "services/analytics/StockChange.h"

namespace game::player {

class Player;
struct Drops;

// The player as analytics see it.
class RecordedPlayer final : public services::AnalyticsPlayer {
public:
    explicit RecordedPlayer(Player& player) : _player(player) {}

private:
    void Describe(services::GameEventData& record) const override;
    void DescribeLevel(services::LevelData& record) const override;
    int SessionId() const override;
    std::string MobileId() const override;
    std::string PublicId() const override;
    Subscription OnMobileIdChanged(std::function<void()> handler) override;
    std::string PushToken() const override;
    void SetPushToken(const std::string& token) override;
    void SetConversionData(const std::string& adset, const std::string& campaign,
                           const std::string& attribution) override;

    Player& _player;
};

// What a reward adds to the player's stock; each minute of endless lives counts as a life.
services::StockChange StockOf(const Drops& drops);
// The same for records of adverts, where minutes of endless lives don't count.
services::StockChange StockOfAdvert(const Drops& drops);

}  // namespace game::player

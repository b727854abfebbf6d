#pragma once
#include "services/analytics/Snapshot.h"
#include "services/analytics/StockChange.h"

namespace game::player {

class Player;
struct Drops;

// What records tell of the player.
class RecordedPlayer final : public services::PlayerSnapshot {
public:
    explicit RecordedPlayer(Player& player) : _player(player) {}

private:
    void Describe(services::GameEventData& record) const override;
    void DescribeLevel(services::LevelData& record) const override;

    Player& _player;
};

services::StockChange StockOf(const Drops& drops);  // minutes of endless lives don't count

}  // namespace game::player

#pragma once
#include "base/InstanceOf.h"
#include "game/player/PlayerSubcontroller.h"

namespace game::meta {

// When the player is asked to rate the game.
class RateUsController final : public player::PlayerSubcontroller {
public:
    static RateUsController* Instance() { return InstanceOf<RateUsController>::Current(); }

    void ReloadData(player::PlayerData&) override {}
    void Clear() override {}
    void Init() override {}
    void Dispose() override {}

private:
    InstanceOf<RateUsController> _instance{this};
};

}  // namespace game::meta

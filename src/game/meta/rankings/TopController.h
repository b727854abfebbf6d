#pragma once
#include "base/InstanceOf.h"
#include "game/player/PlayerSubcontroller.h"

namespace game::meta {

// Who stands where among players and clans.
class TopController final : public player::PlayerSubcontroller {
public:
    static TopController* Instance() { return InstanceOf<TopController>::Current(); }

    void ReloadData(player::PlayerData&) override {}
    void Clear() override {}
    void Init() override {}
    void Dispose() override {}

private:
    InstanceOf<TopController> _instance{this};
};

}  // namespace game::meta

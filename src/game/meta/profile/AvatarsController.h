#pragma once
#include "base/InstanceOf.h"
#include "game/player/PlayerSubcontroller.h"

namespace game::meta {

// The player's picture.
class AvatarsController final : public player::PlayerSubcontroller {
public:
    static AvatarsController* Instance() { return InstanceOf<AvatarsController>::Current(); }

    void ReloadData(player::PlayerData&) override {}
    void Clear() override {}
    void Init() override {}
    void Dispose() override {}

private:
    InstanceOf<AvatarsController> _instance{this};
};

}  // namespace game::meta

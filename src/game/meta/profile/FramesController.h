#pragma once
#include "base/InstanceOf.h"
#include "game/player/PlayerSubcontroller.h"

namespace game::meta {

// The frames around the player's picture.
class FramesController final : public player::PlayerSubcontroller {
public:
    static FramesController* Instance() { return InstanceOf<FramesController>::Current(); }

    void ReloadData(player::PlayerData&) override {}
    void Clear() override {}
    void Init() override {}
    void Dispose() override {}

private:
    InstanceOf<FramesController> _instance{this};
};

}  // namespace game::meta

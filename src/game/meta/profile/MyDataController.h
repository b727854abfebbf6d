#pragma once
#include "base/InstanceOf.h"
#include "game/player/PlayerSubcontroller.h"

namespace game::meta {

// What others see of the player.
class MyDataController final : public player::PlayerSubcontroller {
public:
    static MyDataController* Instance() { return InstanceOf<MyDataController>::Current(); }

    void ReloadData(player::PlayerData&) override {}
    void Clear() override {}
    void Init() override {}
    void Dispose() override {}

private:
    InstanceOf<MyDataController> _instance{this};
};

}  // namespace game::meta

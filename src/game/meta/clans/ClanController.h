#pragma once
#include "base/InstanceOf.h"
#include "game/player/PlayerSubcontroller.h"

namespace game::meta {

// The clan that the player is in.
class ClanController final : public player::PlayerSubcontroller {
public:
    static ClanController* Instance() { return InstanceOf<ClanController>::Current(); }

    void ReloadData(player::PlayerData&) override {}
    void Clear() override {}
    void Init() override {}
    void Dispose() override {}

private:
    InstanceOf<ClanController> _instance{this};
};

}  // namespace game::meta

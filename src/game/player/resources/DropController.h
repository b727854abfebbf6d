#pragma once
#include "game/player/PlayerSubcontroller.h"
#include "game/player/rewards/Drops.h"

namespace game::player {

class DropController final : public PlayerSubcontroller {
public:
    void ApplyInstantDrop(const Drops&) {}
    void ReloadData(PlayerData&) override {}
    void Clear() override {}
    void Init() override {}
    void Dispose() override {}
};

}  // namespace game::player

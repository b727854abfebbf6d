#pragma once
#include "game/player/PlayerSubcontroller.h"

namespace game::player {

class MoneyController final : public PlayerSubcontroller {
public:
    void TryFixData() {}
    void SyncDatas() {}
    void ReloadData(PlayerData&) override {}
    void Clear() override {}
    void Init() override {}
    void Dispose() override {}
};

}  // namespace game::player

#pragma once
#include "game/player/PlayerSubcontroller.h"

namespace game::player {

class LiveController final : public PlayerSubcontroller {
public:
    int Count() const { return 5; }
    bool IsInfinite() const { return false; }
    void ReserveLife() {}
    void UnreserveLife(bool /*isVictory*/) {}
    void ReloadData(PlayerData&) override {}
    void Clear() override {}
    void Init() override {}
    void Dispose() override {}
};

}  // namespace game::player

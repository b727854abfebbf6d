#pragma once
#include "game/player/PlayerSubcontroller.h"

namespace game::player {

// Has no rules yet, and nothing in the document.
class NeedsController final : public PlayerSubcontroller {
public:
    void ReloadData(PlayerData&) override {}
    void Clear() override {}
    void Init() override {}
    void Dispose() override {}
};

}  // namespace game::player

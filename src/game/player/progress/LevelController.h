#pragma once
#include "game/library/map/LevelLibrary.h"
#include "game/player/PlayerSubcontroller.h"
#include "game/shared/LevelResult.h"

namespace game::player {

class LevelController final : public PlayerSubcontroller {
public:
    bool IsPlayingLevel() const { return false; }
    void SetPlayingLevel(const library::LevelLibItem&) {}
    void FinishLevel(const shared::LevelResult&) {}
    void TryFixData() {}
    void ReloadData(PlayerData&) override {}
    void Clear() override {}
    void Init() override {}
    void Dispose() override {}
};

}  // namespace game::player

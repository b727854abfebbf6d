#pragma once
#include "game/player/PlayerSubcontroller.h"
#include "game/player/document/ProgressData.h"

namespace game::player {

// The test of other tables that the player takes part in.
class ABTestController final : public PlayerSubcontroller {
public:
    void Set(int id, const std::string& version, const std::string& track);
    void SetVersion(const std::string& version) { Set(_abTestData->id, version, _abTestData->track); }

    void ReloadData(PlayerData& newData) override;
    void Clear() override { _abTestData = nullptr; }
    void Init() override {}
    void Dispose() override { Clear(); }

private:
    ABTestData* _abTestData = nullptr;
};

}  // namespace game::player

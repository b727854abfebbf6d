#pragma once
#include "game/player/PlayerSubcontroller.h"
#include "game/player/document/ProgressData.h"

namespace game::player {

// Which steps of the tutorial the player has done or skipped.
class TutorialController final : public PlayerSubcontroller {
public:
    bool IsStepClosed(int stepId) const;
    void CloseStep(int stepId);
    void ClearAllDataForDebug();
    void OpenStepForDebug(int stepId);

    void ReloadData(PlayerData& newData) override;
    void Clear() override { _data = nullptr; }
    void Init() override {}
    void Dispose() override { Clear(); }

private:
    TutorialData* _data = nullptr;
};

}  // namespace game::player

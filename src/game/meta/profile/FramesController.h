#pragma once
#include "base/InstanceOf.h"
#include "game/player/PlayerSubcontroller.h"
#include "game/player/document/SocialData.h"

namespace game::meta {

// The frames that the player owns, and the one that stands around the picture. One that is bought in the store is the
// player's, and chosen, as soon as it is paid.
class FramesController final : public player::PlayerSubcontroller {
public:
    static FramesController* Instance() { return InstanceOf<FramesController>::Current(); }

    bool IsFrameOwned(int id) const;
    bool IsFrameChosen(int id) const;
    int GetActiveFrameId() const;  // the chosen frame; 0: none

    void ChangeFramesData(int id);  // chooses a frame, which is owned from then on
    void AddFramesData(int id, bool setToDefault);
    // Gives the player the frame that everybody has, which is worn unless another one is chosen.
    void AddDefaultFrame();

    void ReloadData(player::PlayerData& newData) override;
    void Clear() override {}
    void Init() override;
    void Dispose() override {}

private:
    InstanceOf<FramesController> _instance{this};
    player::FramesData* _data = nullptr;
    Subscription _sold;
};

}  // namespace game::meta

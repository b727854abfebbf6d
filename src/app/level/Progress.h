#pragma once
#include "engine/device/Settings.h"
#include "game/shared/PlayerFacts.h"

namespace app {

// Which level the player has reached.
class Progress final : public game::shared::PlayerFacts {
public:
    bool CheckTargeting(const std::vector<game::shared::ResponseTargeting>&) const override { return false; }
    int CurrentLevelOrder() const override { return RawCurrentLevelOrder(); }
    int RawCurrentLevelOrder() const override;
    void Reach(int levelOrder);  // it never goes back
};

}  // namespace app

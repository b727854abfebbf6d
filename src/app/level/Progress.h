#pragma once
#include <string>

#include "game/shared/PlayerFacts.h"

namespace app {

// What the player has reached: which level, and the stars of those before it.
class Progress final : public game::shared::PlayerFacts {
public:
    bool CheckTargeting(const std::vector<game::shared::ResponseTargeting>&) const override { return false; }
    int CurrentLevelOrder() const override;
    int RawCurrentLevelOrder() const override;  // one beyond the last when all are won
    int Stars(int levelOrder) const;            // 0: not won yet
    void Win(int levelOrder, int stars);        // the best result counts

    int lastPlayedLevelId = 0;

private:
    std::string AllStars() const;  // a digit for each level
};

}  // namespace app

/*
 * Plays the sounds of a match and passes its start on to subscribers.
 */
#include "game/match3scene/mechs/match/MatchMechView.h"

#include "game/match3scene/Match3Scene.h"

namespace game::match3scene {

void MatchMechView::PerformLoad() {
    Mech()->listener = this;
    _currentSound = 1;
}

void MatchMechView::OnMatchStart(const match3::MatchDetectionData& data) {
    // Without swap mode the number goes up by one and wraps: 6 gives 7, and 7 % 7 + 1 gives 1.
    _currentSound = Mech()->SwapMode() ? 1 : _currentSound % 7 + 1;
    Match3Scene::Instance()->PlayLevelClip("gem_expl_" + std::to_string(_currentSound));
    if (data.involvedCells.size() > 3) Match3Scene::Instance()->PlayLevelClip("special_gem");
    MatchStartEvent(data);
}

}  // namespace game::match3scene

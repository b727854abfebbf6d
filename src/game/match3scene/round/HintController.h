#pragma once
#include <vector>

#include "base/Life.h"
#include "engine/motion/Tween.h"
#include "match3/mechs/match/MatchMech.h"

namespace game::match3scene {

// Shows one of the best moves whenever the board has been at rest for a while, and counts how often the player made it.
class HintController {
public:
    static constexpr float HINT_TRIGGERING_PERIOD = 3;

    Life life;
    void Load(match3::MatchMech* matchMech) { _matchMech = matchMech; }
    void Clear();

    void ScheduleHintTriggering();
    void StopShowingHints();
    void ForceHintForDebug() { _wait.Complete(); }

    void OnSwapDone(const match3::BoardCell* from, const match3::BoardCell* to);
    int CountTipMatches() const { return _countTipMatches; }

private:
    void TriggerHint();
    void Show(const match3::BoardCell& lead, const match3::BoardCell& dest, const match3::CellList& cells);

    match3::MatchMech* _matchMech = nullptr;
    engine::Tween _wait;
    std::vector<match3::MatchMove> _hintMoves;  // the best moves of this rest, of which one is shown
    const match3::BoardCell *_destShowPos = nullptr, *_leadShowPos = nullptr;
    int _countTipMatches = 0;
};

}  // namespace game::match3scene

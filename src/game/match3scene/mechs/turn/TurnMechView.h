#pragma once
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/turn/TurnMech.h"

namespace game::match3scene {

// Keeps the turn counter, and asks the player whether to go on when there are no turns left.
class TurnMechView final : public MechView<match3::TurnMech>, public match3::ITurnMechListener {
public:
    void PerformLoad() override;
    void PerformClear() override;
    void OnRevertTurnIsAboutToApply() override {}
    void OnRevertTurnApplied() override { OnTurnCountChanged(); }

private:
    void OnTurnCountChanged() override;
    void OnTurnFailAnswerStarted() override;
    void OnTurnFailAnswerFinished() override;
    void OnSwapDone(match3::BoardCell* from, match3::BoardCell* to) override;

    int _countOpenOutOfTurnsWin = 0;  // how often the player was asked in this level
};

}  // namespace game::match3scene

#pragma once
#include "base/Event.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/match/MatchMech.h"

namespace game::match3scene {

// Matches sound higher and higher in a cascade.
class MatchMechView final : public MechView<match3::MatchMech>, public match3::IMatchMechListener {
public:
    Event<const match3::MatchDetectionData&> MatchStartEvent;
    Event<> MatchEndEvent;

    void PerformLoad() override;
    void PerformClear() override { Mech()->listener = nullptr; }

private:
    void OnMatchStart(const match3::MatchDetectionData& detectionData) override;
    void OnMatchEnd() override { MatchEndEvent(); }

    int _currentSound = 1;  // which of the seven sounds came last; a swap begins with the first
};

}  // namespace game::match3scene

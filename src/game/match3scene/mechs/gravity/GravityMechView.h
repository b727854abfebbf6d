#pragma once
#include "base/Event.h"
#include "base/Ordered.h"
#include "game/match3scene/board/TileView.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/gravity/GravityMech.h"

namespace game::match3scene {

// Shows falling tiles where the model's curve has them at the scene's own time, which runs between the round's steps.
class GravityMechView final : public MechView<match3::GravityMech>, public match3::IGravityMechListener {
public:
    void PerformLoad() override;
    void PerformClear() override;
    void OnRevertTurnIsAboutToApply() override;
    void OnRevertTurnApplied() override {}

private:
    void OnGravityMoveProcessStarted(match3::GravityMoveProcess* process) override;
    void OnGravityMoveProcessFinished(match3::GravityMoveProcess* process) override;
    void Update();

    OrderedMap<match3::GravityMoveProcess*, SeenTile> _tileViewsByMoveProcess;
    Subscription _update;
};

}  // namespace game::match3scene

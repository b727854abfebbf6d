#pragma once
#include <vector>

#include "engine/motion/Tween.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/magictime/MagicTimeMech.h"

namespace game::match3scene {

class MagicTimeMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetFlyEffect(engine::Object& parent) { return _flyEffectPool.GetInstance(parent); }

private:
    ByActivationM3GfxAnimationPool _flyEffectPool{GetPrefab("MagicTime_Element"), 1};
};

// The celebration after a win: a light flies from the turn counter to each cell that gets a boost tile for a turn left.
class MagicTimeMechView final : public MechView<match3::MagicTimeMech>, public match3::IMagicTimeMechListener {
public:
    void PerformLoad() override;
    void PerformClear() override;

private:
    bool HasEnded() const { return _leaving.empty(); }
    void EndAtOnce();  // also where the player puts the game away, and may not come back
    void OnMagicTimePhase1Started() override;
    void OnMagicTimePhase2Started() override;
    void OnMagicTimePhase3Started() override;
    void OnSpawnTileGenerated(match3::BoardCell* cellForSpawn) override;
    void OnTileSpawnedInCell(match3::Tile*, match3::BoardCell*) override {}
    void OnBoostTileTrigger(match3::Tile*, match3::IMagicTimeBlowTileMech*) override {}
    void OnMagicTimePhase3Ended() override;
    int GetTurnsCostForBoostTileMech(match3::IMagicTimeBlowTileMech* mech) override;
    void OnEndCalled() override {}

    struct Trail {
        M3GfxAnimation* visual;
        engine::Tween move;
    };
    std::vector<Trail> _spawnTrails;
    engine::Tween _announcement;
    Subscriptions _leaving;
};

}  // namespace game::match3scene

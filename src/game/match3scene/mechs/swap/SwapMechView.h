#pragma once
#include "base/Ordered.h"
#include "engine/motion/Tween.h"
#include "game/match3scene/gfx/M3Pool.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/swap/SwapMech.h"

namespace game::match3scene {

// Two tiles on their way to each other's cell.
class SwapAnimation final : public IM3Poolable {
public:
    static constexpr float PART_TIME = 0.15f;  // seconds for each of the swap's two parts

    Life life;
    void LoadAndStart(const match3::SwapProcess& process, bool isBackSwap);
    void ClearForPool() override { _sequence.Complete(); }  // jumps to the end of the motion

private:
    void Animate(const match3::Tile* tile, const match3::BoardCell* from, const match3::BoardCell* to, float midScale,
                 bool isBackSwap);
    engine::Sequence _sequence;
};

class SwapMechView final : public ListeningMechView<match3::SwapMech, match3::ISwapMechListener> {
public:
    void PerformClear() override;

private:
    void OnSwapProcessStarted(const match3::SwapProcess& process, bool isBackSwap) override;
    void OnSwapProcessFinished(const match3::SwapProcess& process) override;

    M3Pool<SwapAnimation> _animPool;
    OrderedMap<const match3::SwapProcess*, SwapAnimation*> _animationsByProcess;
};

}  // namespace game::match3scene

#pragma once
#include <vector>

#include "engine/motion/Tween.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/shuffle/ShuffleMech.h"

namespace game::match3scene {

class TileView;

// Tiles that are shuffled wind into a cloud in the middle of the board, and out of it to their new cells.
class ShuffleMechView final : public MechView<match3::ShuffleMech>, public match3::IShuffleMechListener {
public:
    void PerformLoad() override { Mech()->listener = this; }
    void PerformClear() override;

private:
    void StartShuffle(const match3::List<match3::Tile*>& shufflableTiles) override;
    void OnShuffleDone() override;

    std::vector<TileView*> _shufflingTileViews;
    engine::Sequence _sequence;
};

}  // namespace game::match3scene

#pragma once
#include <vector>

#include "base/Event.h"
#include "match3/mechs/rotator/RotatorMech.h"

namespace game::match3scene {

class M3GfxObject;
class TileView;

// Tiles, and elements in their cells, on their way around a rotator: out onto a circle, along it, and in to their new
// cells.
class RotationView {
public:
    static constexpr float CIRCLE_TRANSFORM_TIME = 0.15f;
    static constexpr float ROTATION_PHASE_TIME = 0.4f;

    RotationView(const match3::BoardCell& rotator, const std::vector<match3::RotationItem>& items);
    ~RotationView();  // ends the rotation: all tiles are at their new places then

private:
    struct RotationJob {
        TileView* tileView;  // the view of the cell's tile; null if there was none
        const match3::Tile* tile;
        std::vector<M3GfxObject*> contents;  // elements that turn with the tile, or in place of one
        match3::GridPoint from, to;
        float fromAngle, toAngle;  // both angles go clockwise
    };
    static void Move(const RotationJob& job, const match3::GridPoint& point);
    void Update();
    match3::GridPoint OnCircle(float angle) const;

    match3::GridPoint _rotatorPos;
    std::vector<RotationJob> _rotationJobs;
    float _timePassed = 0;
    Subscription _update;
};

}  // namespace game::match3scene

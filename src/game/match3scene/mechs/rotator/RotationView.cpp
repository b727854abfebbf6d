/*
 * Moves the contents of the cells around a rotator to the next cell in the list. The constructor
 * makes a job for each cell that has something to move and locks the tile views against other
 * position updates. An update handler then drives the jobs through three phases by the time
 * passed, and the destructor takes the locks off.
 */
#include "game/match3scene/mechs/rotator/RotationView.h"

#include <cmath>
#include <numbers>

#include "core/Juggler.h"
#include "engine/Clock.h"
#include "game/match3scene/board/BoardView.h"
#include "game/match3scene/mechs/rotator/IRotatorContentMechView.h"
#include "game/match3scene/round/LevelRoundView.h"
#include "match3/core/BoardCell.h"

namespace game::match3scene {

static match3::GridPoint Between(const match3::GridPoint& from, const match3::GridPoint& to, float part) {
    return from + (to - from) * part;
}

// The mech's view must implement IRotatorContentMechView; if it doesn't, the cast to a reference
// throws.
static M3GfxObject& ContentOf(const match3::IRotatorContentMech* mech, const match3::RotationItem& item) {
    BaseMechView* view = LevelRoundView::Instance()->GetMechViewByMech(dynamic_cast<const match3::BaseMech*>(mech));
    return dynamic_cast<IRotatorContentMechView&>(*view).GetElementForRotation(item.fromCell);
}

RotationView::RotationView(const match3::BoardCell& rotator, const std::vector<match3::RotationItem>& items)
    : _rotatorPos(rotator.Pos()) {
    // Rows grow downwards, so angles grow clockwise: the right neighbour is at 0, the one below at
    // pi/2.
    auto angleOf = [&](const match3::GridPoint& point) {
        return std::atan2(point.row - _rotatorPos.row, point.col - _rotatorPos.col);
    };
    for (size_t i = 0; i < items.size(); ++i) {
        TileView* view = items[i].tile ? TilesView::Instance()->GetTileViewByModel(items[i].tile) : nullptr;
        std::vector<M3GfxObject*> contents;
        for (const auto& [mech, element] : items[i].elementsByMech) contents.push_back(&ContentOf(mech, items[i]));
        if (!view && contents.empty()) continue;
        // The target is the cell of the next item, and the last item goes to the first cell, so
        // the list must run clockwise.
        const match3::GridPoint from = items[i].fromCell->Pos(), to = items[(i + 1) % items.size()].fromCell->Pos();
        float toAngle = angleOf(to);
        // Keeps the turn clockwise across the jump of atan2. From the left cell (pi) to the upper
        // left one (-3pi/4), the target becomes 5pi/4, a turn of pi/4 instead of 7pi/4 backwards.
        if (toAngle < angleOf(from)) toAngle += 2 * std::numbers::pi_v<float>;
        _rotationJobs.push_back({view, items[i].tile, std::move(contents), from, to, angleOf(from), toAngle});
        if (view) view->AddPositionUpdatingLock();
    }
    _update = core::Juggler::AddUpdateHandler([this] { Update(); });
}

RotationView::~RotationView() {
    // A view may show another tile by now, or none; its lock is then not ours to remove.
    for (const RotationJob& job : _rotationJobs)
        if (job.tileView && job.tileView->Tile() == job.tile) job.tileView->RemovePositionUpdatingLock();
}

match3::GridPoint RotationView::OnCircle(float angle) const {
    // The distance to a diagonal neighbour: corner cells already lie on the circle, while side
    // cells first move out from 1 to about 1.41.
    constexpr float Radius = std::numbers::sqrt2_v<float>;
    return {_rotatorPos.row + Radius * std::sin(angle), _rotatorPos.col + Radius * std::cos(angle)};
}

void RotationView::Move(const RotationJob& job, const match3::GridPoint& point) {
    if (job.tileView && job.tileView->Tile() == job.tile) job.tileView->Move(point);
    for (M3GfxObject* content : job.contents) content->MoveTo(BoardView::GetCenterPosition(point));
}

void RotationView::Update() {
    // The phases end at 0.15, 0.55 and 0.7 s. At 0.35 s, for instance, a job is (0.35 - 0.15) /
    // 0.4, or half, of the way along its arc.
    constexpr float TurnEnd = CIRCLE_TRANSFORM_TIME + ROTATION_PHASE_TIME, End = TurnEnd + CIRCLE_TRANSFORM_TIME;
    _timePassed += engine::Clock::Instance().Delta();
    // The cap keeps a long frame from overshooting the target and makes the exact comparison with
    // End below work.
    const float time = std::min(_timePassed, End);
    for (const RotationJob& job : _rotationJobs) {
        if (time < CIRCLE_TRANSFORM_TIME)
            Move(job, Between(job.from, OnCircle(job.fromAngle), time / CIRCLE_TRANSFORM_TIME));
        else if (time < TurnEnd)
            Move(job,
                 OnCircle(std::lerp(job.fromAngle, job.toAngle, (time - CIRCLE_TRANSFORM_TIME) / ROTATION_PHASE_TIME)));
        else
            Move(job, Between(OnCircle(job.toAngle), job.to, (time - TurnEnd) / CIRCLE_TRANSFORM_TIME));
    }
    if (time == End) _update = nullptr;
}

}  // namespace game::match3scene

#include "game/match3scene/mechs/rotator/RotationView.h"

#include <cmath>
#include <numbers>

#include "core/Juggler.h"
#include "engine/Clock.h"
#include "game/match3scene/board/TilesView.h"
#include "match3/core/BoardCell.h"

namespace game::match3scene {

static match3::GridPoint Between(const match3::GridPoint& from, const match3::GridPoint& to, float part) {
    return from + (to - from) * part;
}

RotationView::RotationView(const match3::BoardCell& rotator, const std::vector<match3::RotationItem>& items)
    : _rotatorPos(rotator.Pos()) {
    auto angleOf = [&](const match3::GridPoint& point) {
        return std::atan2(point.row - _rotatorPos.row, point.col - _rotatorPos.col);
    };
    for (size_t i = 0; i < items.size(); ++i) {
        TileView* view = items[i].tile ? TilesView::Instance()->GetTileViewByModel(items[i].tile) : nullptr;
        if (!view) continue;
        const match3::GridPoint from = items[i].fromCell->Pos(), to = items[(i + 1) % items.size()].fromCell->Pos();
        float toAngle = angleOf(to);
        if (toAngle < angleOf(from)) toAngle += 2 * std::numbers::pi_v<float>;
        _rotationJobs.push_back({view, items[i].tile, from, to, angleOf(from), toAngle});
        view->AddPositionUpdatingLock();
    }
    _update = core::Juggler::AddUpdateHandler([this] { Update(); });
}

RotationView::~RotationView() {
    for (const RotationJob& job : _rotationJobs)
        if (job.tileView->Tile() == job.tile) job.tileView->RemovePositionUpdatingLock();
}

match3::GridPoint RotationView::OnCircle(float angle) const {
    constexpr float Radius = std::numbers::sqrt2_v<float>;
    return {_rotatorPos.row + Radius * std::sin(angle), _rotatorPos.col + Radius * std::cos(angle)};
}

void RotationView::Update() {
    constexpr float TurnEnd = CIRCLE_TRANSFORM_TIME + ROTATION_PHASE_TIME, End = TurnEnd + CIRCLE_TRANSFORM_TIME;
    _timePassed += engine::Clock::Instance().Delta();
    const float time = std::min(_timePassed, End);
    for (const RotationJob& job : _rotationJobs) {
        if (job.tileView->Tile() != job.tile) continue;
        if (time < CIRCLE_TRANSFORM_TIME)
            job.tileView->Move(Between(job.from, OnCircle(job.fromAngle), time / CIRCLE_TRANSFORM_TIME));
        else if (time < TurnEnd)
            job.tileView->Move(
                OnCircle(std::lerp(job.fromAngle, job.toAngle, (time - CIRCLE_TRANSFORM_TIME) / ROTATION_PHASE_TIME)));
        else
            job.tileView->Move(Between(OnCircle(job.toAngle), job.to, (time - TurnEnd) / CIRCLE_TRANSFORM_TIME));
    }
    if (time == End) _update = nullptr;
}

}  // namespace game::match3scene

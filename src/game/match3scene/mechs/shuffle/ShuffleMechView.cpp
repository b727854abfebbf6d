/*
 * Moves the tiles of a shuffle along spirals in two legs of one second: from their places into a
 * small cloud at the board's centre, then out to their cells. Positions are interpolated as radius
 * and angle, which bends the paths. The views stay locked against position updates from the start
 * until OnShuffleDone, which clearing calls too.
 */
#include "game/match3scene/mechs/shuffle/ShuffleMechView.h"

#include <cmath>
#include <numbers>

#include "engine/Random.h"
#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"

namespace game::match3scene {
namespace {

constexpr float Turn = 2 * std::numbers::pi_v<float>;

struct Polar {  // about the middle; angles grow clockwise
    float radius, angle;
};
// The minus matches the one in SetPosition below: the offset (0, -2) gives radius 2 and angle
// pi/2, a quarter turn clockwise from the right.
Polar PolarOf(engine::Vec2 offset) { return {offset.Length(), std::atan2(-offset.y, offset.x)}; }

}  // namespace

void ShuffleMechView::PerformClear() {
    Mech()->listener = nullptr;
    OnShuffleDone();
}

void ShuffleMechView::StartShuffle(const match3::List<match3::Tile*>& tiles) {
    const engine::Vec2 center = BoardView::GetLocalPosition(BoardView::Instance()->BoardArea().CenterPoint()).xy();
    _sequence = engine::Sequence();
    for (const match3::Tile* tile : tiles) {
        TileView& view = *TilesView::Instance()->GetTileViewByModel(tile);
        view.AddPositionUpdatingLock();
        _shufflingTileViews.push_back(&view);
        const Polar start = PolarOf(view.Display().transform.Position().xy() - center);
        // PolarOf gives angles from -pi to pi and the cloud lies between 2 pi and 4 pi, so the
        // first leg winds at least half a turn clockwise.
        const Polar cloud = {engine::random::Between(0.1f, 1), engine::random::Between(0, Turn) + Turn};
        Polar end = PolarOf(BoardView::GetCenterPosition(tile->fixedCell->Pos()).xy() - center);
        end.angle += 2 * Turn;
        auto wind = [&view, center](Polar from, Polar to) {
            return engine::Animate(1, [&view, center, from, to](float part) {
                const float radius = engine::Lerp(from.radius, to.radius, part);
                const float angle = engine::Lerp(from.angle, to.angle, part);
                view.Display().transform.SetPosition(
                    {center.x + radius * std::cos(angle), center.y - radius * std::sin(angle), 0});
            });
        };
        _sequence.Insert(0, wind(start, cloud));
        _sequence.Insert(1, wind(cloud, end));
    }
    ILevelHud::Instance()->ShowNoMoves();
    _sequence.InsertCall(1, [] { ILevelHud::Instance()->ShowReshuffle(); });
}

void ShuffleMechView::OnShuffleDone() {
    // Stops the motion before the locks go, so that it can't move a tile that the board places
    // again.
    _sequence.Kill();
    for (TileView* view : _shufflingTileViews)
        if (view->Tile()) view->RemovePositionUpdatingLock();
    _shufflingTileViews.clear();
}

}  // namespace game::match3scene

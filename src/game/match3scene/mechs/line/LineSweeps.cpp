/*
 * Sends two lights from opposite edges of a cell along its row or column. Each one first plays its
 * burst in place, then flies to its target and goes back to the pool on arrival.
 */
#include "game/match3scene/mechs/line/LineSweeps.h"

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "game/match3scene/mechs/combo/ComboMechView.h"
#include "game/match3scene/mechs/line/LineMechView.h"

namespace game::match3scene {

void PlayLineSweeps(const match3::GridCell& cell, match3::GridOrient orient, bool isWide) {
    constexpr int Distance = 10;
    constexpr float Time = 0.6f;
    auto sweep = [&](match3::GridEdge edge, float degrees, const match3::GridCell& target) {
        engine::Object& layer = *Match3Scene::Instance()->boardLayers.explosion;
        MechsGfx& gfx = M3Gfx::Instance().mechs;
        // A wide sweep borrows the light of the combo graphics; the movement is the same.
        M3GfxAnimation& light = isWide ? gfx.combo->GetLineBombAndBombElement(layer) : gfx.line->GetExplotion(layer);
        light.MoveTo(BoardView::GetLocalPosition(edge.CenterPoint()));
        light.Display().transform.SetRotation(degrees);
        // The target is copied, since the callback runs after this function has returned.
        light.PlayOnce("exposition", [target](M3GfxAnimation& light) {
            light.PlayOnce("flyScale");
            MoveTo(light.Display(), BoardView::GetCenterPosition(target), Time)
                .SetEase(engine::Ease::InSine)
                .OnComplete(While(&light, [&light] { light.Release(); }));
        });
    };
    const bool isHorizontal = orient == match3::GridOrient::HOR;
    // Row first, then column. From cell (4, 3) a horizontal sweep aims at (4, -7) and (4, 13).
    const match3::GridVector way = isHorizontal ? match3::GridVector{0, Distance} : match3::GridVector{Distance, 0};
    // At 0 degrees the light points up, and angles grow anticlockwise: left is 90, down 180, right
    // 270.
    sweep(isHorizontal ? cell.LeftEdge() : cell.TopEdge(), isHorizontal ? 90 : 0, cell - way);
    sweep(isHorizontal ? cell.RightEdge() : cell.BottomEdge(), isHorizontal ? 270 : 180, cell + way);
}

}  // namespace game::match3scene

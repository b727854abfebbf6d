/*
 * Turns a coin tile into a flying coin: the tile plays its off clip, and 0.15 s later a separate
 * animation leaves the cell in the given direction.
 */
#include "game/match3scene/mechs/coin/CoinMechView.h"

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"

namespace game::match3scene {

static void Fly(const match3::GridCell& from, match3::GridDir dir) {
    Match3Scene::Instance()->PlayLevelClip("coin_go");
    M3GfxAnimation& coin = M3Gfx::Instance().mechs.coin->GetFly(*Match3Scene::Instance()->boardLayers.explosion, dir);
    coin.MoveTo(BoardView::GetCenterPosition(from));
    coin.PlayLoop();
    // Twelve cells in 1.44 s make 0.12 s a cell: from (3,2) with the vector (1,0) the flight ends
    // at (15,2). The coin loops until then, so its release depends on the end of this move.
    MoveTo(coin.Display(), BoardView::GetCenterPosition(from + dir.vector() * 12), 1.44f)
        .OnComplete(While(&coin, [&coin] { coin.Release(); }));
}

void CoinMechView::TriggetCoin(match3::Tile* coinTile, match3::GridDir dir) {
    dynamic_cast<CoinTileView&>(*TilesView::Instance()->GetTileViewByModel(coinTile)).ShowConversion(dir);
    // The cell is worked out now and captured by value, since the tile may have moved or gone when
    // the delay is over.
    engine::DelayedCall(0.15f, While(this, [from = coinTile->NearestGridCell(), dir] { Fly(from, dir); }));
}

M3GfxAnimation& CoinTileView::TakeElement() { return M3Gfx::Instance().mechs.coin->GetElement(ContentDisplay()); }

void CoinTileView::ShowConversion(match3::GridDir dir) {
    PlayOff(dir.Orient() == match3::GridOrient::VER ? "offV" : "offH");
}

}  // namespace game::match3scene

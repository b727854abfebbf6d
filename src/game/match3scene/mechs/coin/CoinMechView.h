/*
 * Serves coins from three pools, one for the coin at rest and one for each orientation of its
 * flight. The mechanic's view has the tile's view play its conversion and then starts the flight,
 * so the tile and the flying coin are two separate animations.
 */
#pragma once
#include "game/match3scene/board/ElementTileView.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/coin/CoinMech.h"

namespace game::match3scene {

class CoinMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetElement(engine::Object& parent) { return _coinViewPool.GetInstance(parent); }
    // Only the orientation picks the pool, so opposite directions share one: up and down both take
    // the vertical coin.
    M3GfxAnimation& GetFly(engine::Object& parent, match3::GridDir dir) {
        return (dir.Orient() == match3::GridOrient::VER ? _coinFlyVerticalViewPool : _coinFlyHorizontalViewPool)
            .GetInstance(parent);
    }

private:
    ByAnimatorM3GfxAnimationPool _coinViewPool{GetPrefab("Coin_Element")};
    ByActivationM3GfxAnimationPool _coinFlyVerticalViewPool{GetPrefab("Coin_FlyV"), 2};
    ByActivationM3GfxAnimationPool _coinFlyHorizontalViewPool{GetPrefab("Coin_FlyH"), 2};
};

class CoinMechView final : public ListeningMechView<match3::CoinMech, match3::ICoinMechListener> {
private:
    void TriggetCoin(match3::Tile* coinTile, match3::GridDir targetDir) override;
};

// CoinMechView casts the view of a coin tile to this type, so coin tiles must be given this view.
class CoinTileView final : public ElementTileView {
public:
    using ElementTileView::ElementTileView;
    void ShowBlow() override {}  // nothing: the lines that the coin has made were its blow
    void PerformHintAnimation() override {}
    // Plays "offV" for a vertical direction and "offH" for a horizontal one, to match the flight
    // that follows.
    void ShowConversion(match3::GridDir dir);

private:
    M3GfxAnimation& TakeElement() override;
    // Needs _mainAnim to be set before the tile comes to rest.
    void Rest() override { _mainAnim->PlayLoop("idle", 1, true); }
    void PlayColorChangeAnimation() override {}
};

}  // namespace game::match3scene

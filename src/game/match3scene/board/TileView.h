#pragma once
#include "base/Event.h"
#include "engine/motion/Tween.h"
#include "game/match3scene/board/TileViewPulsator.h"
#include "game/match3scene/gfx/M3Pool.h"
#include "match3/core/Tile.h"

namespace game::match3scene {

// Shows one tile: `Display` follows it over the board, and what it looks like hangs below `ContentDisplay`, which
// swings when the tile is pushed. Views come from pools and go back to them the moment their tile is gone: what is to
// be seen longer, such as a blow, leaves them before.
class TileView : public IM3PoolableGo, public match3::ITilePositionListener, public match3::ITileColorListener {
public:
    explicit TileView(engine::Object& parent);
    ~TileView() override;

    Life life;
    engine::Object& Display() override { return *_display; }
    engine::Object& ContentDisplay() { return *_contentDisplay; }
    match3::Tile* Tile() const { return _tile; }

    void Load(match3::Tile* tile);
    void ClearForPool() override;

    // While there is a lock, whoever took it moves the view; after the last one it is back at its tile.
    void AddPositionUpdatingLock();
    void RemovePositionUpdatingLock();
    void Move(const match3::GridPoint& point);

    void AddImpulse(engine::Vec2 velocity) { _pulsator.AddImpulse(velocity); }
    void AddImpulse(match3::GridDir dir, float velocity);
    void AddScaleImpulse(engine::Vec2 velocity) { _pulsator.AddScaleImpulse(velocity); }

    void ShowDisplay();
    void HideDisplay();  // hides the tile, by a depth that the camera doesn't see
    engine::Vec2 ContentDisplayPosition() const { return _contentDisplay->transform.WorldPosition().xy(); }

    // The one tween that runs on the tile by itself. A new one brings the one before to its end.
    void SetM3ManualAnimation(engine::Tween animation);

    void ShowColorChange();  // called before the tile gets its new colour: the old one stays in sight for a moment
    virtual void ShowFall(match3::GridDir dir);  // called when the tile has landed
    virtual void ShowBlow() = 0;
    virtual void ShowAppear() = 0;
    virtual void PerformHintAnimation() {}
    virtual void PlayOffForRevertTurnBoost(float) {}
    virtual void PlayOnForRevertTurnBoost(float) {}

protected:
    virtual void PerformLoad() = 0;
    virtual void PerformClear() = 0;  // gives all that the view shows back to its pools
    virtual void PlayColorChangeAnimation() {}
    virtual void UpdateColorSprites() {}

private:
    void OnTilePositionChanged() override { Move(_tile->Pos); }
    void OnTileColorChanged() override { UpdateColorSprites(); }

    engine::Ref<engine::Object> _display, _contentDisplay;
    match3::Tile* _tile = nullptr;
    int _positionUpdatingLockCount = 0;
    TileViewPulsator _pulsator;
    Subscription _update;
    engine::Tween _m3ManualAnimation;
};

// A tile with its view, for who comes back to them in later frames: both may serve others by then.
struct SeenTile {
    TileView* view;
    match3::Tile* tile;
    int tileId;
    bool IsStillThere() const { return view->Tile() == tile && tile->Id == tileId; }
};

}  // namespace game::match3scene

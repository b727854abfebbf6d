/*
 * Binds a pooled view to a tile and undoes that binding when the view goes back. Load registers
 * the view for changes of position and colour and starts the frame updates of the swing. The outer
 * object carries the place on the board and the inner one the swing, so neither overwrites the
 * other. ClearForPool needs the tile until its last step, since the end of a running tween may
 * still use it.
 */
#include "game/match3scene/board/TileView.h"

#include <utility>

#include "core/Juggler.h"
#include "engine/Clock.h"
#include "game/match3scene/board/BoardView.h"

namespace game::match3scene {

TileView::TileView(engine::Object& parent)
    : _display(&parent.AddChild("TileView")),
      _contentDisplay(&_display->AddChild("Content")),
      _pulsator(*_contentDisplay) {}

TileView::~TileView() {
    if (engine::Object* display = _display.Get()) engine::Destroy(display);
}

void TileView::Load(match3::Tile* tile) {
    _tile = tile;
    Move(tile->Pos);
    if (_positionUpdatingLockCount == 0) tile->positionListener = this;
    tile->colorListener = this;
    _pulsator.Reset();
    _update = core::Juggler::AddUpdateHandler([this] { _pulsator.Update(engine::Clock::Instance().Delta()); });
    PerformLoad();
}

void TileView::ClearForPool() {
    SetM3ManualAnimation({});  // its end may still touch what is shown
    PerformClear();
    ShowDisplay();
    _update = nullptr;
    _contentDisplay->transform.SetPosition({});
    _contentDisplay->transform.SetScale({1, 1, 1});
    _positionUpdatingLockCount = 0;
    if (match3::Tile* tile = std::exchange(_tile, nullptr)) {
        // Another view may have registered with the tile since; its registration has to stay.
        if (tile->positionListener == this) tile->positionListener = nullptr;
        if (tile->colorListener == this) tile->colorListener = nullptr;
    }
}

void TileView::AddPositionUpdatingLock() {
    ++_positionUpdatingLockCount;
    _tile->positionListener = nullptr;
}

void TileView::RemovePositionUpdatingLock() {
    if (_positionUpdatingLockCount == 0) throw std::logic_error("counter error!");
    // With two locks, the first removal only brings the count from 2 to 1. The second registers
    // the view again and moves it at once, because changes made under the lock went unheard.
    if (--_positionUpdatingLockCount > 0) return;
    _tile->positionListener = this;
    Move(_tile->Pos);
}

void TileView::Move(const match3::GridPoint& point) {
    _display->transform.SetPosition(BoardView::GetCenterPosition(point));
}

void TileView::AddImpulse(match3::GridDir dir, float velocity) {
    AddImpulse(BoardView::GetVectorFromDir(dir) * velocity);
}

void TileView::ShowDisplay() {
    const engine::Vec3 position = _display->transform.Position();
    // Depth is set to 0 outright, so one call undoes several of HideDisplay, which takes off 1000
    // each time.
    _display->transform.SetPosition({position.x, position.y, 0});
}

void TileView::HideDisplay() {
    const engine::Vec3 position = _display->transform.Position();
    _display->transform.SetPosition({position.x, position.y, position.z - 1000});
}

void TileView::SetM3ManualAnimation(engine::Tween animation) {
    engine::Tween before = std::exchange(_m3ManualAnimation, animation);
    before.Complete();
}

void TileView::ShowColorChange() {
    PlayColorChangeAnimation();
    // While nobody listens, the new colour doesn't reach the sprites; the delayed call listens
    // again and catches up after 0.35 seconds.
    _tile->colorListener = nullptr;
    SetM3ManualAnimation(engine::DelayedCall(0.35f, While(this, [this] {
                                                 _tile->colorListener = this;
                                                 UpdateColorSprites();
                                             })));
}

void TileView::ShowFall(match3::GridDir) { AddImpulse(match3::GridDir::DOWN, PulsatorSettings::Instance().landVel); }

}  // namespace game::match3scene

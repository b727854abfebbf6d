/*
 * Shows the mice and the receivers into which they run. The mech view keeps the receivers by cell
 * and one MouseView for each mouse of the model; each of these listens to its own mouse and holds
 * one animation. Moving mice are placed anew every frame, resting ones only when they stop. For a
 * reverted turn the old views fade out before the change, and new ones are built from the model
 * after it.
 */
#include "game/match3scene/mechs/mouse/MouseMechView.h"

#include <utility>

#include "core/Juggler.h"
#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"

namespace game::match3scene {
namespace {

MouseMechGfx& MouseGfx() { return *M3Gfx::Instance().mechs.mouse; }
engine::Object& MouseLayer() { return *Match3Scene::Instance()->boardLayers.cover; }
void Sit(M3GfxAnimation& mouse) { mouse.PlayLoop("idle", 1, true); }

}  // namespace

void MouseMechView::PerformLoad() {
    Mech()->listener = this;
    // Mice that exist already are shown from the model's present state, since their earlier events
    // have passed.
    AddMissingReceivers();
    AddMice();
    _update = core::Juggler::AddUpdateHandler([this] {
        for (auto& mouse : _mice) mouse->Update();
    });
}

void MouseMechView::PerformClear() {
    Mech()->listener = nullptr;
    _update = nullptr;
    _mice.clear();
    _receivers.Clear();
}

void MouseMechView::AddMissingReceivers() {
    // After a revert most receivers may still stand; a second one in the same cell would cover the
    // first.
    for (const match3::BoardCell* cell : Mech()->receiverCells())
        if (!_receivers.Contains(cell)) _receivers.Put(cell, MouseGfx().GetReceiver(MouseLayer())).PlayOnce("idle");
}

void MouseMechView::AddMice() {
    // Adds without looking for duplicates, so _mice has to be empty before.
    for (const auto& mouse : Mech()->mouses()) _mice.push_back(std::make_unique<MouseView>(mouse));
}

void MouseMechView::OnMouseMoveToReceiver(match3::BoardCell* receiverCell, bool needHideReceiver) {
    // A receiver that is to vanish leaves the map at once, so AddMissingReceivers can put a new
    // one in its cell while the old one still plays.
    M3GfxAnimation& receiver = needHideReceiver ? _receivers.Take(receiverCell) : _receivers.At(receiverCell);
    receiver.PlayOnce("mouse", [needHideReceiver](M3GfxAnimation& cave) {
        needHideReceiver ? cave.PlayOnceAndRelease("off") : cave.PlayOnce("idle");
    });
}

void MouseMechView::TrySetToGoal(const match3::Goal& goal) {
    // A goal already reached gets no more bounces of its counter.
    if (!goal.IsComplete()) ILevelHud::Instance()->AnimateCondition(goal);
}

void MouseMechView::OnRevertTurnIsAboutToApply() {
    // The views die after the loop, but each has given its animation away by then, and that plays
    // on by itself.
    for (auto& mouse : std::exchange(_mice, {})) mouse->PlayOffForRevertTurnBoost();
}

void MouseMechView::OnRevertTurnApplied() {
    AddMissingReceivers();
    AddMice();
    for (auto& mouse : _mice) mouse->PlayOnForRevertTurnBoost();
}

// ---- One mouse

MouseView::MouseView(std::shared_ptr<match3::Mouse> mouse)
    : _mouse(std::move(mouse)), _anim(&MouseGfx().GetElement(MouseLayer())) {
    _mouse->listener = this;
    // A mouse may be met in the middle of a run, so the view starts from either state.
    _mouse->isMoving ? OnMouseStartedMoving(_mouse->movingStartTime) : OnMouseStopped(_mouse->stayCell);
}

MouseView::~MouseView() {
    // The model's mouse is shared and may outlive this view.
    _mouse->listener = nullptr;
    if (_anim) _anim->Release();
}

void MouseView::Update() {
    if (!_mouse->isMoving) return;
    const auto time = static_cast<float>(Match3Scene::Instance()->EngineUpdater().passedTime - _mouse->movingStartTime);
    // 0.5 is the middle of the cell. After half the time for a cell the fraction is 0.5 + 0.5 = 1,
    // half a cell further on.
    _anim->MoveTo(
        BoardView::GetLocalPosition(_mouse->stayCell->Pos(), 0.5f, 0.5f + time / match3::Mouse::MOVING_TIME_PER_CELL));
}

void MouseView::OnMouseStartedMoving(int) {
    _anim->PlayLoop("move");
    // Puts the mouse in its place now, without waiting for the next frame.
    Update();
}

void MouseView::OnMouseStopped(match3::BoardCell* stayCell) {
    _anim->MoveTo(BoardView::GetCenterPosition(stayCell->Pos()));
    Sit(*_anim);
}

// The animation releases itself after its last clip; the emptied pointer keeps the destructor from
// doing so again.
void MouseView::OnMouseReachedReceiver() { std::exchange(_anim, nullptr)->PlayOnceAndRelease("enter"); }

void MouseView::PlayOffForRevertTurnBoost() {
    // A mouse that went into a receiver has no animation left.
    if (!_anim) return;
    const float delay = TilesView::Instance()->DelayOfRing(_mouse->stayCell->Pos());
    std::exchange(_anim, nullptr)->PlayOnceAndRelease("off", 1, 0, delay);
}

void MouseView::PlayOnForRevertTurnBoost() {
    // Holds the pose of the clip during the delay; otherwise the one begun in the constructor
    // would be seen.
    _anim->GotoAndStop("on");
    _anim->PlayOnce("on", Sit, 1, 0, TilesView::Instance()->DelayOfRing(_mouse->stayCell->Pos()) + 0.2f);
}

}  // namespace game::match3scene

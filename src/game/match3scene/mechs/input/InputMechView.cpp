/*
 * Turns touches into swaps by a small state machine that Update feeds with the pointers of each
 * frame. A press picks a cell, a move into another cell swaps at once, and a release either swaps
 * with the tile selected before or leaves the pressed one selected. Update is subscribed only
 * while the gate is open, which needs a loaded view, permission and no locks. The selection image
 * is held apart from the state and goes back to its pool in DropSelection.
 */
#include "game/match3scene/mechs/input/InputMechView.h"

#include <utility>

#include "core/Juggler.h"
#include "engine/motion/Frame.h"
#include "game/match3scene/DebugTiles.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "game/match3scene/mechs/input/BoardPointer.h"
#include "match3/core/MechId.h"

namespace game::match3scene {
// All changes of permission and locks come through here. They are stored before loading too, and
// PerformLoad then applies them.
void InputMechView::SetGate(bool allowed, int lockCount) {
    _interactionsAllowed = allowed;
    _interactionsLockCount = lockCount;
    const bool active = _isLoaded && allowed && lockCount == 0;
    // A second lock, from 1 to 2, changes nothing. Only a real opening or closing resets the
    // state, so that a touch from before doesn't go on after it.
    if (active == static_cast<bool>(_update)) return;
    _state = State::NoSelection;
    _update = active ? core::Juggler::AddUpdateHandler([this] { Update(); }) : nullptr;
}

void InputMechView::PerformLoad() {
    _isLoaded = true;
    SetGate(_interactionsAllowed, _interactionsLockCount);
}

void InputMechView::PerformClear() {
    DropSelection();
    // From now on SetGate can't subscribe again until the next load.
    _isLoaded = false;
    _update = nullptr;
}

bool InputMechView::IsValidForSelection(const match3::GridCell& pos) const {
    const match3::BoardCell* cell = LevelRoundView::Instance()->GetBoardCell(pos);
    return cell && cell->fixedTile && Mech()->TestPosIsGoodForSomeAction(pos);
}

void InputMechView::Update() {
    if (Match3Scene::Instance()->LevelRound()->IsReplayPlaybackMode()) return;
    for (const engine::Pointer& pointer : engine::Frame::Instance().input.Pointers()) {
        // While a finger is down, another one takes over only on a tile that could be selected.
        if (pointer.pressed && !pointer.overInterface &&
            (!IsDown() || pointer.id == _finger || IsValidForSelection(CellAt(pointer.pressedAt)))) {
            // With one finger on A and the next on B, this makes A the selected tile, so that the
            // press on B becomes the second half of a swap.
            if (IsDown()) OnReleased();  // was lifted in this frame, or rests on its tile: the next one plays on
            _finger = pointer.id;
            OnPressed(pointer);
        }
        if (pointer.id != _finger) continue;
        // All of a quick drag may come in one frame, or its end in the frame in which it enters the next cell.
        if (IsDown()) OnMoved(pointer);
        if (IsDown() && !pointer.down) OnReleased();
    }
}

void InputMechView::OnPressed(const engine::Pointer& pointer) {
    const match3::GridCell cell = CellAt(pointer.pressedAt);
    // The selected cell is known by its place alone and isn't tested again.
    if (_state == State::CellSelected && cell == _selectedCellPos) {
        _state = State::DownOnSelectedCell;
    } else if (!IsValidForSelection(cell)) {
        // The state is no longer a down state, so the rest of this touch does nothing.
        return DropSelection();
    } else if (_state == State::CellSelected) {
        _state = State::DownOnAnotherCell;
    } else {
        _state = State::DownOnSelectedCell;
        _selectedCellPos = cell;
    }
    _downCellPos = cell;
    _dragStarted = false;
}

void InputMechView::OnReleased() {
    if (_state == State::DownOnAnotherCell) {
        // Where the swap is refused, the second tile becomes the selected one and waits for a
        // partner.
        if (TrySwap(_selectedCellPos, _downCellPos)) return DropSelection();
        _selectedCellPos = _downCellPos;
    }
    _state = State::CellSelected;
    ShowSelection();
    TryTransformSelectedTile();
}

void InputMechView::OnMoved(const engine::Pointer& pointer) {
    if (pointer.position == pointer.previous) return;
    // Once begun, a drag stays one, even if the finger comes back near its beginning.
    _dragStarted = _dragStarted || (pointer.position - pointer.pressedAt).Length() >= DRAG_START_THRESHOLD;
    if (!_dragStarted) return;
    if (CellAt(pointer.position) == _downCellPos) return;
    // A flick may be past the neighbour by now.
    TrySwap(_downCellPos, FirstCellOnWay(pointer.pressedAt, pointer.position));
    // Also after a refused swap, so that one drag tries only once.
    DropSelection();
}

// A lesson's swap is taken only as the hand shows it. The player may make it either way.
bool InputMechView::TrySwap(const match3::GridCell& from, const match3::GridCell& to) {
    return Mech()->TryTriggerNearbyPosAction(from, to) || Mech()->TryTriggerNearbyPosAction(to, from);
}

void InputMechView::ShowSelection() {
    // One image serves for the whole selection and is only moved when another tile is chosen.
    if (!_selectionImage)
        _selectionImage =
            &M3Gfx::Instance().mechs.input->GetCellSelection(*Match3Scene::Instance()->boardLayers.tileSelect);
    _selectionImage->MoveTo(BoardView::GetCenterPosition(_selectedCellPos));
}

void InputMechView::DropSelection() {
    _state = State::NoSelection;
    // The pointer is emptied along with the release, so a second call does nothing and the next
    // selection takes a new image.
    if (_selectionImage) std::exchange(_selectionImage, nullptr)->Release();
}

// The frame stays until the next touch.
void InputMechView::TryTransformSelectedTile() {
    // In the order of DbgTransformMode, whose value is the index: lineHor is 3 and gives the
    // horizontal line. The empty first row stands for disable, which returns before the lookup.
    static constexpr struct {
        int mechId;
        match3::GridOrient orient;
    } Results[] = {{},
                   {match3::MechId::COLOR_BOMB, {}},
                   {match3::MechId::BOMB, {}},
                   {match3::MechId::LINE, match3::GridOrient::HOR},
                   {match3::MechId::LINE, match3::GridOrient::VER}};
    if (_transformMode == DbgTransformMode::disable) return;
    const auto [mechId, orient] = Results[static_cast<size_t>(_transformMode)];
    TryReplaceTileForDebug(_selectedCellPos, mechId, orient);
    // Otherwise the next tap on a neighbour would try a swap with the new tile.
    _state = State::NoSelection;
}

}  // namespace game::match3scene

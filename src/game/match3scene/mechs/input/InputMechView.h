#pragma once
#include "base/Event.h"
#include "base/InstanceOf.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/input/InputMech.h"

namespace engine {
struct Pointer;
}

namespace game::match3scene {

class InputMechGfx : M3GfxBlock {
public:
    M3GfxImage& GetCellSelection(engine::Object& parent) { return _selectionPool.GetInstance(parent); }

private:
    M3GfxImagePool _selectionPool{GetPrefab("Input_Element")};
};

// Makes swaps of the player's touches: a tap on a tile and one on its neighbour, or a drag from one to the other.
class InputMechView final : public MechView<match3::InputMech> {
public:
    static constexpr float DRAG_START_THRESHOLD = 10;  // so many pixels from its beginning a touch becomes a drag

    static InputMechView* CurrentInstance() { return InstanceOf<InputMechView>::Current(); }

    void AllowInteractions() { SetGate(true, _interactionsLockCount); }
    void DisallowInteractions() { SetGate(false, _interactionsLockCount); }
    void AddInteractionsLock() { SetGate(_interactionsAllowed, _interactionsLockCount + 1); }
    void RemoveInteractionsLock() { SetGate(_interactionsAllowed, _interactionsLockCount - 1); }

    // For developers: a tapped tile becomes a boost tile. What is chosen in a round ends with it.
    enum class DbgTransformMode { disable, colorBomb, bomb, lineHor, lineVer };
    static inline DbgTransformMode UsualTileTransform = DbgTransformMode::disable;  // with which each round begins
    void EnableDebugTileTransform(DbgTransformMode mode) { _transformMode = mode; }
    void DisableDebugTileTransform() { _transformMode = DbgTransformMode::disable; }
    DbgTransformMode DebugTileTransform() const { return _transformMode; }

    void PerformLoad() override;
    void PerformClear() override;
    void OnRevertTurnIsAboutToApply() override {}
    void OnRevertTurnApplied() override {}

private:
    enum class State { NoSelection, DownOnSelectedCell, CellSelected, DownOnAnotherCell };

    void SetGate(bool allowed, int lockCount);
    void Update();
    bool IsDown() const { return _state == State::DownOnSelectedCell || _state == State::DownOnAnotherCell; }
    void OnPressed(const engine::Pointer& pointer);
    void OnReleased();
    void OnMoved(const engine::Pointer& pointer);
    bool IsValidForSelection(const match3::GridCell& cell) const;
    bool TrySwap(const match3::GridCell& from, const match3::GridCell& to);
    void ShowSelection();
    void DropSelection();
    void TryTransformSelectedTile();

    InstanceOf<InputMechView> _instance{this};
    Subscription _update;  // listens to touches as long as the board may be touched
    State _state = State::NoSelection;
    match3::GridCell _selectedCellPos, _downCellPos;
    int _finger = 0;  // that has touched the board; others may rest beside it meanwhile
    bool _dragStarted = false;
    M3GfxImage* _selectionImage = nullptr;
    int _interactionsLockCount = 0;
    bool _interactionsAllowed = false;
    bool _isLoaded = false;
    DbgTransformMode _transformMode = UsualTileTransform;
};

}  // namespace game::match3scene

#pragma once
#include "game/match3scene/board/CellElements.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/mechs/rotator/IRotatorContentMechView.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/sand/SandMech.h"

namespace game::match3scene {

class SandMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetElement(engine::Object& parent) { return _sandViewPool.GetInstance(parent); }
    M3GfxAnimation& GetGeneratorElement(engine::Object& parent) { return _generatorViewPool.GetInstance(parent); }

private:
    ByAnimatorM3GfxAnimationPool _sandViewPool{GetPrefab("Sand_Element")};
    ByAnimatorM3GfxAnimationPool _generatorViewPool{GetPrefab("Sand_Generator")};
};

// An undo shows only what it changes: sand that goes and sand that comes back.
class SandMechView final : public MechView<match3::SandMech>,
                           public match3::ISandMechListener,
                           public IRotatorContentMechView {
public:
    void PerformLoad() override;
    void PerformClear() override;
    void OnRevertTurnIsAboutToApply() override;
    void OnRevertTurnApplied() override;
    M3GfxObject& GetElementForRotation(const match3::BoardCell* fromCell) override { return _rotating.At(fromCell); }

private:
    void OnSandCellDestroyed(match3::BoardCell* cell) override { _sands.Take(cell).PlayOnceAndRelease("dead"); }
    void OnSandCellGrown(match3::BoardCell* cell) override;
    void OnSandCellUnfixedForRotation(match3::BoardCell* fromCell) override;
    void OnSandCellFixedForRotation(match3::BoardCell* fromCell, match3::BoardCell* toCell) override;
    void OnGrowthDisabled() override;
    M3GfxAnimation& AddSand(const match3::BoardCell* cell);

    // Elements by their cells; _rotating: by the cells that they have left.
    CellElements _sands, _rotating, _generators;
    match3::CellList _oldSandCells;  // cells that had sand before an undo
    bool _oldGrowthDisabled = false;
};

}  // namespace game::match3scene

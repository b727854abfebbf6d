/*
 * Keeps the pictures of sand and its generators in step with the mech, in maps by cell. Listener
 * callbacks add sand, carry it through rotations and turn generators to stone. An undo sends no
 * such callbacks here, so the view saves the state before it and plays the differences afterwards.
 */
#include "game/match3scene/mechs/sand/SandMechView.h"

#include <algorithm>
#include <utility>

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"

namespace game::match3scene {

static engine::Object& SandLayer() { return *Match3Scene::Instance()->boardLayers.tile; }

M3GfxAnimation& SandMechView::AddSand(const match3::BoardCell* cell) {
    return _sands.Put(cell, M3Gfx::Instance().mechs.sand->GetElement(SandLayer()));
}

void SandMechView::PerformLoad() {
    Mech()->listener = this;
    for (const match3::BoardCell* cell : Mech()->sandCells()) AddSand(cell).GotoAndStop("idle");
    for (const match3::BoardCell* cell : Mech()->generatorCells()) {
        M3GfxAnimation& generator =
            _generators.Put(cell, M3Gfx::Instance().mechs.sand->GetGeneratorElement(SandLayer()));
        if (Mech()->growthDisabled())
            generator.GotoAndStop("stoneIdle");
        else
            generator.PlayLoop("sandIdle", 1, true);
    }
}

void SandMechView::PerformClear() {
    Mech()->listener = nullptr;
    for (CellElements* elements : {&_sands, &_rotating, &_generators}) elements->Clear();
}

void SandMechView::OnSandCellGrown(match3::BoardCell* cell) {
    AddSand(cell).PlayOnce("on", [](M3GfxAnimation& sand) { sand.GotoAndStop("idle"); });
}

void SandMechView::OnSandCellUnfixedForRotation(match3::BoardCell* fromCell) {
    // Sand on the move waits in a map of its own, under its old cell. A cell can thus receive new
    // sand while its former sand has yet to be placed.
    _rotating.Put(fromCell, _sands.Take(fromCell));
}

void SandMechView::OnSandCellFixedForRotation(match3::BoardCell* fromCell, match3::BoardCell* toCell) {
    _sands.Put(toCell, _rotating.Take(fromCell));
}

void SandMechView::OnGrowthDisabled() {
    for (const match3::BoardCell* cell : Mech()->generatorCells())
        _generators.At(cell).PlayOnce("sandOff", [](M3GfxAnimation& stone) { stone.GotoAndStop("stoneIdle"); });
}

void SandMechView::OnRevertTurnIsAboutToApply() {
    // Must be saved now, as the mech holds the restored state by the time OnRevertTurnApplied
    // runs.
    _oldSandCells = Mech()->sandCells();
    _oldGrowthDisabled = Mech()->growthDisabled();
}

void SandMechView::OnRevertTurnApplied() {
    const match3::CellList oldCells = std::exchange(_oldSandCells, {}), cells = Mech()->sandCells();
    auto isIn = [](const match3::CellList& list, const match3::BoardCell* cell) {
        return std::ranges::find(list, cell) != list.end();
    };
    // With sand on A and B before the undo and on B and C after it, A is destroyed, C grows and B
    // stays untouched.
    for (match3::BoardCell* cell : oldCells)
        if (!isIn(cells, cell)) OnSandCellDestroyed(cell);
    for (match3::BoardCell* cell : cells)
        if (!isIn(oldCells, cell)) OnSandCellGrown(cell);
    // Generators change back just when the undo has turned growth on again; otherwise their
    // animation goes on undisturbed.
    if (!_oldGrowthDisabled || Mech()->growthDisabled()) return;
    for (const match3::BoardCell* cell : Mech()->generatorCells()) _generators.At(cell).PlayLoop("sandIdle", 1, true);
}

}  // namespace game::match3scene

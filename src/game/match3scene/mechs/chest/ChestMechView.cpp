/*
 * Shows a chest on each listed cell, plays a clip for each new level and sends the treasure of a
 * goal chest flying to its goal. The HUD is told of a goal chest as soon as it is destroyed, but
 * the flight starts only when the clip "open0" has ended. _opening remembers the cell in between.
 * A change of the screen's orientation empties it, and chests still opening are then removed
 * without a flight.
 */
#include "game/match3scene/mechs/chest/ChestMechView.h"

#include "engine/scene/Fields.h"
#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "game/match3scene/mechs/goal/GoalMechView.h"
#include "ui/framework/ScreenWatcher.h"

namespace game::match3scene {

COMPONENT(ChestElement, Component, treasure)

static ChestMechGfx& ChestGfx() { return *M3Gfx::Instance().mechs.chest; }

void ChestMechView::PerformLoad() {
    Mech()->listener = this;
    for (const auto& [cell, level] : Mech()->chestLevelsByCell()) {
        M3GfxAnimation& chest = _elements.Put(cell, ChestGfx().GetElement(*Match3Scene::Instance()->boardLayers.tile));
        chest.Display().transform.SetScale({0.85f, 0.75f, 0});
        // The level picks the clip: a chest of level 2 rests in "idle2".
        chest.PlayOnce("idle" + std::to_string(level));
    }
    // The counters have forgotten then what was on its way.
    _screen = ui::ScreenWatcher::Instance()->OnOrientationChanged.Add([this](auto) { _opening.clear(); });
}

void ChestMechView::PerformClear() {
    Mech()->listener = nullptr;
    _screen = nullptr;
    _opening.clear();
    _elements.Clear();
}

void ChestMechView::OnChestLevelChanged(match3::BoardCell* chestCell, int chestLevel) {
    _elements.At(chestCell).PlayOnce("open" + std::to_string(chestLevel), [this, chestCell](M3GfxAnimation& chest) {
        // The level is looked up when the opening clip ends, not captured when it starts, so the
        // chest rests in the state that the mechanic has by then.
        chest.PlayOnce("idle" + std::to_string(Mech()->chestLevelsByCell().at(chestCell)));
    });
}

void ChestMechView::OnChestDestroyed(match3::BoardCell* chestCell, bool forGoal) {
    if (forGoal) {
        ILevelHud::Instance()->IncrementFakeGoal(*Mech()->api->GoalMech->FindRoundGoal(Mech(), 0), 1);
        // Entered before the clip starts, because OnOpened relies on the entry to tell a goal
        // chest from another.
        _opening.insert(chestCell);
    }
    _elements.At(chestCell).PlayOnce("open0", [this, chestCell](M3GfxAnimation&) { OnOpened(chestCell); });
    PlayEffect(chestCell->Pos(), ChestGfx().GetBlow(*Match3Scene::Instance()->boardLayers.explosion));
}

void ChestMechView::OnOpened(const match3::BoardCell* chestCell) {
    // erase returns 1 only if the cell was still entered, so one chest gives one flight at most.
    // It returns 0 for a chest without a goal, or after the orientation has changed.
    if (_opening.erase(chestCell)) {
        const engine::Object& treasure = *_elements.At(chestCell).Display().Get<ChestElement>()->treasure;
        LevelRoundView::Instance()->GetMechView<GoalMechView>()->StartGoalFlyProcess(
            treasure.transform.WorldPosition().xy(), *Mech()->api->GoalMech->FindRoundGoal(Mech(), 0),
            ChestGfx().GetGoalElement(ILevelHud::Instance()->LowerUiLayer()), 0.85f, 0.5f);
    }
    // Comes last, as the start of the flight is read from the treasure inside this element.
    _elements.Remove(chestCell);
}

}  // namespace game::match3scene

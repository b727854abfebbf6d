/*
 * Shows shells as one element and one looping light per cell, both placed at load from the
 * mechanic's shells. A level change plays a burst over the element, which stays; destruction takes
 * away element and light before the last burst. The colour is noted per cell at load, because both
 * bursts are chosen by it. Elements, lights and bursts come from the pools of ShellMechGfx, so the
 * view hands them back instead of deleting them.
 */
#include "game/match3scene/mechs/shell/ShellMechView.h"

#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"

namespace game::match3scene {

static ShellMechGfx& ShellGfx() { return *M3Gfx::Instance().mechs.shell; }

ShellMechGfx::ShellMechGfx() {
    // Colour 0 has sprites without a suffix and the prefab "Shell_FirstGradeNoColorBlow". A colour
    // named X gets "Shell_FirstGrade-X" and "Shell_FirstGradeBlow-X".
    AddColor(0, "", "NoColorBlow");
    ForEachColor([this](int colorId, const char* name) {
        AddColor(colorId, "-" + std::string(name), "Blow-" + std::string(name));
    });
}

void ShellMechGfx::AddColor(int colorId, const std::string& sprite, const std::string& blow) {
    // The pool keeps this function after AddColor has returned, so both sprites are captured by
    // value. makeBlows may capture by reference, as it runs only within this call.
    auto init = [first = GetSprite("Shell_FirstGrade" + sprite),
                 second = GetSprite("Shell_SecondGrade" + sprite)](engine::Object& clone) {
        clone.Find("Shell_01a")->Get<engine::SpriteRenderer>()->SetSprite(first);
        clone.Find("Shell_02a")->Get<engine::SpriteRenderer>()->SetSprite(second);
    };
    auto makeBlows = [&](const char* grade) {
        return std::make_unique<ByActivationM3GfxAnimationPool>(GetPrefab(grade + blow), 1.f);
    };
    _elementPools[colorId] = std::make_unique<ByAnimatorM3GfxAnimationPool>(GetPrefab("Shell_Element"), init);
    _firstGradeBlowPools[colorId] = makeBlows("Shell_FirstGrade");
    _secondGradeBlowPools[colorId] = makeBlows("Shell_SecondGrade");
}

void ShellMechView::PerformLoad() {
    Mech()->listener = this;
    const BoardLayers& layers = Match3Scene::Instance()->boardLayers;
    for (const auto& [cell, shell] : Mech()->shellsByCell()) {
        _colors[cell] = shell.colorId;
        _elements.Put(cell, ShellGfx().GetElement(shell.colorId, *layers.bottom))
            .PlayOnce("idle" + std::to_string(shell.level));
        M3GfxAnimation& light = _ligthings.Put(cell, ShellGfx().GetLigthing(*layers.bottomEffects));
        light.GotoAndStop("play");
        // The delay grows along the diagonal: the cell at row 2, column 3 waits 0.5 s, as does row
        // 3, column 2.
        light.PerformAnimCommand({.stateName = "play",
                                  .mode = M3GfxAnimation::PlayMode::Loop,
                                  .delay = static_cast<float>(cell->Pos().row + cell->Pos().col) * 0.1f});
    }
}

void ShellMechView::PerformClear() {
    Mech()->listener = nullptr;
    _elements.Clear();
    _ligthings.Clear();
    _colors.clear();
}

void ShellMechView::OnShellLevelChanged(match3::BoardCell* shellCell) {
    PlayEffect(shellCell->Pos(),
               ShellGfx().GetSecondGradeBlow(_colors.at(shellCell), *Match3Scene::Instance()->boardLayers.explosion));
    // The state is "idle1" whatever level the shell now has.
    _elements.At(shellCell).PlayOnce("idle1");
    Match3Scene::Instance()->PlayLevelClip("shell_1_glass");
}

void ShellMechView::OnShellDestroyed(match3::BoardCell* shellCell) {
    _elements.Remove(shellCell);
    _ligthings.Remove(shellCell);
    PlayEffect(shellCell->Pos(),
               ShellGfx().GetFirstGradeBlow(_colors.at(shellCell), *Match3Scene::Instance()->boardLayers.explosion));
    // Erased last, since the burst above still reads the colour.
    _colors.erase(shellCell);
    Match3Scene::Instance()->PlayLevelClip("shell_1_glass");
}

void ShellMechView::TrySetToGoal(const match3::Goal& goal) {
    if (!goal.IsComplete()) ILevelHud::Instance()->AnimateCondition(goal);
}

}  // namespace game::match3scene

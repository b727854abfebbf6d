/*
 * Points the player at things in a level: a step of the board's script, the first cell for the
 * paw, the goals and turns areas, and a booster button. For the board controllers,
 * IsReadyForInteraction finds the script and has to return true before ShowArrow,
 * EnumerateHolesForHider and StartActionTracking, which use its result unchecked. They take their
 * cells from the playing step and end with ActionDoneEvent. Both may limit the paw to one cell,
 * and their destructors lift that limit. The panel controllers ask the panel on screen each time
 * and keep nothing of it.
 */
#include "game/tutorial/objects/LevelControllers.h"

#include <stdexcept>

#include "game/library/prompts/TutorialStepLibrary.h"
#include "game/library/shop/BoostLibrary.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"
#include "game/match3scene/mechs/boost/PawBoostController.h"
#include "ui/hud/level/LevelBoostPanel.h"
#include "ui/hud/level/LevelConditionPanel.h"

namespace game::tutorial {

using library::BoostLibrary;
using match3scene::BoostMechView;
using match3scene::Match3Scene;
using match3scene::PawBoostController;
using match3scene::TutorialMechView;
using ActionType = TutorialHandTool::ActionType;

// Null until the round is there. From then on the level has to have a script.
static TutorialMechView* FindScript() {
    const Match3Scene* scene = Match3Scene::Instance();
    // LevelRoundView is used unchecked on the next line, so the round has to be loaded first.
    if (!scene || !scene->LevelRoundIsLoaded()) return nullptr;
    auto* view = match3scene::LevelRoundView::Instance()->GetMechView<TutorialMechView>();
    if (!view) throw std::runtime_error("tutorial mech not found!");
    // Thanks to this check, callers can take PlayingStep() from a non-null result without asking
    // again.
    if (!view->Mech()->StepIsPlaying()) throw std::runtime_error("tutorial mech is not playing!");
    return view;
}

// ---- A step of the script

bool Match3StepController::IsReadyForInteraction() {
    _mechView = FindScript();
    return _mechView && _mechView->Mech()->IsReadyForInteraction();
}

// A finger shows where boosters go that are aimed at a cell.
static bool IsAimed(int levelNum) {
    // A level without a booster lesson turns into 0, so 0 must stay none of the ids compared here.
    const int boost = library::TutorialStepLibrary::Instance()->HasBoostTutorialForUsualLevel(levelNum).value_or(0);
    return boost == BoostLibrary::ID_WHIP || boost == BoostLibrary::ID_CRYSTALLIZATION ||
           boost == BoostLibrary::ID_MAUL;
}

// A swap wins over booster cells. For a swap of (3,2) and (3,3) the hand starts on (3,2) and
// swipes RIGHT. Booster cells get a finger on the first of them, and only for the boosters in
// IsAimed; other steps show no hand.
void Match3StepController::ShowArrow() {
    const auto& step = _mechView->Mech()->PlayingStep();
    if (const auto& swap = step.SwapMarkPoses; swap.size() > 1)
        TutorialHandTool::Instance()->ShowHand(
            {ScreenPointOf(swap[0].CenterPoint()), ActionType::Swipe, match3::GridDir::FromTo(swap[0], swap[1])});
    else if (!step.BoostMarkPoses.empty() && IsAimed(Match3Scene::Instance()->TargetLevelLibItem().pointId))
        TutorialHandTool::Instance()->ShowHand({ScreenPointOf(step.BoostMarkPoses.front().CenterPoint())});
}

// The holes come from the highlighted cells, a list apart from the swap and booster cells that
// ShowArrow reads. An empty list leaves no holes.
std::vector<ui::TutorialHiderHole> Match3StepController::EnumerateHolesForHider() {
    std::vector<ui::TutorialHiderHole> holes;
    for (const match3::GridCell& cell : _mechView->Mech()->PlayingStep().HighlightMarkPoses)
        holes.push_back(ui::TutorialHiderHole::FromM3BoardCell(cell));
    return holes;
}

void Match3StepController::StartActionTracking() {
    // The last booster cell is the one allowed, because FirstCellSelectionForPawBoostController
    // takes the first. With a single cell both mean the same one.
    const auto& boostCells = _mechView->Mech()->PlayingStep().BoostMarkPoses;
    if (auto* paw = PawBoostController::CurrentInstance(); paw && !boostCells.empty())
        paw->SetOnlyAllowedPosForSelection(boostCells.back());
    // The script decides when the step is over, so a mere touch on the board doesn't end it.
    tracking += _mechView->StepFinishedEvent.Add([this] { ActionDoneEvent(); });
}

// The paw may be gone by now, so it is looked up again. The limit is cleared whoever has set it,
// so this controller has to be destroyed before the next one starts tracking, or the new limit is
// lost.
Match3StepController::~Match3StepController() {
    if (auto* paw = PawBoostController::CurrentInstance()) paw->ClearOnlyAllowedPosForSelection();
}

// ---- The paw

bool FirstCellSelectionForPawBoostController::IsReadyForInteraction() {
    const TutorialMechView* script = FindScript();
    if (!script || !PawBoostController::CurrentInstance()) return false;
    // A copy, so the later methods don't need the script. A step without booster cells makes at()
    // throw.
    _cell = script->Mech()->PlayingStep().BoostMarkPoses.at(0);
    return true;
}

void FirstCellSelectionForPawBoostController::ShowArrow() {
    TutorialHandTool::Instance()->ShowHand({ScreenPointOf(_cell.CenterPoint())});
}

std::vector<ui::TutorialHiderHole> FirstCellSelectionForPawBoostController::EnumerateHolesForHider() {
    return {ui::TutorialHiderHole::FromM3BoardCell(_cell)};
}

void FirstCellSelectionForPawBoostController::StartActionTracking() {
    // Relies on the paw still being in use since IsReadyForInteraction saw it.
    PawBoostController& paw = *PawBoostController::CurrentInstance();
    paw.SetOnlyAllowedPosForSelection(_cell);
    tracking += paw.FirstCellSelectedEvent.Add([this] { ActionDoneEvent(); });
}

FirstCellSelectionForPawBoostController::~FirstCellSelectionForPawBoostController() {
    if (auto* paw = PawBoostController::CurrentInstance()) paw->ClearOnlyAllowedPosForSelection();
}

// ---- The panels around the board

using Conditions = ui::OnScreen<ui::LevelConditionPanel>;

static std::vector<ui::TutorialHiderHole> HoleAround(const engine::Object& area) {
    return {ui::TutorialHiderHole::FromGuiObject(area, HoleType::RoundRect, 10)};
}

bool GoalsAreaOfLevelConditionPanelController::IsReadyForInteraction() { return Conditions::IsReadyForInteraction(); }
std::vector<ui::TutorialHiderHole> GoalsAreaOfLevelConditionPanelController::EnumerateHolesForHider() {
    return HoleAround(Conditions::CurrentInstance()->GoalsAreaObject());
}

bool TurnsAreaOfLevelConditionPanelController::IsReadyForInteraction() { return Conditions::IsReadyForInteraction(); }
std::vector<ui::TutorialHiderHole> TurnsAreaOfLevelConditionPanelController::EnumerateHolesForHider() {
    return HoleAround(Conditions::CurrentInstance()->TurnsAreaObject());
}

ButtonController::Spot BoostButtonOfInGameBoostPanelController::Find() {
    const auto* panel = ui::OnScreen<ui::LevelBoostPanel>::Ready();
    // The order matters: the booster mech is asked only once the panel is there.
    if (!panel || !BoostMechView::CurrentInstance()->CanStartBoostUsage()) return {};
    auto* button = panel->GetBoostButton(_boostId);
    // Waiting wouldn't bring the booster, so a wrong id ends in an exception and not in an empty
    // Spot.
    if (!button) throw std::runtime_error("this level has no such booster");
    return {.button = button, .hole = HoleType::Ring, .padSize = 50};
}

}  // namespace game::tutorial

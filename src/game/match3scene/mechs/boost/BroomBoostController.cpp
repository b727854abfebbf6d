#include "game/match3scene/mechs/boost/BroomBoostController.h"

#include <utility>

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "game/match3scene/mechs/boost/BoostMechGfx.h"

namespace game::match3scene {

BroomBoostController::~BroomBoostController() {
    if (Boost()->listener == this) Boost()->listener = nullptr;
    _tween.Kill();
    if (_broomAnim) _broomAnim->Release();
}

void BroomBoostController::OnTouched(const match3::GridCell& cell) {
    _touchedCell = cell;
    Boost()->listener = this;  // it is told of the broom while the action is carried out
    if (!TryTrigger(std::make_shared<match3::PlainAction>(match3::InputActionId::BroomBoost)))
        Boost()->listener = nullptr;
}

void BroomBoostController::ShowBroom(match3::BoardCell*) {
    StopWaiting();
    OnApplayBoost();
    _broomAnim = &M3Gfx::Instance().mechs.boost->broom.GetBroom(*Match3Scene::Instance()->boardLayers.explosion);
    _broomAnim->Display().transform.SetScale({3, 3, 1});
    _broomAnim->MoveTo(BoardView::GetCenterPosition(_touchedCell));
    _broomAnim->PlayLoop("idleSprite", 1, true);
}

void BroomBoostController::MoveBroom(match3::BoardCell* targetCell) {
    _tween.Complete();
    _tween = MoveTo(_broomAnim->Display(), BoardView::GetCenterPosition(targetCell->Pos()), 0.5f);
}

// At once if there was only growth to stop: so it sweeps a little before it goes.
void BroomBoostController::KillBroom() {
    std::exchange(_broomAnim, nullptr)->PlayOnceAndRelease("off");
    Finish();
}

}  // namespace game::match3scene

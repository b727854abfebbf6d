/*
 * Shows a mark with a counter on each rotator and runs the turning of the tiles around it. Loading
 * registers the listener and fills a map by cell; the callbacks then find the mark's text there,
 * or start and end a RotationView.
 */
#include "game/match3scene/mechs/rotator/RotatorMechView.h"

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"

namespace game::match3scene {

void RotatorMechView::PerformLoad() {
    Mech()->listener = this;
    for (const auto& [cell, counter] : Mech()->rotatorCountersByCell()) {
        M3GfxAnimation& mark = M3Gfx::Instance().mechs.rotator->GetElement(*Match3Scene::Instance()->boardLayers.bg);
        mark.MoveTo(BoardView::GetCenterPosition(cell->Pos()));
        mark.PlayLoop("idle", 1, true);
        auto* text = mark.Display().GetInChildren<engine::TextRenderer>();
        // A rotator that starts at 1 shows no number.
        text->SetText(counter >= 2 ? std::to_string(counter) : "");
        _rotatorInfosByCell[cell] = {&mark, text, counter};
    }
}

void RotatorMechView::PerformClear() {
    Mech()->listener = nullptr;
    for (auto& [cell, info] : _rotatorInfosByCell) info.view->Release();
    _rotatorInfosByCell.clear();
}

void RotatorMechView::OnRotatorCounterChanged(match3::BoardCell* cell, int counter) {
    RotatorInfo& info = _rotatorInfosByCell[cell];
    // Also shows the step down from 2: a counter going 3, 2, 1 keeps its number to the end, while
    // one that stays at 1 remains blank.
    info.counterText->SetText(counter >= 2 || info.lastCounter >= 2 ? std::to_string(counter) : "");
    info.lastCounter = counter;
}

void RotatorMechView::OnRotatorRotationStarted(match3::BoardCell* cell,
                                               const std::vector<match3::RotationItem>& items) {
    _rotatorInfosByCell[cell].rotationView = std::make_shared<RotationView>(*cell, items);
}

void RotatorMechView::OnRotatorRotationFinished(match3::BoardCell* cell, const std::vector<match3::RotationItem>&) {
    // Destroys the rotation view, whose destructor unlocks the tiles.
    _rotatorInfosByCell[cell].rotationView = nullptr;
}

}  // namespace game::match3scene

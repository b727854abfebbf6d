/*
 * Blocks touches on the canvas, the board and the map while a step runs, except where the step
 * needs them. Activate takes the locks and Deactivate gives back the same ones, so the two have to
 * stay in step.
 */
#include "game/tutorial/TutorialInteractionLocker.h"

#include <algorithm>

#include "ui/framework/GameWindowManager.h"
#include "ui/framework/TutorialLayers.h"
#include "ui/framework/UiCanvas.h"

namespace game::tutorial {

using match3scene::InputMechView;

void TutorialInteractionLocker::Activate(const std::vector<engine::Object*>& excludedGuiObjects,
                                         bool nonGuiAreaExcluded) {
    // Gives back the locks of an earlier step first, so that they don't pile up.
    Deactivate();
    _isActive = true;
    _hasExcludedGuiObjects = !excludedGuiObjects.empty();
    if (!nonGuiAreaExcluded) {
        ui::TutorialLayers::Instance()->NonGuiInteractionLocker().SetActive(true);
        _lockedBoard = InputMechView::CurrentInstance();
        if (_lockedBoard) {
            // The board may end before the lock is given back; Deactivate checks this id before it
            // uses the pointer.
            _boardLife = _lockedBoard->life.id();
            _lockedBoard->AddInteractionsLock();
        }
    }
    ApplyGuiLockRecursively(ui::UiCanvas::Instance()->object, excludedGuiObjects);
    if (auto* camera = ui::IMapCamera::Instance()) camera->AddInteractionLock(this);
}

// Also true if both are the same object; false if `other` is null.
static bool IsAbove(const engine::Object& object, const engine::Object* other) {
    while (other && other != &object) other = other->Parent();
    return other;
}

// As high in the tree as possible: only the ways to what is excluded are walked.
void TutorialInteractionLocker::ApplyGuiLockRecursively(engine::Object& object,
                                                        const std::vector<engine::Object*>& excluded) {
    for (engine::Object* child : object.Children()) {
        if (child == &ui::TutorialLayers::Instance()->NonGuiInteractionLocker() ||
            std::ranges::count(excluded, child) > 0)
            continue;
        // Something excluded lies deeper, so a lock here would cover it too. If a panel holds
        // buttons A and B and only A is excluded, the panel stays free and B gets the lock.
        if (std::ranges::any_of(excluded, [&](const engine::Object* one) { return IsAbove(*child, one); })) {
            ApplyGuiLockRecursively(*child, excluded);
            continue;
        }
        auto& lock = child->Add<engine::TouchLock>();
        lock.Hold();
        _guiLocks.emplace_back(&lock);
    }
}

void TutorialInteractionLocker::Deactivate() {
    // Makes a second call do nothing, such as the destructor's after an explicit Deactivate.
    if (!std::exchange(_isActive, false)) return;
    for (const auto& lock : std::exchange(_guiLocks, {}))
        if (lock) lock->Release();
    ui::TutorialLayers::Instance()->NonGuiInteractionLocker().SetActive(false);
    if (auto* board = std::exchange(_lockedBoard, nullptr); board && Life::Alive(_boardLife))
        board->RemoveInteractionsLock();
    if (auto* camera = ui::IMapCamera::Instance()) camera->RemoveInteractionLock(this);
}

}  // namespace game::tutorial

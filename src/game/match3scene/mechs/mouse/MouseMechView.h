#pragma once
#include <memory>

#include "base/Event.h"
#include "game/match3scene/board/CellElements.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/mouse/MouseMech.h"

namespace game::match3scene {

class MouseMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetElement(engine::Object& parent) { return _elementPool.GetInstance(parent); }
    M3GfxAnimation& GetReceiver(engine::Object& parent) { return _receiverPool.GetInstance(parent); }

private:
    ByAnimatorM3GfxAnimationPool _elementPool{GetPrefab("Mouse_Element")};
    ByAnimatorM3GfxAnimationPool _receiverPool{GetPrefab("Mouse_Cave")};
};

// One mouse. It has its picture until that slips into a cave or goes with an undo.
class MouseView final : public match3::IMouseListener {
public:
    explicit MouseView(std::shared_ptr<match3::Mouse> mouse);
    ~MouseView();
    void Update();  // brings the picture to where the mouse is on its way
    void PlayOffForRevertTurnBoost();
    void PlayOnForRevertTurnBoost();

private:
    void OnMouseStartedMoving(int startTimeStamp) override;
    void OnMouseStopped(match3::BoardCell* stayCell) override;
    void OnMouseReachedReceiver() override;

    std::shared_ptr<match3::Mouse> _mouse;  // kept here, since the mech may have forgotten the mouse
    M3GfxAnimation* _anim;
};

class MouseMechView final : public MechView<match3::MouseMech>, public match3::IMouseMechListener {
public:
    void PerformLoad() override;
    void PerformClear() override;
    void OnRevertTurnIsAboutToApply() override;
    void OnRevertTurnApplied() override;

private:
    void OnMouseMoveToReceiver(match3::BoardCell* receiverCell, bool needHideReceiver) override;
    void TrySetToGoal(const match3::Goal& goal) override;
    void AddMissingReceivers();
    void AddMice();

    CellElements _receivers;
    std::vector<std::unique_ptr<MouseView>> _mice;
    Subscription _update;
};

}  // namespace game::match3scene

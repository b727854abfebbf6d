#pragma once
#include "game/tutorial/TutorialHandTool.h"
#include "game/tutorial/TutorialObjectController.h"
#include "ui/framework/BaseButton.h"

namespace game::tutorial {

// A target that is a button, to be pressed.
class ButtonController : public TutorialActionObjectController {
public:
    bool IsReadyForInteraction() override {
        _spot = Find();
        return _spot.button;
    }
    void ShowArrow() override { TutorialHandTool::Instance()->ShowHand({ScreenPointOf(Touched())}); }
    std::vector<ui::TutorialHiderHole> EnumerateHolesForHider() override {
        const engine::Object* lit = _spot.lit ? _spot.lit : &Touched();
        return {ui::TutorialHiderHole::FromGuiObject(*lit, _spot.hole, _spot.padSize)};
    }
    std::vector<engine::Object*> EnumerateNeededGuiObjectsForAction() override { return {&Touched()}; }
    void StartActionTracking() override {
        tracking += _spot.button->OnClick.Add([this](ui::BaseButton&) { ActionDoneEvent(); });
    }

protected:
    struct Spot {
        ui::BaseButton* button = nullptr;  // the button to be pressed; null: it isn't there yet
        HoleType hole = HoleType::RoundRect;
        float padSize = 0;
        engine::Object* lit = nullptr;      // what is lit in place of the button; null: the button
        engine::Object* touched = nullptr;  // what hand and finger touch in place of the button; null: the button
    };
    virtual Spot Find() = 0;

private:
    engine::Object& Touched() const { return _spot.touched ? *_spot.touched : _spot.button->object; }

    Spot _spot;
};

}  // namespace game::tutorial

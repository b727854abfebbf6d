#pragma once
#include "game/tutorial/TutorialObjectController.h"

namespace game::tutorial {

// A window that the player answers in one of several ways. There is no hand: the choice is his.
class FormController : public TutorialActionObjectController {
public:
    bool IsInWindow() const override { return true; }
    bool IsReadyForInteraction() override {
        _form = Find();
        return _form.answered;
    }
    std::vector<ui::TutorialHiderHole> EnumerateHolesForHider() override {
        if (!_form.lit) return {};
        return {ui::TutorialHiderHole::FromGuiObject(*_form.lit, HoleType::RoundRect, 50)};
    }
    std::vector<engine::Object*> EnumerateNeededGuiObjectsForAction() override { return _form.touched; }
    void StartActionTracking() override {
        tracking += _form.answered->Add([this] { ActionDoneEvent(); });
    }

protected:
    struct Form {
        Event<>* answered = nullptr;  // told when the player has answered; null: the window isn't there yet
        std::vector<engine::Object*> touched = {};
        const engine::Object* lit = nullptr;
    };
    virtual Form Find() = 0;

private:
    Form _form;
};

}  // namespace game::tutorial

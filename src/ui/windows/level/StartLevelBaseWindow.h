#pragma once
#include "ui/components/ChooseBoostButton.h"
#include "ui/framework/OrientableWindow.h"

namespace ui {

// The root of windows that a level can be started from. It has the chosen boosts, and knows of free ones, so that both
// stay when the screen turns.
class StartLevelBaseWindow final : public OrientableWindow, public IStartLevelWindow {
public:
    Boosts& ChosenBoosts() override { return _chosenBoosts; }
    int& FreeBoostId() override { return _freeBoostId; }

private:
    Boosts _chosenBoosts;
    int _freeBoostId = 0;
};

// The row of slots in both of its twins. What the player has none of is sold on the spot.
class ChooseBoostPanel final : public engine::Component {
public:
    void Load(BaseWindow& root, const TrialStart& trial = {});
    const IStartLevelWindow::Boosts& ChosenBoosts() const { return _startLevelWindow->ChosenBoosts(); }
    ChooseBoostButton* GetBoostButton(int boostId) const;  // null if there is none
    void GiveAway(int boostId);
    bool HasFreeBoosts() const { return _startLevelWindow->FreeBoostId() != 0; }
    void Fields(engine::FieldList& list) override;

private:
    void OnBoostClick(const ChooseBoostButton& button);

    std::vector<engine::Ref<ChooseBoostButton>> _buttons;
    IStartLevelWindow* _startLevelWindow = nullptr;  // above it in the tree
    Subscriptions _clicks;
};

}  // namespace ui

#pragma once
#include "ui/components/level/ChooseBoostButton.h"
#include "ui/framework/OrientableWindow.h"

namespace ui {

// The root of windows that a level can be started from. It has the chosen boosts, and knows of free ones, so that both
// stay when the screen turns.
class StartLevelBaseWindow final : public OrientableWindow, public IStartLevelWindow {
public:
    bool adsShowed = false;       // whether an advert for a booster was watched: one is enough
    bool beginsByItself = false;  // see IStartLevelWindow

    Boosts& ChosenBoosts() override { return _chosenBoosts; }
    game::library::Row<game::library::BoostLibItem>& ChosenExtraBoost() override { return _chosenExtraBoost; }
    bool BeginsByItself() const override { return beginsByItself; }
    int& FreeBoostId() override { return _freeBoostId; }

private:
    Boosts _chosenBoosts;
    game::library::Row<game::library::BoostLibItem> _chosenExtraBoost;
    int _freeBoostId = 0;
};

// The row of slots in both of its twins. What the player has none of is sold on the spot.
class ChooseBoostPanel final : public BaseUIElementAnimation {
public:
    // The tag says for analytics where it is. Packs may be meant for some players only; `sellsToAll` leaves that out.
    void Load(BaseWindow& root, const char* placeTag, const TrialStart& trial, bool sellsToAll = false);
    const IStartLevelWindow::Boosts& ChosenBoosts() const { return _startLevelWindow->ChosenBoosts(); }
    ChooseBoostButton* GetBoostButton(int boostId) const;  // the booster's slot; null if there is none
    void GiveAway(int boostId);

    void Prepare() override;
    void AnimateShow() override;
    void AnimateHide() override;
    void Fields(engine::FieldList& list) override;

private:
    void OnBoostClick(const ChooseBoostButton& button);
    void SellPackWith(int boostId) const;

    std::vector<engine::Ref<ChooseBoostButton>> _buttons;
    IStartLevelWindow* _startLevelWindow = nullptr;  // the window that keeps the choice, above the panel in the tree
    std::string _placeTag;
    bool _sellsToAll = false;
    Subscriptions _clicks;
};

}  // namespace ui

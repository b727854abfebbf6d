#pragma once
#include "engine/canvas/Label.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Picture.h"
#include "game/library/shop/BoostLibrary.h"
#include "match3/core/Replay.h"
#include "ui/framework/BaseButton.h"
#include "ui/framework/HintPopup.h"

namespace ui {

// What a developer's start changes: boosts cost nothing, and a recorded round has its own.
struct TrialStart {
    bool debugMode = false;
    std::shared_ptr<const match3::Replay> replay;
};

// Where the choice of start boosts is kept: once for both twins of a window.
class IStartLevelWindow {
public:
    using Boosts = std::vector<game::library::Row<game::library::BoostLibItem>>;
    virtual Boosts& ChosenBoosts() = 0;
    // A boost that was won by an advert; null: none.
    virtual game::library::Row<game::library::BoostLibItem>& ChosenExtraBoost() = 0;
    virtual bool BeginsByItself() const = 0;  // whether the level begins after an advert, without a tap on its button
    virtual int& FreeBoostId() = 0;  // the boost that the tutorial gives away; the others cost nothing with it. 0: none

protected:
    ~IStartLevelWindow() = default;
};

// A slot for one start boost. A tap takes it along, or leaves it here; what the player has none of is for sale.
class ChooseBoostButton final : public BaseButton {
public:
    enum class State { Normal, Chosen, Disabled, NeedBuy };

    void LoadBoost(IStartLevelWindow& startLevelWindow, game::library::Row<game::library::BoostLibItem> boost,
                   TrialStart trial = {});
    const game::library::Row<game::library::BoostLibItem>& Boost() const { return _boost; }
    State CurrentState() const;
    void ChangeState();                     // shows the slot as it is now
    void PrepareForAnimation(float delay);  // hides the boost until Show, which brings it after so many seconds

    void Fields(engine::FieldList& list) override;

private:
    void Enabled() override;
    void Disabled() override {
        BaseButton::Disabled();
        _stock = nullptr;
    }
    void PerformOnClick() override;
    void AnimateShow() override { ScaleBoost(1, engine::Ease::OutBack); }
    void AnimateHide() override { ScaleBoost(0, engine::Ease::InBack); }
    void ScaleBoost(float scale, engine::Ease ease);
    bool IsInReplay() const;
    bool IsInfinite() const;  // whether the tutorial gives the boost away
    void ShowParts();
    void StandStill();  // shows the slot as it is now, and ends a change of its look
    void ChangeLook(engine::OpacityGroup& from, engine::OpacityGroup& to);

    engine::Ref<engine::Picture> _boostIcon, _buttonBorder;
    // Borders of boosts that are sold for keys, and of those that come only in packs.
    engine::SpritePtr _marketBorder, _bankBorder;
    engine::Ref<engine::Label> _countLabel;
    engine::Ref<engine::OpacityGroup> _addGo, _chosenGo;  // the looks of a slot that can be chosen, and of a chosen one
    engine::Ref<engine::Object> _plusIco, _infinityGo;
    engine::Ref<HintOnPointer> _hint;
    IStartLevelWindow* _startLevelWindow = nullptr;  // the window that keeps the choice, above the button in the tree
    game::library::Row<game::library::BoostLibItem> _boost;
    TrialStart _trial;
    Subscription _stock;
    bool _looksChosen = false;  // or is about to
    engine::Tween _sequence, _setStateSequence;
    float _animDelay = 0;
};

}  // namespace ui

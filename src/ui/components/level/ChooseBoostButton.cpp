/*
 * Shows a slot for one start boost, and on a tap adds the boost to the window's choice or takes it
 * out. CurrentState works the state out afresh from the replay, the stock and that choice; the
 * button itself remembers only whether it looks chosen, to tell when a change needs an animation.
 * Loading, enabling, a change of stock and a tap all lead to ChangeState, which swaps the looks or
 * sets the parts at once. Until LoadBoost has run, the slot counts as disabled.
 */
#include "ui/components/level/ChooseBoostButton.h"

#include <algorithm>

#include "core/tween/GuardedTweens.h"
#include "engine/scene/Fields.h"
#include "game/library/LocaleLibrary.h"
#include "game/player/Player.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/rewards/Drops.h"

namespace ui {

COMPONENT(ChooseBoostButton, BaseButton, _boostIcon, _buttonBorder, _marketBorder, _bankBorder, _countLabel, _addGo,
          _chosenGo, _plusIco, _infinityGo, _hint)

static game::player::BoostsController& Stock() { return *game::player::Player::Instance()->Boosts(); }

// A boost without a text of its own gets an empty hint.
static std::string HintOf(int boostId) {
    using game::library::BoostLibrary;
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    const auto& texts = locale->windows.startLevel;
    switch (boostId) {
        case BoostLibrary::ID_COIN: return texts.firstBoostHint;
        case BoostLibrary::ID_COLOR_BOMB: return texts.secondBoostHint;
        case BoostLibrary::ID_CAT_BOMB: return texts.thirdBoostHint;
        case BoostLibrary::ID_BOMB_AND_LINE: return texts.bombAndLineHint;
        default: return {};
    }
}

void ChooseBoostButton::LoadBoost(IStartLevelWindow& startLevelWindow,
                                  game::library::Row<game::library::BoostLibItem> boost, TrialStart trial) {
    _startLevelWindow = &startLevelWindow;
    _boost = std::move(boost);
    _trial = std::move(trial);
    // The border depends only on whether the boost's id is in the list of bank boosts.
    const bool isInPacks =
        std::ranges::count(game::library::BoostLibrary::BANK_BOOSTS_IDS_FOR_START_LEVEL, _boost->id) > 0;
    _buttonBorder->SetSprite(isInPacks ? _bankBorder : _marketBorder);
    _boostIcon->SetSprite(
        game::player::BoostDropItem(_boost->id, 1).GetPreview(game::player::DropItem::PreviewSize::Normal));
    _hint->SetText(HintOf(_boost->id));
    StandStill();
}

void ChooseBoostButton::Enabled() {
    _stock = Stock().OnCountChanged.Add([this](int) { ChangeState(); });
    // The subscription is dropped while the button is disabled, so the stock may have changed
    // unnoticed.
    StandStill();
}

bool ChooseBoostButton::IsInReplay() const {
    return _trial.replay && std::ranges::count(_trial.replay->startBoostIds, _boost->ToStartBoostId()) > 0;
}

// The boost is checked first, because the window is null until LoadBoost sets both.
bool ChooseBoostButton::IsInfinite() const { return _boost && _startLevelWindow->FreeBoostId() == _boost->id; }

// The order of the checks matters. A boost of the replay is chosen even if the player has none,
// and one that has run out is for sale even if it is still among the chosen ones. Debug mode and a
// free boost skip the look at the stock.
ChooseBoostButton::State ChooseBoostButton::CurrentState() const {
    if (!_boost) return State::Disabled;
    if (IsInReplay()) return State::Chosen;
    if (!_trial.debugMode && !IsInfinite() && Stock().GetBoostCount(_boost->id) == 0) return State::NeedBuy;
    return std::ranges::count(_startLevelWindow->ChosenBoosts(), _boost) ? State::Chosen : State::Normal;
}

// ---- How it looks

void ChooseBoostButton::ShowParts() {
    const State state = CurrentState();
    _addGo->object.SetActive(state == State::Normal || state == State::NeedBuy);
    _chosenGo->object.SetActive(state == State::Chosen);
    _plusIco->SetActive(state == State::NeedBuy);
    _countLabel->object.SetActive((state == State::Normal || state == State::Chosen) && !IsInfinite());
}

void ChooseBoostButton::StandStill() {
    _setStateSequence.Kill();
    for (const auto& look : {_addGo, _chosenGo}) {
        look->object.transform.SetScale({1, 1, 1});
        look->SetOpacity(1);
    }
    // Set beforehand, so that ChangeState finds no difference and starts no animation.
    _looksChosen = CurrentState() == State::Chosen;
    ChangeState();
}

void ChooseBoostButton::ChangeState() {
    const State state = CurrentState();
    _infinityGo->SetActive(IsInfinite());
    if (_boost) _countLabel->SetText(_trial.debugMode ? "?" : std::to_string(Stock().GetBoostCount(_boost->id)));
    // With a replay, slots are locked whatever their state, since the recorded round brings its
    // own boosts.
    state == State::Disabled || _trial.replay ? Lock() : Unlock();
    const bool isChosen = state == State::Chosen;
    // If the look stays the same but a swap is still running, the parts are left alone: the swap
    // calls ShowParts itself, halfway through, and that reads the state as it is by then.
    if (std::exchange(_looksChosen, isChosen) != isChosen)
        isChosen ? ChangeLook(*_addGo, *_chosenGo) : ChangeLook(*_chosenGo, *_addGo);
    else if (_setStateSequence.IsCompleted())
        ShowParts();
}

// One shrinks away, then the other comes up in its place.
void ChooseBoostButton::ChangeLook(engine::OpacityGroup& from, engine::OpacityGroup& to) {
    // The old look shrinks from 0.2 to 0.3 seconds, the parts are switched at 0.3, and the new
    // look grows until 0.4.
    constexpr float ANIM_DURATION = 0.1f, SMALL = 0.85f, PALE = 0.5f, LEAVES = 0.2f, COMES = 0.3f;
    auto change = [](engine::OpacityGroup& look, float scale, float opacity) {
        engine::Sequence both;
        both.Insert(0, ScaleTo(look.object, scale, ANIM_DURATION));
        both.Insert(0, core::DOFadeDbg(&look, "ChooseBoostButton::ChangeLook", opacity, ANIM_DURATION));
        return both;
    };
    _setStateSequence.Kill();
    // The new look is made small and pale in advance, so that it doesn't appear at full size when
    // ShowParts turns it on.
    to.object.transform.SetScale({SMALL, SMALL, 1});
    to.SetOpacity(PALE);
    engine::Sequence switching;
    switching.Insert(LEAVES, change(from, SMALL, PALE));
    switching.InsertCall(COMES, [this] { ShowParts(); });
    switching.Insert(COMES, change(to, 1, 1));
    _setStateSequence = switching.SetOwner(this);
}

void ChooseBoostButton::PrepareForAnimation(float delay) {
    _sequence.Kill();
    // The delay is kept, and ScaleBoost uses it for hiding as well as for showing.
    _animDelay = delay;
    _boostIcon->object.transform.SetScale({0, 0, 1});
}

void ChooseBoostButton::ScaleBoost(float scale, engine::Ease ease) {
    constexpr float ANIM_DURATION = 0.1f;
    _sequence.Kill();
    _sequence = ScaleTo(_boostIcon->object, scale, ANIM_DURATION).SetEase(ease).SetDelay(_animDelay);
}

// ---- A tap

void ChooseBoostButton::PerformOnClick() {
    // Read before BaseButton handles the click, so the choice below follows the state that the
    // player tapped on. A slot in NeedBuy leaves the choice as it is.
    const State state = CurrentState();
    if (state == State::Chosen && IsInfinite()) return;  // it stays
    Bounce();
    BaseButton::PerformOnClick();
    IStartLevelWindow::Boosts& chosen = _startLevelWindow->ChosenBoosts();
    if (state == State::Normal) chosen.push_back(_boost);
    if (state == State::Chosen) std::erase(chosen, _boost);
    ChangeState();
}

}  // namespace ui

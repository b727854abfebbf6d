/*
 * Shows one boost of the level as a button, with its icon, its count or marks, and a hint. Load
 * settles which boost it is and must come first, because ChangeState reads what it stored.
 * ChangeState then works out the look afresh from the player's stock, the level and the boost in
 * hand, and can be called again whenever one of these changes. PrepareForAnimation shrinks the
 * button to nothing, from where Growth lets it appear.
 */
#include "ui/hud/level/ChooseLevelBoostButton.h"

#include "engine/scene/Fields.h"
#include "game/library/LocaleLibrary.h"
#include "game/library/texts/HudTexts.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"
#include "game/player/Player.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/rewards/Drops.h"
#include "match3/mechs/boost/BoostId.h"

namespace ui {

using game::library::BoostLibrary;
using game::match3scene::BoostMechView;

COMPONENT(ChooseLevelBoostButton, BaseButton, _boostIcon, _countLabel, _useMark, _countMark, _infinityGO, _hint,
          _shineAnim)

static std::string HintOf(int stockId) {
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    const auto& texts = locale->panels.levelBoosts;
    switch (stockId) {
        case BoostLibrary::ID_WHIP: return texts.whiplashHint;
        case BoostLibrary::ID_CRYSTALLIZATION: return texts.crystallizationHint;
        case BoostLibrary::ID_PAW: return texts.pawHint;
        case BoostLibrary::ID_REVERT_TURN: return texts.turnHint;
        case BoostLibrary::ID_BROOM: return texts.broomHint;
        case BoostLibrary::ID_MAUL: return texts.maulHint;
        default: return {};
    }
}

void ChooseLevelBoostButton::Load(int boostId) {
    _boostId = boostId;
    // Two ids are in use: boostId for the mechanics of the running match, stockId for the library,
    // the player's stock and the hints.
    const int stockId = match3::BoostId::InventoryIdOf(boostId);
    _boost = BoostLibrary::Instance()->GetItem(stockId);
    object.name = std::to_string(stockId);
    _infiniteMode = game::match3scene::Match3Scene::Instance()->GetLevel().InfiniteBoostId == stockId;
    using Drop = game::player::DropItem;
    _boostIcon->SetSprite(game::player::BoostDropItem(stockId, 1).GetPreview(Drop::PreviewSize::Normal));
    ChangeState();
}

// ---- Coming and going

static constexpr float ANIM_DURATION = 0.1f;

void ChooseLevelBoostButton::PrepareForAnimation() { object.transform.SetScale({0, 0, 1}); }

engine::Sequence ChooseLevelBoostButton::Growth() {
    engine::Sequence growth;
    growth.Append(ScaleTo(object, 1, ANIM_DURATION).SetEase(engine::Ease::OutBack));
    // Told only when the button has its full size.
    growth.AppendCall(While(this, [this] { ShowCompleteEvent(*this); }));
    return growth;
}

void ChooseLevelBoostButton::AnimateHide() { ScaleTo(object, 0, ANIM_DURATION).SetEase(engine::Ease::InBack); }

void ChooseLevelBoostButton::PerformOnClick() {
    Bounce();
    BaseButton::PerformOnClick();
}

// ---- How it looks

ChooseLevelBoostButton::State ChooseLevelBoostButton::FindState(bool isOwned) const {
    const BoostMechView& boosters = *BoostMechView::CurrentInstance();
    // Asked first, so a boost in hand looks chosen even if CanUseBoost would refuse it.
    if (boosters.CurrentBoostID() == _boostId) return State::Chosen;
    if (!boosters.CanUseBoost(_boostId)) return State::Disabled;
    return isOwned ? State::Normal : State::NeedBuy;
}

void ChooseLevelBoostButton::ChangeState() {
    const int count = game::player::Player::Instance()->Boosts()->GetBoostCount(_boost->id);
    const bool isInDebug = game::match3scene::Match3Scene::Instance()->DebugMode();
    // A boost without limit or debug mode counts as owned even at a count of 0, so the button
    // doesn't offer to buy it.
    const bool isOwned = count > 0 || _infiniteMode || isInDebug;
    _state = FindState(isOwned);
    _state == State::Disabled ? Lock() : Unlock();
    const bool isInHand = _state == State::Chosen;
    _useMark->SetActive(isInHand);
    _countMark->SetActive(!isInHand && !isOwned);
    _infinityGO->SetActive(!isInHand && _infiniteMode);
    // A count of 3 reads "3", and in debug mode "?" whatever the count is. The label stays empty
    // where one of the marks stands instead.
    _countLabel->SetText(isInHand || !isOwned || _infiniteMode ? "" : isInDebug ? "?" : std::to_string(count));
    const float grey = _state == State::Disabled ? 0.93f : 0;
    _boostIcon->SetGrey(grey);
    // The count mark is made of several pictures, and each has to be greyed for itself.
    for (engine::Picture* part : _countMark->GetAllInChildren<engine::Picture>()) part->SetGrey(grey);
    const auto& texts = game::library::Texts<game::library::HudTexts>()->levelBoosts;
    _hint->SetText(_state == State::Disabled ? texts.disabledHint : HintOf(_boost->id));
}

}  // namespace ui

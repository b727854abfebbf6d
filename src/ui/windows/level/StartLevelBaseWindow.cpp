/*
 * Fills a row of slots with the boosters that can start a level, and reacts to taps on them. The
 * choice and the free booster live in the root window, not in the panel, so that both layouts of a
 * window share them. Load connects panel, root and buttons and has to run before the other methods
 * that use the root.
 */
#include "ui/windows/level/StartLevelBaseWindow.h"

#include <algorithm>

#include "base/Log.h"
#include "core/audio/AudioController.h"
#include "engine/scene/Fields.h"
#include "game/meta/purchases/Purchases.h"
#include "game/player/rewards/Drops.h"
#include "game/shared/PlayerFacts.h"
#include "ui/windows/shop/BoostBuyBankWindow.h"
#include "ui/windows/shop/BoostBuyWindow.h"

namespace ui {

using game::library::BoostLibrary;

COMPONENT(StartLevelBaseWindow)
COMPONENT(ChooseBoostPanel, BaseUIElementAnimation, _buttons)

void ChooseBoostPanel::Load(BaseWindow& root, const char* placeTag, const TrialStart& trial, bool sellsToAll) {
    _placeTag = placeTag;
    _sellsToAll = sellsToAll;
    // The root must be a window that a level can start from; the cast throws for others.
    _startLevelWindow = &dynamic_cast<IStartLevelWindow&>(root);
    std::vector<int> ids(std::begin(BoostLibrary::MARKET_BOOSTS_IDS_FOR_START_LEVEL),
                         std::end(BoostLibrary::MARKET_BOOSTS_IDS_FOR_START_LEVEL));
    ids.insert(ids.end(), std::begin(BoostLibrary::BANK_BOOSTS_IDS_FOR_START_LEVEL),
               std::end(BoostLibrary::BANK_BOOSTS_IDS_FOR_START_LEVEL));
    size_t slot = 0;
    for (int id : ids) {
        const auto boost = BoostLibrary::Instance()->GetItem(id);
        // An id without a library row uses up no slot, so no gap appears in the row. Once the
        // slots are full, further boosters are left out: with 6 boosters and 5 slots, the last one
        // isn't shown.
        if (!boost || slot == _buttons.size()) continue;
        ChooseBoostButton& button = *_buttons[slot++];
        button.LoadBoost(*_startLevelWindow, boost, trial);
        _clicks += button.OnClick.Add([this, &button](auto&) { OnBoostClick(button); });
    }
    // Slots left over are hidden.
    for (; slot < _buttons.size(); ++slot) _buttons[slot]->object.SetActive(false);
}

ChooseBoostButton* ChooseBoostPanel::GetBoostButton(int boostId) const {
    const auto found =
        std::ranges::find_if(_buttons, [&](auto& button) { return button->Boost() && button->Boost()->id == boostId; });
    return found == _buttons.end() ? nullptr : found->Get();
}

void ChooseBoostPanel::GiveAway(int boostId) {
    // The id is set first, so that the buttons find it in the root when they update.
    _startLevelWindow->FreeBoostId() = boostId;
    for (const auto& button : _buttons) button->ChangeState();
}

// ---- Coming and going

void ChooseBoostPanel::Prepare() {
    // Each slot starts a little after the one before: the first at once, the third after 0.1
    // seconds.
    constexpr float BUTTONS_ANIM_DELAY = 0.05f;
    for (size_t i = 0; i < _buttons.size(); ++i)
        _buttons[i]->PrepareForAnimation(static_cast<float>(i) * BUTTONS_ANIM_DELAY);
}

void ChooseBoostPanel::AnimateShow() {
    for (const auto& button : _buttons) button->Show();
}

void ChooseBoostPanel::AnimateHide() {
    for (const auto& button : _buttons) button->Hide();
}

// ---- A tap

// Some come only in packs of the store.
void ChooseBoostPanel::SellPackWith(int boostId) const {
    using namespace game::library;
    // The first pack that fits is offered: meant for this player, unless sellsToAll is set,
    // available in the store, and holding at least one of the booster. The warning is reached only
    // if none fits.
    for (auto& pack : BankLibrary::Instance()->GetItemsByType(game::shared::BankType::Premium))
        if ((_sellsToAll || game::shared::PlayerFacts::Instance()->CheckTargeting(pack->targeting)) &&
            game::meta::Purchases::Instance()->HasGoods({.item = pack}) &&
            game::player::Drops(pack->drop).GetBoostDropCount(boostId) > 0)
            return OpenBoostBuyBankWindow(pack, {}, boostId, false);
    logs::Warning("hasnt bank item on Premium(12) type on bank by player targeting");
}

void ChooseBoostPanel::OnBoostClick(const ChooseBoostButton& button) {
    using enum ChooseBoostButton::State;
    if (button.CurrentState() == Chosen)
        core::AudioController::PlayClip(*this, "star_end_level", 1, false, core::AudioController::EType::Sound);
    // Only a slot whose booster has to be bought leads to a shop. Boosters from the bank list are
    // sold within packs, the others singly.
    if (button.CurrentState() != NeedBuy) return;
    if (std::ranges::count(BoostLibrary::BANK_BOOSTS_IDS_FOR_START_LEVEL, button.Boost()->id) > 0)
        SellPackWith(button.Boost()->id);
    else
        OpenBoostBuyWindow(button.Boost(), _placeTag, false);
}

}  // namespace ui

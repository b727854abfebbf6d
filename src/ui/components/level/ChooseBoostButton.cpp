#include "ui/components/level/ChooseBoostButton.h"

#include <algorithm>

#include "engine/scene/Fields.h"
#include "game/library/LocaleLibrary.h"
#include "game/player/Player.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/rewards/Drops.h"

namespace ui {

COMPONENT(ChooseBoostButton, BaseButton, _boostIcon, _buttonBorder, _marketBorder, _bankBorder, _countLabel, _chosenGo,
          _plusIco, _infinityGo, _hint)

static game::player::BoostsController& Stock() { return *game::player::Player::Instance()->Boosts(); }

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
    const bool isInPacks =
        std::ranges::count(game::library::BoostLibrary::BANK_BOOSTS_IDS_FOR_START_LEVEL, _boost->id) > 0;
    _buttonBorder->SetSprite(isInPacks ? _bankBorder : _marketBorder);
    _boostIcon->SetSprite(
        game::player::BoostDropItem(_boost->id, 1).GetPreview(game::player::DropItem::PreviewSize::Normal));
    _hint->SetText(HintOf(_boost->id));
    ChangeState();
}

void ChooseBoostButton::Enabled() {
    _stock = Stock().OnCountChanged.Add([this](int) { ChangeState(); });
    ChangeState();
}

bool ChooseBoostButton::IsInReplay() const {
    return _trial.replay && std::ranges::count(_trial.replay->startBoostIds, _boost->ToStartBoostId()) > 0;
}

bool ChooseBoostButton::IsInfinite() const { return _boost && _startLevelWindow->FreeBoostId() == _boost->id; }

ChooseBoostButton::State ChooseBoostButton::CurrentState() const {
    if (!_boost) return State::Disabled;
    if (IsInReplay()) return State::Chosen;
    if (!_trial.debugMode && !IsInfinite() && Stock().GetBoostCount(_boost->id) == 0) return State::NeedBuy;
    return std::ranges::count(_startLevelWindow->ChosenBoosts(), _boost) ? State::Chosen : State::Normal;
}

void ChooseBoostButton::ChangeState() {
    const State state = CurrentState();
    _chosenGo->SetActive(state == State::Chosen);
    _plusIco->SetActive(state == State::NeedBuy);
    _infinityGo->SetActive(IsInfinite());
    _countLabel->object.SetActive((state == State::Normal || state == State::Chosen) && !IsInfinite());
    if (_boost) _countLabel->SetText(_trial.debugMode ? "?" : std::to_string(Stock().GetBoostCount(_boost->id)));
    state == State::Disabled || _trial.replay ? Lock() : Unlock();
}

void ChooseBoostButton::PerformOnClick() {
    BaseButton::PerformOnClick();
    IStartLevelWindow::Boosts& chosen = _startLevelWindow->ChosenBoosts();
    switch (CurrentState()) {
        case State::Normal: chosen.push_back(_boost); break;
        case State::Chosen: std::erase(chosen, _boost); break;
        default: return;
    }
    _boostIcon->object.transform.SetScale({0.75f, 0.75f, 1});
    ScaleTo(_boostIcon->object, 1, 0.3f).SetEase(engine::Ease::OutBack, 3);
    ChangeState();
}

}  // namespace ui

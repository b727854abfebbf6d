/*
 * Builds a row of buttons from the round's enabled boosters and turns a tap on one into a request
 * to the booster view. The tap itself changes no button: Refresh, which listens to that view and
 * to the player's stock, has the buttons read their state again. Load makes the list of buttons
 * and the tap handlers together, and Clear drops them together. The info panel reads the booster
 * in the hand only when it is loaded, so it has to be loaded anew for another one.
 */
#include "ui/hud/level/LevelBoostPanel.h"

#include "engine/canvas/Layout.h"
#include "engine/scene/Fields.h"
#include "game/library/LocaleLibrary.h"
#include "game/library/texts/HudTexts.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"
#include "game/player/Player.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/rewards/Drops.h"
#include "game/shared/ITutorial.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/turn/TurnMech.h"
#include "ui/hud/level/CurrentRound.h"
#include "ui/windows/shop/BoostBuyWindow.h"

namespace ui {

using game::library::BoostLibrary;
using game::match3scene::BoostMechView;
using game::match3scene::Match3Scene;
using game::shared::ITutorial;

COMPONENT(LevelBoostPanel, Panel, _boostButtonTemplate, _boostButtonsContent, _fiveBoostsLeft, _fiveBoostsTop,
          _fiveBoostsSpacing, _fiveBoostsScale, _sixBoostsLeft, _sixBoostsTop, _sixBoostsSpacing, _sixBoostsScale,
          _othersBoostsLeft, _othersBoostsTop, _othersBoostsSpacing, _othersBoostsScale)
COMPONENT(LevelBoostInfoPanel, Panel, _boostInfo, _boostImage, _boostUseDescription, _info, _description)

static int TurnsLeft() { return CurrentRound().TurnMech->TurnsCountBalance().LeftCount(); }

// ---- The buttons

void LevelBoostPanel::Load() {
    // A second Load would otherwise put its row next to the first.
    Clear();
    for (const match3::Boost* boost : CurrentRound().BoostMech->Boosts) {
        // A booster that is off gets no button, and GetBoostButton then answers null for it.
        if (!boost->isEnabled) continue;
        auto& button = *_boostButtonTemplate->Instantiate(*_boostButtonsContent).Get<ChooseLevelBoostButton>();
        button.Load(boost->Id);
        // The handler holds a plain reference to the button. That is sound as long as the handlers
        // go before the buttons, which is the order in Clear.
        _clicks += button.OnClick.Add([this, &button](auto&) { OnBoostButtonClick(button); });
        _boostButtons.emplace_back(&button);
    }
    // Counts the buttons made, not the boosters of the round: seven boosters with two of them off
    // stand as five.
    SetLayoutGroup(_boostButtons.size());
    UpdateTurnCount();
}

void LevelBoostPanel::SetLayoutGroup(size_t count) {
    struct Preset {
        float left, top, spacing, scale;
    };
    const Preset five{_fiveBoostsLeft, _fiveBoostsTop, _fiveBoostsSpacing, _fiveBoostsScale};
    const Preset six{_sixBoostsLeft, _sixBoostsTop, _sixBoostsSpacing, _sixBoostsScale};
    const Preset others{_othersBoostsLeft, _othersBoostsTop, _othersBoostsSpacing, _othersBoostsScale};
    // Only 5 and 6 have a preset of their own; 4 and 7 alike take the one for the others.
    const Preset& fitting = count == 5 ? five : count == 6 ? six : others;
    auto& group = *_boostButtonsContent->Get<engine::LineLayout>();
    group.SetMargins({.left = fitting.left, .top = fitting.top});
    group.SetSpacing(fitting.spacing);
    // Scaling the content sizes all buttons at once, so no button needs to know how many there
    // are.
    _boostButtonsContent->transform.SetScale({fitting.scale, fitting.scale, 1});
}

void LevelBoostPanel::Clear() {
    _clicks.clear();
    // The member is empty before the first button is destroyed, so nothing that runs meanwhile can
    // walk a half-destroyed list. A button that is gone already is skipped.
    for (const auto& button : std::exchange(_boostButtons, {}))
        if (button) Destroy(&button->object);
}

// The panel counts as shown once its buttons have their size: others point at them from then on.
void LevelBoostPanel::AppendChildren(engine::Sequence& show) {
    show.AppendInterval(0);
    for (const auto& button : _boostButtons) {
        button->PrepareForAnimation();
        show.Join(button->Growth());
    }
}

void LevelBoostPanel::PlayHideChildren() {
    for (const auto& button : _boostButtons) button->Hide();
}

// The arguments of the events are ignored: whichever booster changed, Refresh asks for the whole
// state again.
void LevelBoostPanel::AttachListeners() {
    BoostMechView& boosters = *BoostMechView::CurrentInstance();
    listeners += boosters.BoostUsageStartedEvent.Add([this](int) { Refresh(); });
    listeners += boosters.BoostUsageStoppedEvent.Add([this](int, bool) { Refresh(); });
    listeners += boosters.NeedCheckCanUseBoost.Add([this](int) { Refresh(); });
    listeners += game::player::Player::Instance()->Boosts()->OnCountChanged.Add([this](int) { Refresh(); });
}

void LevelBoostPanel::Refresh() {
    // The states come first, because the shine in UpdateTurnCount depends on them.
    for (const auto& button : _boostButtons) button->ChangeState();
    UpdateTurnCount();
}

void LevelBoostPanel::UpdateTurnCount() {
    // At 5 turns nothing shines, at 4 it does, though only on buttons that are ready or for sale.
    for (const auto& button : _boostButtons) button->CheckShineAnim(TurnsLeft() < 5);
}

// Searches by the number in the stock, which is not the BoostId that the button was loaded with.
ChooseLevelBoostButton* LevelBoostPanel::GetBoostButton(int stockId) const {
    const auto found =
        std::ranges::find_if(_boostButtons, [&](auto& button) { return button->Boost()->id == stockId; });
    return found == _boostButtons.end() ? nullptr : found->Get();
}

void LevelBoostPanel::OnBoostButtonClick(ChooseLevelBoostButton& button) {
    const Match3Scene& scene = *Match3Scene::Instance();
    // Whether the round is loaded is asked first, since the later checks reach into that round.
    if (!scene.LevelRoundIsLoaded() || ITutorial::Instance().IsLockingAllGui() ||
        Match3Scene::Instance()->LevelRound()->IsReplayPlaybackMode() ||
        CurrentRound().GoalMech->TestAllRoundGoalsCompleted())
        return;
    BoostMechView& boosters = *BoostMechView::CurrentInstance();
    switch (button.CurrentState()) {
        case ChooseLevelBoostButton::State::Normal: boosters.OnPlayerWantsToStartBoostUsage(button.BoostId()); break;
        case ChooseLevelBoostButton::State::Chosen: boosters.OnPlayerWantsToStopBoostUsage(); break;
        // Whatever booster is in the hand is put back before the shop opens.
        case ChooseLevelBoostButton::State::NeedBuy:
            boosters.OnPlayerWantsToStopBoostUsage();
            OpenBoostBuyWindow(button.Boost(), "inside_level");
            break;
        case ChooseLevelBoostButton::State::Disabled:
        case ChooseLevelBoostButton::State::Usage: break;
    }
}

// ---- What they do

static std::string UseOf(int stockId) {
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    const auto& texts = locale->panels.boostInfo;
    switch (stockId) {
        case BoostLibrary::ID_WHIP: return texts.whip;
        case BoostLibrary::ID_CRYSTALLIZATION: return texts.crystallization;
        case BoostLibrary::ID_PAW: return texts.paw;
        case BoostLibrary::ID_REVERT_TURN: return texts.revertTurn;
        case BoostLibrary::ID_BROOM: return texts.broom;
        case BoostLibrary::ID_MAUL: return texts.maul;
        default: return {};
    }
}

void LevelBoostInfoPanel::Load() {
    // Here 0 means an empty hand, and swaps the booster's description for the general one.
    const int stockId = BoostMechView::CurrentInstance()->CurrentStockID();
    _boostInfo->SetActive(stockId != 0);
    _info->SetActive(stockId == 0);
    _boostUseDescription->SetText(UseOf(stockId));
    _description->SetText(game::library::Texts<game::library::HudTexts>()->boostInfo.description);
    using Drop = game::player::DropItem;
    // With an empty hand there is no drop to draw, so the picture keeps its last sprite.
    if (stockId != 0)
        _boostImage->SetSprite(game::player::BoostDropItem(stockId, 1).GetPreview(Drop::PreviewSize::Normal));
}

}  // namespace ui

/*
 * Runs the two chest panels, for levels and for stars, on one shared course with a few steps that
 * each kind fills in. On showing, the panel starts from the state remembered last time, remembers
 * the present one and then animates the difference. A click opens the chest if it is ready, or
 * else its window. Opening grants the prize first and shows it afterwards, and _isOpening holds
 * back the panel's own update until the overlay is done.
 */
#include "ui/hud/map/ChestPanels.h"

#include <algorithm>

#include "engine/scene/Fields.h"
#include "game/library/texts/HudTexts.h"
#include "game/player/Player.h"
#include "game/player/progress/ChestsController.h"
#include "game/player/resources/DropController.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "services/analytics/StockChange.h"
#include "ui/windows/gifts/ChestRewardGetOverlay.h"
#include "ui/windows/gifts/ChestWindows.h"

namespace ui {

using game::player::Player;

COMPONENT_FIELDS(ChestPanel, SidePanel, _chestBtn, _hint, _takePrizeText, _counter, _animator, _chestRect)
COMPONENT(ChestForLevelPanel)
COMPONENT(ChestForStarsPanel, ChestPanel, _progressBar)

static game::player::ChestsController& Chests() { return *Player::Instance()->Chests(); }

// ---- Both

bool ChestPanel::CanTakeDrop() const { return Chests().CanTakeDrop(_type); }

void ChestPanel::Load() {
    _hint->SetText(Title());
    _takePrizeText->SetText(game::library::Texts<game::library::HudTexts>()->chestForLevel.btn);
}

void ChestPanel::AttachListeners() {
    listeners += _chestBtn->OnClick.Add([this](auto&) { OnChestClick(); });
    listeners += OnTaken().Add([this] { OnPrizeTaken(); });
}

void ChestPanel::Show() {
    SetWanted(CanShow());
    SidePanel::Show();
}

// What was won since the last time is seen to come in.
void ChestPanel::PlayShowAnimation(core::Action onDone) {
    // This must be worked out before Remember is called, which would wipe out the difference
    // between then and now.
    const bool becomesReady = CanTakeDrop() && !WasReady();
    // A chest that has just become ready still starts as incomplete, so that the change can be
    // seen.
    _animator->Play(CanTakeDrop() && WasReady() ? "windowChest_chest_idle" : "windowChest_notComplete_idle");
    ShowLastProgress();
    Remember();
    SidePanel::PlayShowAnimation([this, becomesReady, onDone = std::move(onDone)] {
        onDone();
        // The progress moves only after the panel has come in, and a newly ready chest changes its
        // look only after that.
        _progress = AnimateProgress().SetOwner(this).OnComplete([this, becomesReady] {
            if (becomesReady) _animator->Play("windowChest_bar_off");
        });
    });
}

void ChestPanel::PlayHideAnimation(core::Action onDone) {
    // Otherwise the progress could go on and play its last clip on a panel that is leaving.
    _progress.Kill();
    SidePanel::PlayHideAnimation(std::move(onDone));
}

void ChestPanel::OnPrizeTaken() {
    // Taking the chest can raise the very event that leads here, while the overlay still has to
    // show the prize. The overlay's end makes the call again.
    if (_isOpening) return;
    Remember();
    SetWanted(CanShow());
    // A running tween would overwrite the progress that is set next.
    _progress.Kill();
    ShowLastProgress();
    _animator->Play(CanTakeDrop() ? "windowChest_chest_idle" : "windowChest_notComplete_idle");
}

void ChestPanel::OnChestClick() {
    if (Chests().ComicsShowed) return;
    CanTakeDrop() ? OpenChest() : OpenWindow();
}

// All of it is the player's from here on: the overlay only shows it, and the panel changes when that has gone.
void ChestPanel::OpenChest() {
    _animator->Play("windowChest_btn_push");
    // The content is read before the chest is marked as taken, and the same content serves the
    // grant, the overlay and the record.
    const auto content = Chests().GetDropForChests(_type);
    const game::player::Drops drops(content);
    const int transaction = Player::Instance()->Drop()->ApplyAnimatedDrop(drops);
    // The mark has to stand before SetTakeChest, or an event raised there would change the panel
    // too early.
    _isOpening = true;
    Chests().SetTakeChest(_type);
    const bool isOfStars = _type == EChestType::stars;
    const services::MetaValues claim{
        .type = isOfStars ? "star_chest" : "progress_chest", .status = "claim", .stock = services::StockOf(content)};
    ShowChestRewardGetOverlay(drops, transaction, isOfStars, _chestRect->transform.WorldPosition(),
                              While(this, [this, claim] {
                                  // The record is sent when the overlay has finished, from a copy
                                  // of the claim made at the opening.
                                  services::GameAnalyticsController::LogEvent(services::DropChangedMetaData(claim));
                                  // OnPrizeTaken returns at once while this is set, so it is
                                  // cleared first.
                                  _isOpening = false;
                                  OnPrizeTaken();
                              }));
}

// ---- Of levels

std::string ChestForLevelPanel::Title() const {
    return game::library::Texts<game::library::HudTexts>()->chestForLevel.title;
}
bool ChestForLevelPanel::CanShow() const { return Chests().CanShowForLevelProgressChest(); }
Event<>& ChestForLevelPanel::OnTaken() const { return Chests().OnForLevelChestChange; }
void ChestForLevelPanel::OpenWindow() const { OpenChestForLevelWindow(); }
bool ChestForLevelPanel::WasReady() const { return Chests().LastIsCompleteStateChestForLevel; }
void ChestForLevelPanel::Remember() const { Chests().SetLastShowCountAndCompletStateForLevelProgressChest(); }
void ChestForLevelPanel::ShowLastProgress() {
    _counter->SetText(game::library::Texts<game::library::HudTexts>()->chestForLevel.description + "\n" +
                      std::to_string(Chests().NearestChestLevelProgress()));
}
// This panel has no bar to move, but the caller still needs a tween whose completion can play the
// clip of a chest that became ready.
engine::Tween ChestForLevelPanel::AnimateProgress() { return engine::DelayedCall(0, {}); }

// ---- Of stars

std::string ChestForStarsPanel::Title() const {
    return game::library::Texts<game::library::HudTexts>()->chestForStars.title;
}
bool ChestForStarsPanel::CanShow() const { return Chests().CanShowForStarsChest(); }
Event<>& ChestForStarsPanel::OnTaken() const { return Chests().OnForStarsChestChange; }
void ChestForStarsPanel::OpenWindow() const { OpenChestForStarsWindow(); }
bool ChestForStarsPanel::WasReady() const { return Chests().LastIsCompleteStateChestForStars; }
void ChestForStarsPanel::Remember() const { Chests().SetLastShowCountAndCompletStateForStarsChest(); }

float ChestForStarsPanel::PartOf(int stars) {
    // The goal is the stars already taken plus those still missing: with 3 taken and 7 to go, 3
    // stars give 3 / 10 = 0.3. The lower limit of 1 prevents a division by zero, and the result
    // never exceeds 1.
    const int all = Chests().CurrentTakenStars() + Chests().CountStarsForOpenChest();
    return std::min(1.f, static_cast<float>(stars) / static_cast<float>(std::max(all, 1)));
}

void ChestForStarsPanel::ShowLastProgress() {
    _counter->SetText(Chests().CountStarsForPanel());
    // The bar starts from the count shown last time, and AnimateProgress carries it on to the
    // present one.
    _progressBar->SetValue(PartOf(Chests().LastStarsShowCount));
    _progressBar->object.SetActive(Chests().CurrentTakenStars() > 0);
}

engine::Tween ChestForStarsPanel::AnimateProgress() {
    // The tween starts from whatever the bar shows at that moment, so ShowLastProgress has to come
    // before it.
    return engine::Animate<float>([this] { return _progressBar->Value(); },
                                  [this](float part) { _progressBar->SetValue(part); },
                                  PartOf(Chests().CurrentTakenStars()), 0.5f);
}

}  // namespace ui

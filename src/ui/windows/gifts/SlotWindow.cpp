/*
 * Runs a roulette whose spins are free or bought in the store. SlotBaseWindow holds the drawn
 * spin, its transaction and the state for both twins, while SlotWindow shows the reels and passes
 * taps on. The result is drawn in PrepareSpin before the tap, so the reels only play it out. A tap
 * leads to Begin, directly or through Buy, then to the reels, OnReelsStand, the reward overlay and
 * OnRewardTaken. Enter marks each step and decides whether the screen may turn.
 */
#include "ui/windows/gifts/SlotWindow.h"

#include <algorithm>

#include "engine/device/OnlineStatus.h"
#include "engine/scene/Fields.h"
#include "game/library/texts/GiftTexts.h"
#include "game/meta/events/EventsController.h"
#include "game/meta/purchases/Purchases.h"
#include "game/player/Player.h"
#include "game/player/resources/DropController.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "services/analytics/StockChange.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/windows/alerts/InternetAlertWindow.h"
#include "ui/windows/gifts/RewardGetOverlay.h"
#include "ui/windows/shop/BuyInStore.h"

namespace ui {

using game::meta::Purchases;
using game::player::Drops;

COMPONENT(SlotBaseWindow)
COMPONENT(SlotWindow, Window, _title, _description, _timerText, _spinBtn, _scrollObjects, _currentFrameSprite,
          _frameSprite)

static game::meta::RouletteEventController& Roulette() {
    return game::meta::EventsController::Instance()->RouletteEvent();
}

// A free spin turns one reel, and a paid one turns one more than its index: paid spin 1 turns two,
// paid spin 2 turns three.
static size_t ReelsOfNextSpin() {
    return Roulette().IsFreeSpinAvailable() ? 1 : static_cast<size_t>(Roulette().PaidSpinIndex()) + 1;
}

// ---- Both twins

void SlotBaseWindow::Load(const IWindowArgs& args) {
    OpenFromTutor = Roulette().OpenSlotsFromTutorial;
    // Worked out before the next line marks the window as opened once, which would make this
    // false. OpenFromTutor must also be set by the time SlotWindow::Load builds the reels' rewards
    // from it.
    _isFirstPaidSpinFree = OpenFromTutor && !Roulette().IsFirstOpenWindowExist();
    if (!Roulette().IsFirstOpenWindowExist()) Roulette().SetFirstOpenWindowIsExist();
    OrientableWindow::Load(args);
    PrepareSpin();
    _changes = Roulette().OnInternalDataChanged.Add([this] {
        // Begin changes this data itself through PickupBonus, and a running spin must not be
        // closed or redrawn by that. OnRewardTaken checks for the end of the run afterwards.
        if (IsBusy()) return;
        if (!Roulette().IsReadyToShow()) return Close();
        if (_spin.reels.size() != ReelsOfNextSpin()) PrepareSpin();  // one was paid late that a window before had sold
    });
}

void SlotBaseWindow::Close() {
    Roulette().OpenSlotsFromTutorial = false;
    OrientableWindow::Close();
}

SlotWindow& SlotBaseWindow::Twin() const { return *CurrentActiveWindow().object.Get<SlotWindow>(); }

void SlotBaseWindow::PrepareSpin() {
    // When the event has nothing more to show, the last spin stays in place. Both twins are
    // brought up to date, the hidden one too, so that a turned screen shows the right reels and
    // price.
    if (Roulette().IsReadyToShow()) _spin = Roulette().DrawSpin(OpenFromTutor);
    for (Window* twin : {&VerticalWindow(), &HorizontalWindow()}) twin->object.Get<SlotWindow>()->ShowState();
}

// While the reels turn neither the cross nor a turned screen may take it away.
void SlotBaseWindow::Enter(State state) {
    _state = state;
    SetClosedByHiderClick(CanBeLeft());
    IsBusy() ? Twin().onScreen.BeBusy() : Twin().onScreen.BeReady();
    const bool locks = state == State::Spinning;
    // Tells the watcher only of a change: going from Idle to Buying does nothing, Spinning locks,
    // and Rewarding unlocks again.
    if (std::exchange(_isLocking, locks) == locks) return;
    locks ? ScreenWatcher::Instance()->LockOrientation() : ScreenWatcher::Instance()->UnlockOrientation();
}

void SlotBaseWindow::OnSpinClick() {
    if (IsBusy()) return;
    if (_spin.reels.empty()) return Close();  // the run had ended before the window came up
    if (!IsFree()) return Buy();
    // An ordinary free spin leaves the gift of a free first paid spin untouched. It is used up by
    // a spin that isn't free in itself, or by the one the tutorial has made free.
    if (!_spin.isFree || isFreeForTutorial) _isFirstPaidSpinFree = false;
    isFreeForTutorial = false;
    // The reward is booked before the reels turn, and the transaction number goes along to the
    // overlay, which therefore doesn't book it again.
    Begin(_spin, game::player::Player::Instance()->Drop()->ApplyAnimatedDrop(Drops(_spin.reward)));
}

// Writes one record for each reel, but shows a single overlay for the whole reward. A negative
// index is recorded as 0, because the field is unsigned.
static void HandOver(const SlotBaseWindow::Spin& spin, int transaction, core::Action onTaken) {
    for (const auto& reel : spin.reels)
        services::GameAnalyticsController::LogEvent(
            services::DropChangedMetaData({.type = "roulette",
                                           .status = spin.isBought ? "paid_spin" : "spin",
                                           .reward_id = static_cast<uint16_t>(std::max(0, reel.index)),
                                           .stock = services::StockOf(reel.drop)}));
    ShowRewardGetOverlay(Drops(spin.reward), transaction, std::move(onTaken));
}

// The answer may come when the run has ended, or when the player has left: it is for this spin all the same.
void SlotBaseWindow::Buy() {
    if (!engine::OnlineStatus::Instance()->IsOnline()) return TellNoInternet();
    if (Purchases::Instance()->IsClosed()) return TellShopIsClosed();
    // Paid spins start at two reels, so two reels take item 0 and three take item 1. With fewer
    // than two the subtraction would wrap round; an empty spin has been turned away in
    // OnSpinClick.
    const auto item = Roulette().GetPaidSpinItems()[_spin.reels.size() - 2]->BankLibItem();
    if (!item) return;
    Enter(State::Buying);
    Purchases::Instance()->Buy(
        {.item = item, .place = "slot_window", .reward = Drops(_spin.reward)},
        [window = engine::Ref<SlotBaseWindow>(this), spin = _spin](game::meta::SaleEnd end, int transaction) mutable {
            spin.isBought = end == game::meta::SaleEnd::Bought;
            if (window && window->BaseWindow::State() != WindowState::Closing)
                return spin.isBought ? window->Begin(spin, transaction) : window->OnNotBought();
            if (!spin.isBought) return;
            Roulette().PickupBonus(spin);
            HandOver(spin, transaction, {});
        });
}

void SlotBaseWindow::OnNotBought() {
    Enter(State::Idle);
    Roulette().IsReadyToShow() ? PrepareSpin() : Close();  // it may be another run
}

void SlotBaseWindow::Begin(const Spin& spin, int transaction) {
    Enter(State::Spinning);  // first: the last spin ends the run, and with it a window that has nothing to do
    _spin = spin;
    _transaction = transaction;
    Roulette().PickupBonus(spin);
    Twin().Spin(spin);
}

void SlotBaseWindow::ShowAfterOrientation() {
    if (_state == State::Spinning) OnReelsStand();
}

void SlotBaseWindow::OnReelsStand() {
    // The end can be reported both by the delayed call after the last reel and by a turned screen.
    // Only the first report finds the state Spinning, so the reward is shown once.
    if (_state != State::Spinning) return;
    Enter(State::Rewarding);
    // Must come before PrepareSpin, which draws the next spin into _spin.
    HandOver(_spin, _transaction, While(this, [this] { OnRewardTaken(); }));
    PrepareSpin();
}

void SlotBaseWindow::OnRewardTaken() {
    Enter(State::Idle);
    if (!Roulette().IsReadyToShow()) Close();
}

void SlotBaseWindow::ClearOnDestroy() {
    if (std::exchange(_isLocking, false)) ScreenWatcher::Instance()->UnlockOrientation();
    OrientableWindow::ClearOnDestroy();
}

// ---- What is seen

// The tutorial's rewards stand behind all others.
static TWInfiniteScrollWithSnap::Rewards RewardsOf(int reel, bool isTutorial) {
    const auto table = Roulette().TableOf(reel);
    auto rewards = table ? table->rewards : TWInfiniteScrollWithSnap::Rewards();
    const auto& event = Roulette().LibItem()->event;
    const auto& taught = reel == 0 ? event.firstSpinDrop : event.secondSpinDrop;
    // Reel 0 gets the first lesson's drop; the other reels get the second one's, and only while
    // paid spin 1 is next. Appending it leaves the indexes of the usual rewards as they were.
    // Without a table the list starts empty.
    if (isTutorial && (reel == 0 || Roulette().PaidSpinIndex() == 1) && Drops::AreKnown(taught))
        rewards.push_back({.drop = taught});
    return rewards;
}

void SlotWindow::Load(const IWindowArgs&) {
    _title->SetText(Texts<game::library::GiftTexts>().slot.title);
    _description->SetText(Texts<game::library::GiftTexts>().slot.freeSpinWait);
    for (size_t i = 0; i < _scrollObjects.size(); ++i)
        _scrollObjects[i].scrollRect->Init(RewardsOf(static_cast<int>(i), Base().OpenFromTutor));
}

void SlotWindow::AttachListeners() {
    auto showTime = [this](int seconds) { _timerText->SetText(Roulette().UpdateTimer(seconds)); };
    // Called once by hand, so that the label has its text before the first OnUpdate.
    showTime(Roulette().GetLeftTime());
    listeners += Roulette().OnUpdate.Add(showTime);
    listeners += _spinBtn->OnClick.Add([this](auto&) { Base().OnSpinClick(); });
}

void SlotWindow::OnCloseClick() {
    if (Base().CanBeLeft()) Close();
}

void SlotWindow::SetFreeSpinModeForTutorial() {
    Base().isFreeForTutorial = true;
    ShowState();
}

static std::string PriceOfNextSpin(size_t reels) {
    const auto item = Roulette().GetPaidSpinItems()[reels - 2]->BankLibItem();
    return item ? Purchases::Instance()->PriceOf(*item) : "";
}

void SlotWindow::StopReels() {
    // The subscriptions go before the reels are reset, so nothing they raise then is counted by
    // OnReelDone. Killing the sequence keeps a stopped twin from reporting an end.
    _reels.clear();
    _playPrizeSequence.Kill();
    for (const ScrollObject& reel : _scrollObjects) reel.scrollRect->Reset();
}

void SlotWindow::ShowState() {
    if (!object.ActiveSelf()) StopReels();  // the screen may have been turned while they ran
    const size_t turning = Base().NextSpin().reels.size();
    for (size_t i = 0; i < _scrollObjects.size(); ++i) {
        ScrollObject& reel = _scrollObjects[i];
        // The first reels up to the drawn number are open and the rest locked: a spin with two of
        // three reels leaves index 2 locked.
        const bool turns = i < turning;
        reel.rewardFrame->SetSprite(turns ? _currentFrameSprite : _frameSprite);
        reel.frameAnim->Play(turns ? "idle" : "lock");
        reel.scrollRect->SetMask(turns);
        turns ? reel.scrollRect->PlayIdle() : reel.scrollRect->StopIdle();
    }
    // With no spin drawn there is no price to look up, as PriceOfNextSpin needs at least two
    // reels, so the button keeps its text.
    if (turning > 0)
        _spinBtn->SetText(Base().IsFree() ? Texts<game::library::GiftTexts>().slot.takeButton
                                          : PriceOfNextSpin(turning));
}

void SlotWindow::Spin(const SlotBaseWindow::Spin& spin) {
    // Subscriptions of the last spin are dropped first. Kept, they would lower _spinning twice for
    // a reel, and the reward would come before all reels stand.
    _reels.clear();
    _spinning = spin.reels.size();
    for (size_t i = 0; i < spin.reels.size(); ++i) {
        ScrollObject& reel = _scrollObjects[i];
        reel.scrollRect->StopIdle();
        reel.scrollRect->Spin(spin.reels[i].index);
        reel.frameAnim->Play("spin");
        _reels += reel.scrollRect->OnSpinBeginsToEnd.Add([&reel] { reel.frameAnim->Play("reward"); });
        _reels += reel.scrollRect->OnSpinDone.Add([this] { OnReelDone(); });
    }
}

// The last one leaves time to see what has been won.
void SlotWindow::OnReelDone() {
    if (--_spinning > 0) return;
    // The two seconds can be cut short: if the screen has turned, ShowAfterOrientation goes on to
    // the reward itself.
    _playPrizeSequence = engine::DelayedCall(2, [this] { Base().OnReelsStand(); }).SetOwner(this);
}

// The closing is recorded through the callback, the opening right after the window has been asked
// for.
void OpenSlotWindow(bool useQueue) {
    IWindowArgs args;
    args.CloseCallback = [] { services::GameAnalyticsController::LogEvent(services::CloseWindowMetaData("roulette")); };
    GameWindowManager::OpenWindow<SlotWindow>("SlotWindow", args, useQueue);
    Roulette().SaveOpenedWindowTime();
    services::GameAnalyticsController::LogEvent(services::OpenWindowMetaData("roulette"));
}

}  // namespace ui

/*
 * Shows a row of steps in which the player watches adverts for rewards. Load and the controller's
 * OnReset fill the steps, and OnTick refreshes the countdown and the button. WatchNext draws the
 * reward, shows the advert and, if it was watched, sets the time stamp, takes the reward and shows
 * it in the overlay, which leads back through ComeBack to a new window.
 */
#include "ui/windows/gifts/DailyAdsTVWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/TimeUtil.h"
#include "game/library/texts/ShopTexts.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/components/SubPanel.h"
#include "ui/windows/gifts/RewardGetOverlay.h"
#include "ui/windows/shop/WatchAdvert.h"

namespace ui {

using game::meta::DailyAdsTVController;
using game::player::DropItem;
using game::player::Drops;

COMPONENT(DailyAdsTVWindowItem, Component, _idleGO, _idleCheckNumber, _completeGO, _completeimage, _count)
COMPONENT(DailyAdsTVWindow, Window, _advBtn, _title, _description, _timerDescription, _timer, _timerGo, _items)

static DailyAdsTVController& Television() { return *DailyAdsTVController::Instance(); }

// No reward becomes an empty Drops, so the advert and its record can do without a special case.
static Drops DropsOf(const std::optional<DailyAdsTVController::Reward>& reward) {
    return reward ? Drops(reward->drop.drop) : Drops();
}
static void RecordOffer() {
    RecordOfferedAdvert(game::shared::EAdsPlace::DailyAdsTV, DropsOf(Television().DrawNext()));
}

// ---- A step

void DailyAdsTVWindowItem::SetInfo(int checkNumber, const std::optional<DropItem>& taken) {
    _idleGO->SetActive(!taken);
    _completeGO->SetActive(taken.has_value());
    _idleCheckNumber->SetText(std::to_string(checkNumber));
    if (!taken) return;
    _completeimage->SetSprite(taken->GetPreview(DropItem::PreviewSize::Normal));
    _count->SetText(taken->Amount("x"));
}

// ---- The day

void DailyAdsTVWindow::Load(const IWindowArgs&) {
    const auto& texts = Texts<game::library::ShopTexts>().adv;
    _title->SetText(texts.title);
    _advBtn->SetText(texts.btnText);
    _description->SetText(texts.description);
    _timerDescription->SetText(texts.timeDescription);
    LoadItems();
    UpdateTimer();
}

void DailyAdsTVWindow::AttachListeners() {
    _isCounting = false;  // the other twin may have been there when the countdown ended
    listeners += _advBtn->OnClick.Add([this](auto&) { WatchNext(); });
    listeners += Television().OnTick.Add([this] { UpdateTimer(); });
    listeners += Television().OnReset.Add([this] { LoadItems(); });
    // An advert that is ready at opening is recorded here; one that becomes ready later is
    // recorded by UpdateTimer.
    listeners += Root().OnOpened.Add([](auto&) {
        if (Television().CheckCanShowAds().canShow) RecordOffer();
    });
}

void DailyAdsTVWindow::LoadItems() {
    for (size_t step = 0; step < _items.size(); ++step) {
        // With five items in the layout and three steps in the library, items 3 and 4 are hidden,
        // and the controller isn't asked about them.
        const bool isThere = step < Television().GetLibItems().size();
        _items[step]->object.SetActive(isThere);
        if (isThere) _items[step]->SetInfo(Television().GetViewsCount(step), Television().GetDropInfo(step));
    }
}

void DailyAdsTVWindow::UpdateTimer() {
    const auto answer = Television().CheckCanShowAds();
    _timerGo->SetActive(!answer.canShow);
    _timer->SetText(game::library::TimeUtil::SecondsToTimeString(answer.seconds, true));
    answer.canShow && !_isWatching ? _advBtn->Unlock() : _advBtn->Lock();
    // _isCounting holds whether the last call was still waiting, so the offer is recorded once, at
    // the change: the first tick with canShow finds true and records, the next finds false.
    if (std::exchange(_isCounting, !answer.canShow) && answer.canShow) RecordOffer();
}

// While the reward flew, the player may have gone on to a level, or opened a list.
static void ComeBack() {
    if (!WindowManager::Instance()->HasOpenedWindows() && !SubPanel::IsOneSeen()) OpenDailyAdsTVWindow();
}

// The reward is drawn before the advert that brings it. Once that has been watched, it is the player's; the overlay
// shows it, and leads back here.
void DailyAdsTVWindow::WatchNext() {
    const auto reward = Television().DrawNext();
    const Drops drops = DropsOf(reward);
    _isWatching = true;
    WatchAdvert(game::shared::EAdsPlace::DailyAdsTV, drops,
                [reward, drops, self = engine::Ref<DailyAdsTVWindow>(this)](bool watched) {
                    // The window may have closed during the advert, so self is tested before it is
                    // used, while the stamp and the reward don't depend on it.
                    if (self) self->_isWatching = false;
                    if (!watched) return;
                    Television().SetLastAdsShowingStamp();
                    if (reward) ShowRewardGetOverlay(drops, Television().Take(*reward), ComeBack);
                    if (!self) return;
                    self->LoadItems();
                    // ComeBack opens a new window only if none is open, so this one has to close;
                    // without a reward it stays, with its steps refilled.
                    if (reward) self->Close();
                });
}

void OpenDailyAdsTVWindow() {
    IWindowArgs args;
    args.CloseCallback = [] {
        services::GameAnalyticsController::LogEvent(services::CloseWindowMetaData("ads window"));
    };
    GameWindowManager::OpenWindow<DailyAdsTVWindow>("DailyAdsTVWindow", args);
    services::GameAnalyticsController::LogEvent(services::OpenWindowMetaData("ads window"));
}

}  // namespace ui

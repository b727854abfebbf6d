/*
 * Shows the week's reward cards and gives the player today's, alone or with the drops of an
 * advert. The base window keeps what both twins share: whether something runs, whether the reward
 * is taken, whether the advert was recorded. Each DailyWindow draws the cards and handles taps.
 * Opening starts the reveal of today's card, and the callback handed to the cards releases the
 * orientation and lets the buttons react. Taking books the drops first and animates afterwards, so
 * a flight that is cut short costs the player nothing.
 */
#include "ui/windows/gifts/DailyWindow.h"

#include <algorithm>

#include "core/tween/GuardedTweens.h"
#include "engine/scene/Fields.h"
#include "game/library/texts/GiftTexts.h"
#include "game/meta/ads/GameAdsController.h"
#include "game/player/Player.h"
#include "game/player/progress/DailyController.h"
#include "game/player/resources/DropController.h"
#include "game/shared/ITutorial.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "services/analytics/StockChange.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/windows/shop/WatchAdvert.h"

namespace ui {

using engine::Ease;
using game::meta::GameAdsController;
using game::player::DropItem;
using game::player::Drops;
using game::player::Player;
using game::shared::DropData, game::shared::EAdsPlace, game::shared::ITutorial, game::shared::TutorialTrigger;

COMPONENT(DailyBaseWindow)
COMPONENT(DailyWindow, Window, _title, _description, _takeBtn, _takeWithBonusBtn, _dayItems, _flyItem, _hardPanel,
          _livesPanel, _gamePanel, _background)

static game::player::DailyController& Bonus() { return *Player::Instance()->Daily(); }

// ---- Both twins

void DailyBaseWindow::LockOrientation() {
    // AnimComplete gates the buttons, while _isLocking remembers whether this window holds a lock
    // on the screen. Thanks to the exchange, repeated calls lock once, and the unlock stays paired
    // with it.
    AnimComplete = false;
    if (!std::exchange(_isLocking, true)) ScreenWatcher::Instance()->LockOrientation();
}

// Raises AnimComplete even if no lock is held, and tells the watcher only if one was taken. That
// is why ShowAfterOrientation and ClearOnDestroy can call it without asking first.
void DailyBaseWindow::UnlockOrientation() {
    AnimComplete = true;
    if (std::exchange(_isLocking, false)) ScreenWatcher::Instance()->UnlockOrientation();
}

void DailyBaseWindow::PerformOpened() {
    if (!Bonus().IsFirstOpenWindowExist()) Bonus().SetFirstOpenWindowIsExist();
    // The reveal runs, and the tutorial is triggered, only while AnimComplete is still false and
    // nothing has been taken. Otherwise the card is put straight into its open state.
    if (AnimComplete || isTaken) return CurrentActiveWindow().object.Get<DailyWindow>()->ShowOpenCard();
    CurrentActiveWindow().object.Get<DailyWindow>()->OpenTodaysCard();
    ITutorial::Instance().ActivateTrigger(TutorialTrigger::DailyWindowOpen);
}

void DailyBaseWindow::ShowAfterOrientation() {
    UnlockOrientation();
    // Take has booked the reward before anything flies, so there is nothing left to give and the
    // window can go.
    if (isTaken) return Close();
    CurrentActiveWindow().object.Get<DailyWindow>()->ShowOpenCard();
}

void DailyBaseWindow::ClearOnDestroy() {
    UnlockOrientation();
    OrientableWindow::ClearOnDestroy();
}

// ---- The week

// All of a gift that this version knows: a day mustn't close the window.
static std::vector<DropData> KnownOf(std::vector<DropData> gift) {
    // Parts of an unknown kind go before merging, things that Drops doesn't know go after it. Both
    // the cards in Load and the gift in Take pass through this filter. The result may be empty.
    std::erase_if(gift, [](const DropData& part) { return !part.IsOfKnownKind(); });
    auto things = DropData::MergeDropDatas({gift});
    std::erase_if(things, [](const DropData& thing) { return !Drops::AreKnown({thing}); });
    return things;
}

void DailyWindow::Load(const IWindowArgs&) {
    const auto& texts = Texts<game::library::GiftTexts>().daily;
    _title->SetText(texts.title);
    _description->SetText(texts.description);
    _takeBtn->SetText(texts.takeBtn);
    _takeWithBonusBtn->SetText(texts.takeWithBonusBtn);
    _takeWithBonusBtn->object.SetActive(GameAdsController::Instance()->CanShowAds(EAdsPlace::Daily));
    Root().SetClosedByHiderClick(false);

    // The index is read once here and then decides which card TodaysCard returns, so the card
    // stays the same after the pickup.
    _currentDayIndex = static_cast<size_t>(Bonus().CurrentDayIndex());
    const auto week = Bonus().CurrentDaily();
    for (size_t day = 0; day < _dayItems.size(); ++day) {
        // There may be more cards than days, and the spare ones are switched off. With 7 cards and
        // a week of 5 days, indexes 5 and 6 are hidden. If the current index is 2, cards 0 and 1
        // get true for being past, and card 2 gets the number 3.
        _dayItems[day]->object.SetActive(day < week->days.size());
        if (day < week->days.size())
            _dayItems[day]->Load(KnownOf(week->days[day].dayDrop), day < _currentDayIndex, static_cast<int>(day) + 1,
                                 While(
                                     this, [this] { Base().UnlockOrientation(); }));
    }
}

void DailyWindow::AttachListeners() {
    // Both buttons share this gate. While AnimComplete is false a tap takes nothing and only asks
    // the ads controller to end a forgotten advert, because the wait may be for an advert's
    // answer.
    const auto onPress = [this](auto take) {
        return [this, take](auto&) {
            if (Base().AnimComplete) return take();
            GameAdsController::Instance()->EndForgottenAd(EAdsPlace::Daily);
        };
    };
    listeners += _takeBtn->OnClick.Add(onPress([this] { Take(false); }));
    listeners += _takeWithBonusBtn->OnClick.Add(onPress([this] { TakeWithBonus(); }));
    // An advert may turn up before the window is open or long after, so the offer is checked on
    // each change, at the opening and once right now.
    listeners += GameAdsController::Instance()->OnOffersChanged.Add([this] { OfferAdvert(); });
    listeners += Root().OnOpened.Add([this](auto&) { OfferAdvert(); });
    OfferAdvert();
}

// At a day's first start the window is there before any advert. The button stays once it has come: if it left, a tap on
// it would take the gift without the bonus.
void DailyWindow::OfferAdvert() {
    if (Base().isTaken || !GameAdsController::Instance()->CanShowAds(EAdsPlace::Daily)) return;
    _takeWithBonusBtn->object.SetActive(true);
    // The state is tested first, so a call before the window is open doesn't use up the flag. As
    // the flag lives in the base window, the offer is recorded once for both twins.
    if (Root().State() == WindowState::Open && !std::exchange(Base().isAdvertTold, true))
        RecordOfferedAdvert(EAdsPlace::Daily);
}

void DailyWindow::OpenTodaysCard() {
    // The lock comes before the motion, since it also lowers AnimComplete and so keeps the buttons
    // from reacting until the card is open.
    Base().LockOrientation();
    TodaysCard().PlayShowAnim();
}

void DailyWindow::ShowOpenCard() { TodaysCard().CheckCurrentDayState(); }

// ---- Taking it

// Until the advert has been answered neither button takes anything: the day could be over by then.
void DailyWindow::TakeWithBonus() {
    if (GameAdsController::Instance()->HasJustCome(EAdsPlace::Daily)) return;
    Base().AnimComplete = false;
    // The callback holds the base window and not this twin, because the other twin may be the
    // active one when the answer comes. The reference is empty if the window has gone by then, and
    // isTaken stops a second taking.
    const engine::Ref<DailyBaseWindow> root = &Base();
    WatchAdvert(EAdsPlace::Daily, Drops(GameAdsController::Instance()->GetDrops(EAdsPlace::Daily)),
                [root](bool watched) {
                    if (!root || root->isTaken) return;
                    root->AnimComplete = true;
                    if (watched) root->CurrentActiveWindow().object.Get<DailyWindow>()->Take(true);
                });
}

void DailyWindow::Take(bool withBonus) {
    // Set before anything is booked, as OfferAdvert, the advert's callback and
    // ShowAfterOrientation all go by it.
    Base().isTaken = true;
    const auto gift = KnownOf(Bonus().GetCurrentDrop());
    const Drops today(gift);
    const services::StockChange todaysStock = services::StockOf(gift);
    const Drops bonus = withBonus ? Drops(GameAdsController::Instance()->GetDrops(EAdsPlace::Daily)) : Drops();
    // Both are booked at once here, and the flights that follow are only for show. Without an
    // advert the bonus is an empty Drops.
    for (const Drops& drops : {today, bonus}) Player::Instance()->Drop()->ApplyInstantDrop(drops);
    Bonus().PickupBonus();
    // The claim is recorded here only for a gift taken without the advert.
    if (!withBonus)
        services::GameAnalyticsController::LogEvent(
            services::DropChangedMetaData({.type = "daily",
                                           .status = "claim",
                                           .stock = todaysStock,
                                           .meta_id = static_cast<uint32_t>(Bonus().CurrentDayIndex())}));
    ShowTakeDropAnimation(today.Items(), bonus.Items());
}

// One after the other, a second each: today's from its card's pictures, the advert's from the first of them.
void DailyWindow::ShowTakeDropAnimation(const std::vector<DropItem>& today, const std::vector<DropItem>& bonus) {
    Base().LockOrientation();
    TakeDropEvent();
    std::vector<DropItem> all = today;
    all.insert(all.end(), bonus.begin(), bonus.end());
    engine::Sequence flights;
    for (size_t i = 0; i < all.size(); ++i) {
        // Each thing starts a second after the one before. With two things of today and one of the
        // advert the starts are 0, 1 and 2, and the third leaves from picture 0.
        const auto start = static_cast<float>(i);
        const engine::Object& counter = CounterOf(all[i]);
        Fly(flights, all[i], i < today.size() ? i : 0, start);
        // A counter stays lit while the next thing lands on it, too. For two lives and then a
        // boost, the lives panel appears at 0 and fades at 2.1, while the game panel appears at 2.
        if (i + 1 < all.size() && &CounterOf(all[i + 1]) == &counter) continue;
        flights.InsertCall(start + 1.1f, [group = counter.Get<engine::OpacityGroup>()] {
            core::DOFadeDbg(group, "DailyWindow::Hide", 0, 0.2f);
        });
    }
    _flights = flights.SetOwner(this).OnComplete([this] {
        Base().UnlockOrientation();
        Close();
    });
}

// Lives and endless lives share a panel, and whatever is neither currency nor lives lands on the
// game panel. ShowTakeDropAnimation compares the addresses of the results, so equal targets must
// give the same object.
engine::Object& DailyWindow::CounterOf(const DropItem& item) const {
    const bool isLives = item.type == DropItem::LIVES_DROP || item.type == DropItem::INFINITE_LIVES_DROP;
    return item.type == DropItem::CURRENCY_DROP ? *_hardPanel : isLives ? *_livesPanel : *_gamePanel;
}

void DailyWindow::Fly(engine::Sequence& flights, const DropItem& item, size_t cardPicture, float start) {
    engine::Object& target = CounterOf(item);
    auto& group = *target.Get<engine::OpacityGroup>();
    engine::Object& icon = _flyItem->Instantiate(object);
    const bool isBoost = item.type == DropItem::BOOST_DROP;
    icon.Get<DailyWindowFlyItem>()->Load(
        item.GetPreview(isBoost ? DropItem::PreviewSize::Small : DropItem::PreviewSize::Normal));
    icon.transform.SetWorldPosition(TodaysCard().GetDropImage(cardPicture).object.transform.WorldPosition());
    // The icon is a child of this window's object, so its target has to be in that object's local
    // space, although its start is set in world space.
    const engine::Vec2 landing = object.transform.WorldToLocal(target.transform.WorldPosition().xy());

    icon.SetActive(false);  // till then the card shows its own things
    flights.InsertCall(start, [&icon] { icon.SetActive(true); });
    // One thing's timeline: the panel fades in while the icon flies for 0.5 seconds, then the icon
    // shrinks and fades until 0.7. The panel pulses from 0.6 to 1.1, which is when
    // ShowTakeDropAnimation may fade it out.
    flights.Insert(start, core::DOFadeDbg(&group, "DailyWindow::Fly", 1, 0.2f));
    flights.Insert(start, MoveXTo(icon, landing.x, 0.5f).SetEase(Ease::InSine));
    flights.Insert(start, MoveYTo(icon, landing.y, 0.5f));
    flights.Insert(start, ScaleTo(icon, 1.2f, 0.5f));
    flights.Insert(start + 0.5f, ScaleTo(icon, 1, 0.2f));
    flights.Insert(start + 0.5f, core::DOFadeDbg(&icon.Add<engine::OpacityGroup>(), "DailyWindow::Fly", 0, 0.2f));
    flights.Insert(start + 0.6f, ScaleTo(target, 1.2f, 0.2f));
    flights.Insert(start + 0.8f, ScaleTo(target, 0.9f, 0.2f));
    flights.Insert(start + 1, ScaleTo(target, 1, 0.1f));
}

void OpenDailyWindow(core::Action onClosed, bool useQueue) {
    IWindowArgs args;
    args.CloseCallback = std::move(onClosed);
    GameWindowManager::OpenWindow<DailyWindow>("DailyWindow", args, useQueue);
}

}  // namespace ui

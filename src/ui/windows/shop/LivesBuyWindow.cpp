/*
 * Sells all missing lives for keys, or gives some for an advert. The offer is worked out anew from
 * the live controller on each tick, so count, time and price follow lives that return by
 * themselves, and the window closes when none is missing. Both ways of getting lives write a
 * record. Opening and closing are recorded by the open function, around the caller's own callback.
 */
#include "ui/windows/shop/LivesBuyWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/ControlLibrary.h"
#include "game/library/TimeUtil.h"
#include "game/library/texts/ShopTexts.h"
#include "game/player/Player.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/windows/shop/BankWindow.h"
#include "ui/windows/shop/WatchAdvert.h"

namespace ui {

COMPONENT(LivesBuyWindow, Window, _title, _buyDescription, _countLabel, _timeLabel, _buyBtn, _adverts)

static constexpr const char* NameInRecords = "window lifes";

static void RecordLives(const char* status, int lives, int keys) {
    services::GameAnalyticsController::LogEvent(services::DropChangedMetaData(
        {.type = NameInRecords, .status = status, .stock = {.hard = keys, .lives = lives}}));
}

static game::player::LiveController& Lives() { return *game::player::Player::Instance()->Lives(); }

// The first entry of the price list is the price of one life, and the rest are ignored. At 100
// keys a life with 3 missing this gives 300; with an empty list, or no life missing, it gives 0.
static int FullLivesPrice() {
    const auto& prices = game::library::ControlLibrary::Instance()->Client()->lives.price;
    return prices.empty() ? 0 : game::player::Price(std::vector{prices[0]}).GetHard() * Lives().CountToFull();
}

void LivesBuyWindow::Load(const IWindowArgs&) {
    _title->SetText(Texts<game::library::ShopTexts>().restoreLives.title);
    _buyDescription->SetText(Texts<game::library::ShopTexts>().restoreLives.byDescription);
    OfferAdvert();
    ShowOffer();
}

// The lives come whether the window is still there or not: it goes with the last one that is missing.
void LivesBuyWindow::OfferAdvert() {
    using game::shared::EAdsPlace;
    // Read once, so the lives that the row promises are those that are recorded and given after
    // the advert.
    const auto reward = game::meta::GameAdsController::Instance()->GetDrops(EAdsPlace::Lives);
    _adverts->Load(EAdsPlace::Lives, Texts<game::library::ShopTexts>().restoreLives.adsDescription,
                   Texts<game::library::ShopTexts>().restoreLives.adsBtn, reward,
                   [lives = reward.lives.value, close = While(this, [this] { Close(); })]() mutable {
                       // An advert costs no keys, hence the 0.
                       RecordLives("ads", lives, 0);
                       Lives().ChangeLiveDatas(lives);
                       close();
                   });
}

void LivesBuyWindow::AttachListeners() {
    listeners += _buyBtn->OnClick.Add([this](auto&) { Buy(); });
    // The offer is recorded on opening rather than in Load, and only if the row is still active by
    // then.
    listeners += Root().OnOpened.Add([this](auto&) {
        if (_adverts->object.ActiveSelf()) RecordOfferedAdvert(game::shared::EAdsPlace::Lives);
    });
    listeners += Lives().OnTick.Add([this] { Lives().CountToFull() > 0 ? ShowOffer() : Close(); });
}

void LivesBuyWindow::ShowOffer() {
    _countLabel->SetText("+" + std::to_string(Lives().CountToFull()));
    _timeLabel->SetText("+1: " + game::library::TimeUtil::SecondsToTimeString(Lives().GetTimeToAutoIncrement(), true));
    _buyBtn->SetText(Texts<game::library::ShopTexts>().restoreLives.buyBtn + " " + std::to_string(FullLivesPrice()));
}

void LivesBuyWindow::Buy() {
    // Worked out again at the tap and held from here on: once the lives are filled up,
    // FullLivesPrice would find fewer missing and return less.
    const int price = FullLivesPrice();
    if (!MayTakeKeys(price, [] { OpenBankWindow("lives_window", {}, false); })) return;
    // The record must precede the change, while CountToFull still tells how many lives are bought.
    // For 3 lives at 100 keys each it holds 3 lives and -300 keys.
    RecordLives("buy", Lives().CountToFull(), -price);
    Lives().ChangeLiveDatas(Lives().MaxCount());
    game::player::Player::Instance()->Money()->ChangeHardCount(-price);
    Close();
}

LivesBuyWindow& OpenLivesBuyWindow(bool useQueue, engine::Object* opener, core::Action closeCallback) {
    IWindowArgs args;
    // Wrapped even when the caller gives no callback, so that closing is recorded either way.
    args.CloseCallback = [closeCallback = std::move(closeCallback)] {
        services::GameAnalyticsController::LogEvent(services::CloseWindowMetaData(NameInRecords));
        if (closeCallback) closeCallback();
    };
    services::GameAnalyticsController::LogEvent(services::OpenWindowMetaData(NameInRecords));
    return GameWindowManager::OpenWindow<LivesBuyWindow>("LivesBuyWindow", args, useQueue, opener);
}

}  // namespace ui

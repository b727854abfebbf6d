/*
 * Sends events to the analytics channels and builds the records of adverts and purchases. All of
 * them end in LogEvent, which widens the event's channel into a list of targets and passes both to
 * the AnalyticsController. For purchases LogBankEvent looks up the place in a table, whose row
 * names the LogPayment instance that builds the right type of record.
 */
#include "services/analytics/GameAnalyticsController.h"

#include "services/analytics/AnalyticsController.h"
#include "services/analytics/Records.h"

namespace services {

using Channel = EBroadcastChannel;

// A channel is reached if all its bits are covered, not just some. Dizoravad, 22, is 16 + 4 + 2
// and so reaches Facebook, AppsFlyer and itself. Amplitude, 50, shares 16 and 2 with it, but lacks
// the 4 and doesn't reach it.
static std::vector<Channel> TargetsOf(Channel channel) {
    std::vector<Channel> targets;
    for (Channel each : {Channel::Default, Channel::Facebook, Channel::AppsFlyer, Channel::Orvex, Channel::Dizoravad,
                         Channel::Amplitude, Channel::Yandex, Channel::Firebase})
        if ((static_cast<int>(channel) & static_cast<int>(each)) == static_cast<int>(each)) targets.push_back(each);
    return targets;
}

void GameAnalyticsController::LogEvent(const EventData& eventData) {
    // Without a controller the event is dropped, not kept for later.
    if (AnalyticsController* controller = AnalyticsController::Instance())
        controller->LogEvent(TargetsOf(eventData.BroadcastChannel()), eventData);
}

void GameAnalyticsController::LogAdsEvent(const StockChange& drop, game::shared::EAdsPlace place, EAdType adType,
                                          EAdStatus status) {
    // The empty revenue marks a record that tells of no earnings.
    LogAdsPaidEvent(status, drop, place, adType, {});
}
void GameAnalyticsController::LogAdsPaidEvent(EAdStatus status, const StockChange& drop, game::shared::EAdsPlace place,
                                              EAdType adType, const AdRevenueData& adRevenue) {
    LogEvent(AdsData(place, status, adType, drop, adRevenue));
}

// ---- Purchases

namespace {

using Product = const PurchasedProductInfo&;
using Item = const game::library::BankLibItem&;

// Each record type used here needs a level_type, even where the table gives a fixed type. The
// action time is stored only in types that have duration_left and is ignored for the others.
template <class Record>
void LogPayment(Product productInfo, Item bankItem, const char* type, uint32_t actionTime) {
    Record record(productInfo, bankItem);
    record.type = type ? type : record.level_type;
    if constexpr (requires { record.duration_left; }) record.duration_left = actionTime;
    GameAnalyticsController::LogEvent(record);
}

struct Place {
    std::string_view tag;
    void (*log)(Product, Item, const char* type, uint32_t actionTime);
    const char* type;  // null: that of the level
};
// A new place needs a row here, or its purchases won't be logged.
constexpr Place Places[] = {{GamePlaceTag::MainLocation, LogPayment<MainLocationPaymentData>, "meta"},
                            {GamePlaceTag::FrameWindow, LogPayment<FramesWindowPaymentData>, "meta"},
                            {GamePlaceTag::SlotWindow, LogPayment<SlotsWindowPaymentData>, "meta"},
                            {GamePlaceTag::FailLevel, LogPayment<FailLevelPaymentData>, nullptr},
                            {GamePlaceTag::EventLocation, LogPayment<EventLocationPaymentData>, "event_level"},
                            {GamePlaceTag::ActionWindow, LogPayment<ActionWindowPaymentData>, "meta"},
                            {GamePlaceTag::StartLevel, LogPayment<StartLevelPaymentData>, nullptr},
                            {GamePlaceTag::LivesWindow, LogPayment<LivesWindowPaymentData>, "meta"},
                            {GamePlaceTag::AvatarWindow, LogPayment<AvatarsWindowPaymentData>, "meta"},
                            {GamePlaceTag::WithImageOffer, LogPayment<WithImageOfferPaymentData>, "meta"},
                            {GamePlaceTag::InsideLevel, LogPayment<InsideLevelPaymentData>, nullptr}};

}  // namespace

void GameAnalyticsController::LogBankEvent(const std::string& place, const PurchasedProductInfo& productInfo,
                                           const game::library::BankLibItem* bankItem, uint32_t actionTime) {
    // An unknown place or a null item logs nothing and raises no error.
    const auto found = std::ranges::find(Places, place, &Place::tag);
    if (bankItem && found != std::end(Places)) found->log(productInfo, *bankItem, found->type, actionTime);
}

}  // namespace services

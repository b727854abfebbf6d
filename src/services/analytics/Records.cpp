/*
 * Fills the records of tutorials, the map and its windows, adverts and payments, and lists their
 * values for JSON. A constructor turns what it is given into plain members; Fields later adds the
 * class's own values after the common ones. Some classes list their members under the members' own
 * names, while MetaData and AdsData pair names written by hand with values by position.
 */
#include "services/analytics/Records.h"

#include <array>
#include <cmath>

#include "base/Text.h"
#include "engine/scene/Fields.h"
#include "game/library/ControlLibrary.h"
#include "game/library/shop/BankLibrary.h"
#include "services/purchases/PurchasedProductInfo.h"

namespace services {

using game::shared::EAdsPlace;

// These names go into the JSON as they are spelled, capitals included. FacebookAnalyticsService
// asks for IsComplete, GlobalProgress and ProcessName by the same spelling, so a rename here needs
// one there.
DEFINE_FIELDS_AFTER(LoadingProgressData, GameEventData, IsComplete, GlobalProgress, ProcessName)
DEFINE_FIELDS_AFTER(TutorialData, GameEventData, status, step)
DEFINE_FIELDS_AFTER(AchievedLevelData, GameEventData, LevelOrder, LeftMoves, TotalHardSpend)
DEFINE_FIELDS_AFTER(UnlockedAchievementData, GameEventData, Description)
DEFINE_FIELDS_AFTER(CompletedRegistrationData, GameEventData, RegistrationMethod)

TutorialData::TutorialData(const char* name, const char* status, uint32_t step)
    : GameEventData(name, EBroadcastChannel::Default, "tutorial"), status(status), step(step) {
    // `type` belongs to the base, so it is set in the body, after the base's constructor, and
    // replaces whatever the descriptions put there.
    type = "tutorial";
}

MetaData::MetaData(const char* name, const char* fixedType, MetaValues values)
    : GameEventData(name, EBroadcastChannel::Default, "meta"), own(std::move(values)) {
    // A fixed type that isn't empty wins. CompasMetaData has "compas" whatever the caller says;
    // DropChangedMetaData has "", so {.type = "reward"} gives "reward". fixedType must not be
    // null, as its first character is read.
    type = *fixedType ? fixedType : own.type;
}

void MetaData::Fields(JsonFields& list) {
    GameEventData::Fields(list);
    // These names follow the order of the members in MetaValues. A new member needs a name here,
    // or this doesn't compile; but clan_id and step are both int, and if they changed places in
    // one spot alone, their values would be swapped without an error. ownType isn't listed, as the
    // base has already listed the record's `type`.
    auto& [ownType, status, statue, tab, bank_id, reward_id, id, place, stock, clan_id, step, meta_id] = own;
    int event_currency = 0;  // there is no such currency yet
    // Names and values are paired by position, so both lists must change together. They are
    // written by hand because the names differ from the members: "hard_update" is stock.hard,
    // "life_update" is stock.lives.
    list.All(
        "status, statue, tab, bank_id, reward_id, id, place, hard_update, boost_coin_update, boost_color_bomb_update, "
        "boost_catbomb_update, boost_whiplash_update, boost_maul_update, boost_crystallization_update, "
        "boost_cats_paw_update, boost_cancel_turn_update, boost_broom_update, boost_rocket_bomb_update, life_update, "
        "turn_update, event_currency_update, clan_id, step, meta_id",
        status, statue, tab, bank_id, reward_id, id, place, stock.hard, stock.coin, stock.color_bomb, stock.catbomb,
        stock.whiplash, stock.maul, stock.crystallization, stock.cats_paw, stock.cancel_turn, stock.broom,
        stock.rocket_bomb, stock.lives, stock.turns, event_currency, clan_id, step, meta_id);
}

// These wordings are chosen by hand and don't follow the enumerators: MapFinished gives "zone
// complete". AdsData uses NameOf instead, so the same place can read differently in the two
// records. There is no default, so that a compiler which warns of missing cases can point out a
// new place.
const char* AdsWindowMetaData::GetPlace(EAdsPlace from) {
    switch (from) {
        case EAdsPlace::None: return "";
        case EAdsPlace::LevelFailTurns: return "fail turns";
        case EAdsPlace::Lives: return "lives";
        case EAdsPlace::Level_Fail: return "level fail";
        case EAdsPlace::DailyAdsTV: return "ads tv window";
        case EAdsPlace::Lvl_Start: return "level start";
        case EAdsPlace::DailyBonus: return "slots";
        case EAdsPlace::MapFinished: return "zone complete";
        case EAdsPlace::Main: return "on map";
        case EAdsPlace::Bank: return "bank";
        case EAdsPlace::Victory_curtains: return "level win";
        case EAdsPlace::ChangeZone: return "change zone";
        case EAdsPlace::Daily: return "daily bonus";
    }
    // Reached only by a value that has no case above; the record's place is then empty.
    return "";
}

// ---- Adverts

// In small letters, so that a new place has one, too.
template <class Choice>
static std::string NameOf(Choice choice) {
    // The names for the values 0 to 31 are worked out once, when this is compiled, and the value
    // is the index. A choice with a larger value needs a longer sequence here.
    static constexpr auto names = []<size_t... i>(std::index_sequence<i...>) {
        return std::array{engine::EnumName<static_cast<Choice>(i)>()...};
    }
    (std::make_index_sequence<32>());
    // at() throws for a value outside the table instead of reading past its end; a negative one
    // becomes a huge index and throws, too.
    return text::Lower(names.at(static_cast<size_t>(choice)));
}

// In the initializers the name outside the brackets is the member and the one inside is the
// parameter, so the enum place is turned into the text place.
AdsData::AdsData(EAdsPlace place, EAdStatus status, EAdType adType, const StockChange& reward, AdRevenueData revenue)
    : GameEventData("ADS", EBroadcastChannel::Default, "ads"),
      place(NameOf(place)),
      status(NameOf(status)),
      reward(reward),
      revenue(std::move(revenue)) {
    type = NameOf(adType);
}

// Pairs names and values by position, too, but catbomb stands before color_bomb here, the other
// way round from MetaData, so don't copy a list from one to the other. The turns of the reward
// aren't listed.
void AdsData::Fields(JsonFields& list) {
    GameEventData::Fields(list);
    // The "c" of "crystallization" is the Cyrillic letter here, unlike in all other records: the server's table has it.
    list.All(
        "place, status, boost_by_ads_coin, boost_by_ads_catbomb, boost_by_ads_color_bomb, boost_by_ads_whiplash, "
        "boost_by_ads_maul, boost_by_ads_сrystallization, boost_by_ads_cats_paw, boost_by_ads_cancel_turn, "
        "boost_by_ads_broom, boost_ads_rocket_bomb, life_by_ads, hard_by_ads, ad_value, ad_micro_value, ad_precision, "
        "ad_currency, ad_network",
        place, status, reward.coin, reward.catbomb, reward.color_bomb, reward.whiplash, reward.maul,
        reward.crystallization, reward.cats_paw, reward.cancel_turn, reward.broom, reward.rocket_bomb, reward.lives,
        reward.hard, revenue.ad_value, revenue.ad_micro_value, revenue.ad_precision, revenue.ad_currency,
        revenue.ad_network);
}

// ---- Real money

static double ToCents(float price) { return std::round(double{price} * 100) / 100; }

// The price in dollars is preferred, and the plain price stands in when that is zero or less.
// ToCents removes what float adds: 4.99 is held as about 4.98999977, times 100 rounds to 499, and
// that gives 4.99 as a double. `status` isn't set here and stays empty.
PaymentsData::PaymentsData(const char* name, const char* place, const PurchasedProductInfo& productInfo,
                           const game::library::BankLibItem& bankItem)
    : GameEventData(name, EBroadcastChannel::Default, "payments"),
      place(place),
      transaction_id(productInfo.TransactionId),
      bank_id(static_cast<uint32_t>(bankItem.id)),
      bank_id_type(static_cast<uint32_t>(bankItem.type)),
      gross(ToCents(bankItem.usdPrice > 0 ? bankItem.usdPrice : bankItem.price)),
      product_id(bankItem.identificator),
      purchase_token(productInfo.PurchaseToken),
      localizedPrice(static_cast<float>(productInfo.LocalizedPrice)),
      local_gross_value(localizedPrice),
      local_gross_currency(productInfo.IsoCurrencyCode),
      receipt(productInfo.Receipt),
      isoCurrencyCode(productInfo.IsoCurrencyCode) {
    // Either of the two can be missing, so both are tested before use.
    const auto control = game::library::ControlLibrary::Instance();
    const auto client = control ? control->Client() : nullptr;
    // A gross of 4.99 and a netMarketRevenue of 0.7 give about 3.493, which isn't rounded again.
    // This stands in the body because net is declared before gross: an initializer would read
    // gross before it is set.
    net = client ? gross * client->netMarketRevenue : 0;
}

// receipt and isoCurrencyCode aren't listed, but the currency still goes out as
// local_gross_currency, which has the same value.
DEFINE_FIELDS_AFTER(PaymentsData, GameEventData, place, transaction_id, bank_id, bank_id_type, net, gross, product_id,
                    purchase_token, status, localizedPrice, local_gross_value, local_gross_currency)
DEFINE_FIELDS_AFTER(ActionWindowPaymentData, PaymentsData, duration_left)

}  // namespace services

/*
 * Passes the game's records on to the attribution provider and hands the provider's campaign data
 * to the player. Initialize subscribes to the provider's answers and calls Start, at once if the
 * player has a mobile id, or else when one arrives. Start configures the provider and starts it
 * last; the push token goes over as soon as there is one. HandleDefault picks records by their
 * type, while HandleCustom takes adverts by type and level events by name, with a table that says
 * which values to send. The Report overloads turn adverts and payments into the provider's form.
 */
#include "services/analytics/AppsFlyerAnalyticsService.h"

#include "core/log/Debug.h"
#include "game/library/ControlLibrary.h"
#include "services/analytics/AnalyticsFaces.h"
#include "services/analytics/RecordValues.h"
#include "services/analytics/Records.h"
#include "services/purchases/Receipts.h"

namespace services {
namespace {

constexpr const char *googlePublicKey = STORE_PUBLIC_KEY, *_devKey = ATTRIBUTION_KEY, *_appleAppId = "TODO";

// Which of a record's values the provider gets.
struct Wanted {
    // `event` is compared with the name of a record; `values` goes to TextsOf as one
    // comma-separated string.
    std::string_view event, values;
};
// Adjacent literals are joined into one string, so a line that goes on needs its trailing comma
// and space: without them cond_tile_red and cond_tile_orange would become one name.
constexpr Wanted LevelEvents[] = {
    {"FAILED_LEVEL",
     "library, turns_done, turns_left, turns_max, turns_tip, matched_auto, matched_special, reshuffles, cond_tile_red, "
     "cond_tile_orange, cond_tile_yellow, cond_tile_green, cond_tile_blue, cond_tile_purple, cond_tile_blackberry, "
     "cond_tile_salad, cond_tile_turquoise, cond_stripe, cond_bomb, cond_color_bomb, cond_rune, cond_bubble, "
     "cond_shell, cond_owl, cond_owl_purple, cond_owl_orange, cond_owl_red, cond_owl_yellow, cond_owl_blue, "
     "cond_owl_green, cond_owl_blackberry, cond_owl_salad, cond_owl_turquoise, cond_timer_bomb, cond_snitch, "
     "cond_mouse, cond_sarcophagus, cond_chest"},
    {"COMPLETE_LEVEL",
     "library, turns_done, turns_left, turns_max, turns_tip, matched_auto, matched_special, reshuffles"},
    {"BOOST_SPEND_LEVEL",
     "library, boost_id, turns_done, turns_left, turns_max, turns_tip, matched_auto, matched_special, reshuffles, "
     "hard_spend, place"},
    {"BOOST_BUY_LEVEL",
     "library, boost_id, turns_done, turns_left, turns_max, turns_tip, matched_auto, matched_special, reshuffles, "
     "buy_count, hard_spend, place"}};

// Any type but "interstitial" gets the rewarded unit. Without the library or its client settings
// the result is empty, and Report then sends no revenue.
std::string AdUnitOf(const AdsData& record) {
    const auto* control = game::library::ControlLibrary::Instance();
    const auto client = control ? control->Client() : nullptr;
    if (!client) return {};
    return record.type == "interstitial" ? client->admob.adUnitIdInterstitial : client->admob.adUnitIdRewarded;
}

// One record leads to one event at most. With an empty currency it counts as an impression if it
// was watched, and the check further down returns; with a currency it skips the impression and can
// only become ad_revenue.
void Report(const AdsData& record, IAttribution& provider) {
    const AdRevenueData& revenue = record.revenue;
    // What an advert has earned comes in a record of its own.
    if (record.status == "watched" && revenue.ad_currency.empty())
        provider.SendEvent("monetization_rewardImpr", {{"value", "1"}});
    const std::string adUnit = AdUnitOf(record);
    // The network may be empty, but revenue without a currency, a precision or an ad unit is not
    // sent.
    if (revenue.ad_currency.empty() || revenue.ad_precision.empty() || adUnit.empty()) return;
    provider.SendEvent("ad_revenue", {{"af_revenue", fmt::format("{}", revenue.ad_micro_value)},
                                      {"af_currency", revenue.ad_currency},
                                      {"precision", revenue.ad_precision},
                                      {"adunitid", adUnit},
                                      {"network", revenue.ad_network}});
}

// A receipt is money: not even one that can't be read is shown in the log.
void Report(const PaymentsData& record, IAttribution& provider) {
    IAttribution::Purchase purchase{
        .publicKey = googlePublicKey, .signature = {}, .data = {}, .price = {}, .currency = {}, .parameters = {}};
    // The receipt holds its payload as a string that is JSON again, hence the two parses, the
    // inner call first. An empty purchase or signature throws into the same handler as a parse
    // error, so in both cases nothing is reported.
    try {
        const Payload payload = FromJson<Payload>(FromJson<Receipt>(record.receipt).Payload);
        if (payload.json.empty() || payload.signature.empty()) throw JsonError("there is no signed purchase in it");
        purchase.data = payload.json;
        purchase.signature = payload.signature;
    } catch (const JsonError& error) {
        return logs::Error("analytics: the receipt of {} can't be read: {}", record.product_id, error.what());
    }
    // Price and currency must be switched together. With "EUR" and a localized price of 4.99 the
    // provider gets 4.99 in EUR; with an empty code, or one of fewer than three characters, it
    // gets the gross in USD.
    const bool hasCurrency = record.isoCurrencyCode.size() > 2;
    purchase.price = hasCurrency ? fmt::format("{}", record.localizedPrice) : fmt::format("{}", record.gross);
    purchase.currency = hasCurrency ? record.isoCurrencyCode : "USD";
    purchase.parameters = {{"af_content_type", record.type}, {"af_content_id", std::to_string(record.bank_id)}};
    provider.ValidateAndReport(purchase);
}

// A missing key and a JSON null both come out as empty text, so callers need only one check.
std::string TextOrNothing(const Json& data, const char* key) {
    const Json* value = data.Find(key);
    return value && !value->IsNull() ? TextOf(*value) : "";
}

// The setter is reached only after all fields have been read, so text that can't be parsed leaves
// the player's data as it was. A missing or empty campaign counts as organic.
void OnConversionData(const std::string& text) {
    AnalyticsPlayer* player = AnalyticsPlayer::Instance();
    if (!player) return;
    try {
        const Json data = Json::Parse(text);
        const std::string campaign = TextOrNothing(data, "campaign");
        player->SetConversionData(TextOrNothing(data, "adset"), campaign, campaign.empty() ? "organic" : "paid");
    } catch (const JsonError& error) {
        logs::Error("analytics: the attribution data can't be read: {}", error.what());
    }
}

// The lambda keeps the bare pointer, so `name` must outlive the subscription; the callers pass
// literals.
Subscription LogAnswers(Event<const std::string&>& answers, const char* name) {
    return answers.Add([name](const std::string& text) { logs::Info("{}: {}", name, text); });
}

}  // namespace

// HandleDefault sorts by the type of a record, not by these names: a name added here has no effect
// there unless its record is of one of the three types it tests.
std::vector<std::string_view> AppsFlyerAnalyticsService::DefaultEvents() const {
    return {"ACHIEVED_LEVEL",         "UNLOCKED_ACHIEVEMENT", "START_LEVEL_IN_APP",    "INSIDE_LEVEL_IN_APP",
            "FAIL_LEVEL_IN_APP",      "MAIN_LOCATION_IN_APP", "EVENT_LOCATION_IN_APP", "ACTION_WINDOW_IN_APP",
            "LIVES_WINDOW_IN_APP",    "SLOTS_WINDOW_IN_APP",  "FRAMES_WINDOW_IN_APP",  "AVATARS_WINDOW_IN_APP",
            "WITH_IMAGE_OFFER_IN_APP"};
}

// ---- The start

void AppsFlyerAnalyticsService::Initialize() {
    DEBUG_LOG("Initialize AppsFlyerAnalyticsService");
    // The listeners are added before the start, so that no answer to it is missed.
    // OnConversionData gets two: one for the player, one for the log.
    _answers += _provider.OnConversionData.Add(OnConversionData);
    _answers += LogAnswers(_provider.OnConversionData, "onConversionDataSuccess");
    _answers += LogAnswers(_provider.OnConversionDataFail, "onConversionDataFail");
    _answers += LogAnswers(_provider.OnAppOpenAttribution, "onAppOpenAttribution");
    _answers += LogAnswers(_provider.OnAppOpenAttributionFailure, "onAppOpenAttributionFailure");
    AnalyticsPlayer* player = AnalyticsPlayer::Instance();
    if (IsInitialized() || !player) return;
    if (!player->MobileId().empty()) return Start(*player);
    logs::Info("Can't initialize AppsFlyer playerId is empty!");
    // The lambda keeps a plain pointer to the player. The subscription stays in _mobileId until
    // Start drops it.
    _mobileId = player->OnMobileIdChanged([this, player] { Start(*player); });
}

void AppsFlyerAnalyticsService::Start(const AnalyticsPlayer& player) {
    // A later change of the id must not start the provider a second time.
    _mobileId = nullptr;
    // A token that the player already has is used straight away; only without one does the service
    // wait for the push provider, if it was given one.
    if (const std::string token = player.PushToken(); !token.empty())
        OnAvailable_FirebaseToken(token);
    else if (_pushTokens)
        _token = _pushTokens->OnToken.Add([this](const std::string& token) { OnAvailable_FirebaseToken(token); });
    _provider.SetDebugLog(core::Debug::isDebugBuild);
    _provider.Initialize(_devKey, _appleAppId);
    // The customer id is set before the provider starts, so that the start is already tied to it.
    // Without a public id the provider starts all the same.
    if (const std::string id = player.PublicId(); !id.empty()) {
        _provider.SetCustomerUserId(id);
        logs::Info("AppsFlyer CustomerUserID = {}", id);
    }
    logs::Info("AppsFlyer unique install ID = {}", _provider.InstallId());
    _provider.Start();
}

// An empty token is ignored and the subscription stays, so a later one can still arrive. The first
// real token ends the waiting.
void AppsFlyerAnalyticsService::OnAvailable_FirebaseToken(const std::string& token) {
    if (token.empty()) return;
    _token = nullptr;
    _provider.UpdateUninstallToken(token);
}

// ---- Events

void AppsFlyerAnalyticsService::HandleDefault(const EventData& eventData) {
    if (auto* payment = dynamic_cast<const PaymentsData*>(&eventData)) Report(*payment, _provider);
    if (auto* level = dynamic_cast<const AchievedLevelData*>(&eventData))
        _provider.SendEvent("af_level_achieved", {{"af_level", std::to_string(level->LevelOrder)},
                                                  {"TW_LeftMoves", std::to_string(level->LeftMoves)},
                                                  {"TW_TotalHardSpend", std::to_string(level->TotalHardSpend)}});
    if (auto* achievement = dynamic_cast<const UnlockedAchievementData*>(&eventData))
        _provider.SendEvent("af_achievement_unlocked", {{"af_description", achievement->Description}});
}

void AppsFlyerAnalyticsService::HandleCustom(const EventData& eventData) {
    if (auto* ads = dynamic_cast<const AdsData*>(&eventData)) return Report(*ads, _provider);
    // The name must match exactly, and a record that isn't in the table is dropped without a word.
    // The cast below is unchecked, so a name may be listed only if its record derives from
    // GameEventData.
    const auto wanted = std::ranges::find(LevelEvents, eventData.Name(), &Wanted::event);
    if (wanted != std::end(LevelEvents))
        _provider.SendEvent(eventData.Name(), TextsOf(static_cast<const GameEventData&>(eventData), wanted->values));
}

}  // namespace services

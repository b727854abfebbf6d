/*
 * Fills analytics records from the player's document, settings and subcontrollers, and turns
 * reward drops into changes of stock. Describe writes what game events share and hands payments,
 * level and stock to the helpers above it; DescribeLevel adds to a record that already carries its
 * level id. Signed numbers pass through Count or a clamp on the way, since the record's fields are
 * unsigned. Whatever has no source at the moment, such as a subcontroller that isn't there, leaves
 * its field as the record came in.
 */
#include "game/player/RecordedPlayer.h"

#include "game/library/ControlLibrary.h"
#include "game/library/map/LevelLibrary.h"
#include "game/library/shop/BoostLibrary.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/LevelController.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"
#include "game/player/rewards/Drops.h"
#include "services/analytics/BoostRecords.h"
#include "services/analytics/LevelRecords.h"

namespace game::player {
namespace {

using library::BoostLibrary;
using services::GameEventData;

// Ties a boost's id to the record's field that counts it, so that one loop can fill them all
// through a member pointer.
struct BoostField {
    int id;
    uint32_t GameEventData::*count;
};
// A boost that isn't listed here is left out of the record altogether, of its counts as well as of
// boosts_price.
constexpr BoostField BoostFields[] = {{BoostLibrary::ID_WHIP, &GameEventData::boost_whiplash},
                                      {BoostLibrary::ID_MAUL, &GameEventData::boost_maul},
                                      {BoostLibrary::ID_CRYSTALLIZATION, &GameEventData::boost_crystallization},
                                      {BoostLibrary::ID_PAW, &GameEventData::boost_cats_paw},
                                      {BoostLibrary::ID_REVERT_TURN, &GameEventData::boost_cancel_turn},
                                      {BoostLibrary::ID_BROOM, &GameEventData::boost_broom},
                                      {BoostLibrary::ID_COIN, &GameEventData::boost_coin},
                                      {BoostLibrary::ID_COLOR_BOMB, &GameEventData::boost_color_bomb},
                                      {BoostLibrary::ID_CAT_BOMB, &GameEventData::boost_catbomb},
                                      {BoostLibrary::ID_BOMB_AND_LINE, &GameEventData::boost_rocket_bomb}};

// The document may hold less than nothing: keys that were spent on two devices.
template <class Number>
uint32_t Count(Number count) {
    // A plain cast would turn -1 into 4294967295. Here -3 gives 0, and anything above the 32-bit
    // maximum stays at that maximum.
    return static_cast<uint32_t>(std::clamp<int64_t>(count, 0, UINT32_MAX));
}

// The level that is played, or will be next.
library::Row<library::LevelLibItem> LevelOf(const Player& player, const LevelData& levels) {
    const auto* library = library::LevelLibrary::Instance();
    if (!library) return nullptr;
    // A planned level goes before the order of levels; an id of 0 stands for no plan.
    if (levels.plannedLevel.LevelId != 0) return library->GetItem(static_cast<int>(levels.plannedLevel.LevelId));
    // A negative order becomes a huge size_t, so the one comparison below refuses it as well as an
    // order past the last level.
    const auto order = static_cast<size_t>(player.CurrentLevelOrder());
    return order < library->LevelsByOrder().size() ? library->LevelsByOrder()[order] : nullptr;
}

// Level types other than these two still get their id, but an empty level_type.
void DescribeLevelOf(const library::LevelLibItem& level, GameEventData& record) {
    record.level_id = Count(level.id);
    const shared::LevelType type = level.typeLevel.typeLevel;
    record.level_type = type == shared::LevelType::Usual   ? "level"
                        : type == shared::LevelType::Event ? "bonus_level"
                                                           : "";
}

void DescribePayments(const BillingData& billing, GameEventData& record) {
    // AddItem appends, so the front purchase is the one recorded first, whatever its timestamp.
    // The check is needed because front() of an empty list is undefined.
    if (!billing.items.empty())
        record.first_payment_date = record.first_payment_stamp = billing.items.front().timestamp;
    // Adds to what the record holds, so payments_amount must be zero on entry. The sum is made
    // from the items and isn't rounded like BillingData::paid.
    for (const BillingItem& item : billing.items) record.payments_amount += item.price;
    record.payments_count = Count(billing.items.size());
}

void DescribeStock(const Player& player, GameEventData& record) {
    if (player.Money()) record.hard = Count(player.Money()->GetHardCount());
    if (player.Lives()) {
        record.lives = Count(player.Lives()->Count());
        record.infinity_lives = player.Lives()->IsInfinite();
    }
    if (!player.Boosts()) return;
    // The count is stored inside the condition, so zeros are written too, but only boosts in stock
    // are priced. Three boosts with a price of 10 add 30 to boosts_price.
    for (auto& [id, count] : BoostFields)
        if ((record.*count = Count(player.Boosts()->GetBoostCount(id))) > 0)
            record.boosts_price += record.*count * services::HardPriceOf(id);
}

// Players who have left a test of tables have "null" there.
std::string LibraryOf(const ABTestData& test) {
    return test.libver.empty() || test.libver == "null" ? "production" : test.libver;
}

}  // namespace

void RecordedPlayer::Describe(GameEventData& record) const {
    const PlayerData& data = _player.GetData();
    record.register_date = record.register_stamp = data.registerStamp;
    record.platform_id = _player.PlayerId();
    record.social_id = _player.Settings().SocialId();
    record.mobile_id = _player.Settings().MobileId();
    record.ad_id = _player.AdvertisingId;
    record.session_id = Count(data.sessionId);
    record.library = LibraryOf(data.abTestData);
    record.adset = data.afAdset;
    record.campaign = data.afCampaign;
    record.attribution = data.afAttribution;
    DescribePayments(data.billing, record);
    // This is the place in the order of levels, while level_id, filled through LevelOf, is the
    // library's id; the two needn't be equal.
    record.level = Count(_player.CurrentLevelOrder());
    if (const auto level = LevelOf(_player, data.levels)) DescribeLevelOf(*level, record);
    // Until the player is set up, the stock fields keep their initial values; everything above
    // comes from the document and the settings.
    if (_player.IsSetUp()) DescribeStock(_player, record);
}

// The caller has to fill record.level_id first: the search for earlier plays goes by it.
void RecordedPlayer::DescribeLevel(services::LevelData& record) const {
    const LevelData& levels = _player.GetData().levels;
    const auto control = library::ControlLibrary::Instance()->Client();
    const int order = _player.CurrentLevelOrder();
    // Only an automatic event replaces the type; otherwise the caller's value stays.
    if (levels.plannedLevel.LevelId != 0 && levels.plannedLevel.fromAutoEvent) record.type = "auto_event";
    record.seed = Count(levels.lastPlayedSeed);
    // With a lastLevel of 500, order 499 gives false and 500 gives true. Order 0, or no client
    // settings, gives false.
    record.level_cap = order != 0 && control && order >= control->lastLevel;
    // A level without an entry is a first try, and so is one with a count of 1; from 2 on it
    // isn't.
    const auto played = std::ranges::find(levels.playingLevels, record.level_id, &PlayingLevel::levelId);
    record.first_try = played == levels.playingLevels.end() || played->countPlaying < 2;
    // The field has 16 bits: 70000 lives are recorded as 65535 instead of wrapping round to 4464.
    if (_player.Lives())
        record.lives_left = static_cast<uint16_t>(std::clamp<int>(_player.Lives()->Count(), 0, UINT16_MAX));
}

int RecordedPlayer::SessionId() const { return _player.GetData().sessionId; }
std::string RecordedPlayer::MobileId() const { return _player.Settings().MobileId(); }
std::string RecordedPlayer::PublicId() const { return _player.Settings().PublicId(); }
Subscription RecordedPlayer::OnMobileIdChanged(std::function<void()> handler) {
    return _player.Settings().OnMobileIdChanged.Add(std::move(handler));
}

// Both are told again at each start. What is stored already must not count as a change of the document: the player
// might then be asked which of two copies to go on with.
std::string RecordedPlayer::PushToken() const { return _player.FirebaseToken(); }
void RecordedPlayer::SetPushToken(const std::string& token) {
    if (token != _player.FirebaseToken()) _player.SetFirebaseToken(token);
}
void RecordedPlayer::SetConversionData(const std::string& adset, const std::string& campaign,
                                       const std::string& attribution) {
    // The three values are compared as one, so a difference in any of them stores all three again.
    if (std::tie(adset, campaign, attribution) !=
        std::tie(_player.AfAdset(), _player.AfCampaign(), _player.AfAttribution()))
        _player.SetAfConversionData(adset, campaign, attribution);
}

// Several entries of hard currency add up, while other currencies are passed over. Endless lives
// are left to StockOf, which builds on this result.
services::StockChange StockOfAdvert(const Drops& drops) {
    services::StockChange stock;
    for (const DropItem& boost : drops.boosts) stock = stock.WithBoost(boost.id, boost.value);
    for (const DropItem& money : drops.money)  // a jar's own keys stand beside those that were put into it
        if (money.id == shared::HardCurrency) stock.hard += money.value;
    stock.lives = drops.lives.value;
    return stock;
}

// A drop of 2 lives and 30 minutes of endless ones gives 32 lives here, and 2 in StockOfAdvert.
services::StockChange StockOf(const Drops& drops) {
    services::StockChange stock = StockOfAdvert(drops);
    stock.lives += drops.infiniteLives.value;
    return stock;
}

}  // namespace game::player

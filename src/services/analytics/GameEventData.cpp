/*
 * Fills a record's common values when it is made, lists them for JSON, and writes a record that
 * has a table as one line. The constructor takes the time, then lets the device, the player and
 * the round write into the record. A derived class's constructor body runs after that, so it finds
 * these values in place and may replace them.
 */
#include "services/analytics/GameEventData.h"

#include "base/Log.h"
#include "base/Text.h"
#include "engine/Clock.h"
#include "engine/Guard.h"
#include "services/analytics/AnalyticsFaces.h"
#include "services/analytics/DeviceRecord.h"

namespace services {

GameEventData::GameEventData(const char* name, EBroadcastChannel broadcastChannel, const char* table)
    : EventData(name, broadcastChannel), _table(table) {
    // One reading of the clock serves both, so they are equal in a new record.
    date = stamp = engine::Clock::Instance().UtcMilliseconds();
    engine::Guarded([this] {  // whoever tells of something goes on, whatever is wrong with the record
        DescribeDevice(*this);
        if (auto* player = AnalyticsPlayer::Instance()) player->Describe(*this);
        if (auto* round = AnalyticsRound::Instance()) round->Describe(*this);
    });
}

// The # spells the arguments out as the list of names, so a name and its value can't get out of
// step here.
#define FIRST_FIELDS(...) list.All(#__VA_ARGS__, __VA_ARGS__)
void GameEventData::Fields(JsonFields& list) {
    FIRST_FIELDS(date, stamp, register_date, register_stamp, first_payment_date, first_payment_stamp, platform,
                 platform_id, social_id, mobile_id, ad_id, session_id, lang, device_name, device_type, device_model,
                 os_type, os_name, resolution, orient, connection, volume, orvex_version, client_version, library, ref,
                 payments_amount, payments_count, level, level_id, level_name, level_type, hard, type, boost_coin,
                 boost_color_bomb, boost_catbomb, boost_whiplash, boost_maul, boost_crystallization, boost_cats_paw,
                 boost_cancel_turn, boost_broom, boost_rocket_bomb, boosts_price, lives, used_memory, gpu_name, gpu_api,
                 cpu_type, cpu_count, max_texture_size, shader_level, infinity_lives, online_status, adset, campaign,
                 attribution);
}

const std::string& GameEventData::GetJson() const {
    if (_table.empty()) logs::Error("Table name is null, log not sended");
    // A line that was made before is given again as it is. Without a table the answer is "", since
    // _jsonData is filled only below.
    if (!_jsonData.empty() || _table.empty()) return _jsonData;
    const Json envelope(Json::Record{{"table", _table}, {"data", json::Write(*this)}});
    return _jsonData = text::Replace(envelope.Write(), SEPARATOR, R"({\u002c})");
}

}  // namespace services

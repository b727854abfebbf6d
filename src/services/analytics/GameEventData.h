#pragma once
#include <cstdint>

#include "base/Json.h"
#include "services/analytics/EventData.h"

namespace services {

// A record of what has happened: a snapshot of the game at the moment when it is made. These values are common to all;
// each class adds its own. Where there is no player yet, or no round, they are neutral.
class GameEventData : public EventData {
public:
    static constexpr const char* SEPARATOR = "{,}";  // stands between stored records: no record has it in its text

    GameEventData(const char* name, EBroadcastChannel broadcastChannel, const char* table = "");

    // The record's table on the maker's server; empty: it doesn't go there.
    const std::string& TableName() const { return _table; }
    // One line with table and record, "" without a table. Once it is made, changes to the record don't reach it.
    const std::string& GetJson() const;
    virtual void Fields(JsonFields& list);  // the record's values, with those of its base classes

    int64_t date = 0, stamp = 0;  // both in milliseconds, unlike all other times
    int64_t register_date = 0, register_stamp = 0;
    int64_t first_payment_date = 0, first_payment_stamp = 0;
    std::string platform, platform_id, social_id, mobile_id, ad_id;
    uint32_t session_id = 0;
    std::string lang, device_name, device_type, device_model, os_type, os_name, resolution, orient, connection;
    float volume = 0;
    std::string orvex_version, client_version;
    std::string library = "production", ref;
    double payments_amount = 0;
    uint32_t payments_count = 0;
    uint32_t level = 0, level_id = 0;
    std::string level_name, level_type;
    uint32_t hard = 0;
    std::string type;  // the type that the record's class gives it
    uint32_t boost_coin = 0, boost_color_bomb = 0, boost_catbomb = 0, boost_whiplash = 0, boost_maul = 0,
             boost_crystallization = 0, boost_cats_paw = 0, boost_cancel_turn = 0, boost_broom = 0,
             boost_rocket_bomb = 0;
    uint32_t boosts_price = 0;  // what all these boosters are worth, in hard currency
    uint32_t lives = 0;
    uint32_t used_memory = 0;  // the memory that the game uses, in bytes
    std::string gpu_name, gpu_api, cpu_type;
    int cpu_count = 0, max_texture_size = 0, shader_level = 0;
    uint32_t infinity_lives = 0;  // 1: the player has endless lives
    std::string online_status;
    std::string adset, campaign, attribution;

private:
    std::string _table;
    mutable std::string _jsonData;
};

// A class declares its Fields in the header and defines them in one source with this: their JSON code is large.
#define DEFINE_FIELDS_AFTER(Class, Base, ...) \
    void Class::Fields(JsonFields& list) {    \
        Base::Fields(list);                   \
        list.All(#__VA_ARGS__, __VA_ARGS__);  \
    }

}  // namespace services

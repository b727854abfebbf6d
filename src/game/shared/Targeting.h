#pragma once
#include "base/Json.h"

namespace game::shared {

// Which players a row of a table, a test or a reward of the server is for. A list of these admits who fits all of them;
// an empty one admits everybody. The player tests it, see PlayerFacts.
struct ResponseTargeting {
    static constexpr int DEFAULT_MINMAX_VALUE = -1;  // a bound that isn't set

    template <class Number>
    struct Range {
        Number min = DEFAULT_MINMAX_VALUE, max = DEFAULT_MINMAX_VALUE;
        FIELDS(min, max)
    };
    struct AppVersion {
        std::string min, max;
        FIELDS(min, max)
    };
    struct Locale {
        std::string locale;
        FIELDS(locale)
    };
    struct Platform {
        std::string platform;
        FIELDS(platform)
    };
    struct Data {
        bool all = false;  // admits everybody, whatever the other fields say
        Range<int> level;
        bool payer = false;
        AppVersion appVersion;
        Range<int> countPaid;
        Range<double> paidMax, paidTotal;
        Range<int> levelsFailedInARow, balance, totalBoostsCount, daysGone, daysInARow;
        std::vector<Locale> localeList;
        std::vector<Platform> platform;
        std::string afAttribution, afCampaign;
        FIELDS(all, level, payer, appVersion, countPaid, paidMax, paidTotal, levelsFailedInARow, balance,
               totalBoostsCount, daysGone, daysInARow, localeList, platform, afAttribution, afCampaign)
    };

    Data data;
    FIELDS(data)
};

}  // namespace game::shared

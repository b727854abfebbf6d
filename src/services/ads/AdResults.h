#pragma once
#include <string>

namespace services {

enum class EAdType { None = 0, Rewarded = 1, Banner = 2, Interstitial = 3 };
enum class EAdStatus { NotAvailable = 0, Available = 1, Started = 2, Failed = 3, Skipped = 4, Watched = 5 };

// What the advert network says that a shown advert has earned.
struct AdRevenueData {
    int ad_value = 0;  // in millionths
    float ad_micro_value = 0;
    std::string ad_precision, ad_currency, ad_network;
};

}  // namespace services

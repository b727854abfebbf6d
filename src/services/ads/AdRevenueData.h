#pragma once
#include <string>

#include "services/ads/AdStatus.h"

namespace services {

// What the advert network says that a shown advert has earned.
struct AdRevenueData {
    int ad_value = 0;  // what the advert has earned, in millionths of the currency
    float ad_micro_value = 0;
    std::string ad_precision, ad_currency, ad_network;
};

}  // namespace services

#pragma once
#include <functional>

#include "devtools/steps/Step.h"
#include "services/ads/AdStatus.h"

namespace devtools {

// Watches an advert of the day's television. How that ended is told in a later frame, unless it is refused.
Refusal WatchTelevision(std::function<void(services::EAdStatus)> onEnd = {});

}  // namespace devtools

#pragma once
#include "services/Outside.h"

namespace services {

// What the start does for analytics. First those who hear of everything, a level too that the last run has left;
void InitAnalyticsServices(const Outside& outside);
// then, once the server has greeted, those that need the player's id or consent.
void AddAnalyticsServices(const Outside& outside);

}  // namespace services

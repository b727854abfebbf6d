#pragma once
#include "services/Outside.h"

namespace services {

// Adds the services that hear of everything, also of a level that the last run has left.
void InitAnalyticsServices(const Outside& outside);
// Adds those that need the player's id or consent, once the server has greeted.
void AddAnalyticsServices(const Outside& outside);

}  // namespace services

#pragma once
#include "base/Json.h"

// In the tables rewards and prices are written as people say them, "40 keys, 1 maul, 30 minutes", with the titles of
// the tables `currency` and `boost`. This puts the records in their place that the game reads.
void ReadRewards(Json& document);  // throws for a title that isn't in these tables

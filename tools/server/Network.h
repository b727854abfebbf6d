#pragma once
#include "server/Faults.h"
#include "server/World.h"

namespace devserver {

// The social network for developers: who there is, who knows whom, and their portraits, some of which no game should
// show. `page` is what follows /network/ in the address.
Reply NetworkPage(const std::string& page, const World& world, const std::string& host, int64_t now);

}  // namespace devserver

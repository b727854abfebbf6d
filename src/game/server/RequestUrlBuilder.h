#pragma once
#include "game/server/AuthData.h"
#include "game/server/Request.h"

namespace game::server::RequestUrlBuilder {

// The signed address of a request. The signature covers its arguments as they are, before they are escaped.
std::string BuildURL(const AuthData& auth, const BaseRequest& request);

}  // namespace game::server::RequestUrlBuilder

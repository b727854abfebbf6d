#pragma once
#include <optional>
#include <string>

namespace engine {

// The host that an address of the web leads to, if it is asked in secret (https); as requests understand it.
std::optional<std::string> SecureHostOf(const std::string& url);

}  // namespace engine

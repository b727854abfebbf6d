/*
 * Picks the server's address, with a stored one going before production, and brings library
 * versions into one form for storing, comparing or showing. Versions are compared in their stored
 * form, so both names of production match.
 */
#include "core/Config.h"

#include <stdexcept>

#include "engine/device/Settings.h"

namespace core {

bool ServerConfig::IsValid(const std::string& hostUrl) {
    return !hostUrl.empty() && (hostUrl == PRODUCTION_HOST_URL || IsDevServer(hostUrl));
}

std::string ServerConfig::GetHostUrl() {
    DEBUG_HOST_URL = engine::Settings::Instance()->Get("DEBUG_HOST");
    return DEBUG_HOST_URL.empty() ? PRODUCTION_HOST_URL : DEBUG_HOST_URL;
}

bool LibraryConfig::AreLibversEqual(const Libver& libver1, const Libver& libver2) {
    return GetLibverForData(libver1) == GetLibverForData(libver2);
}

std::string LibraryConfig::GetLibverForShow(const Libver& libver) {
    // Unlike GetLibverForData, this takes a missing version and gives a word for it.
    if (!libver) return "null";
    return libver->empty() ? PRODUCTION_LIBVER_FOR_SHOW : *libver;
}

std::string LibraryConfig::GetLibverForData(const Libver& libver) {
    if (!libver) throw std::invalid_argument("invalid libver");
    return *libver == PRODUCTION_LIBVER_FOR_SHOW ? PRODUCTION_LIBVER : *libver;
}

}  // namespace core

/*
 * Splits an address with curl's own parser and gives its host if the scheme is https, otherwise
 * nothing.
 */
#include "engine/device/Url.h"

#include <curl/curl.h>

#include <memory>

namespace engine {

std::optional<std::string> SecureHostOf(const std::string& url) {
    const std::unique_ptr<CURLU, void (*)(CURLU*)> parts(curl_url(), curl_url_cleanup);
    // Without flags, curl also refuses an address that names no scheme.
    if (curl_url_set(parts.get(), CURLUPART_URL, url.c_str(), 0) != CURLUE_OK) return {};
    const auto part = [&](CURLUPart which) {
        char* text = nullptr;
        const bool isThere = curl_url_get(parts.get(), which, &text, 0) == CURLUE_OK;
        // The text belongs to the caller and has to go back through curl_free.
        const std::unique_ptr<char, void (*)(void*)> kept(text, curl_free);
        return std::string(isThere ? text : "");
    };
    if (part(CURLUPART_SCHEME) != "https") return {};
    return part(CURLUPART_HOST);
}

}  // namespace engine

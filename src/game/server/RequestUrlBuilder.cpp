/*
 * Puts an address together from host, app, process and method, followed by the format, the
 * arguments, authvars, the signature and, if there is one, the sid. The signature is an MD5 over
 * the same parts with serverKey at the end; the key itself stays out of the address.
 */
#include "game/server/RequestUrlBuilder.h"

#include <fmt/core.h>

#include <algorithm>

#include "base/Text.h"
#include "engine/device/Crypto.h"

namespace game::server {

static constexpr const char* REQUEST_FORMAT = R"(format={"serialize":"json"})";

static std::string Escape(std::string_view value) {
    // Spaces are left alone by the encoder and become plus signs afterwards, so "a b" gives "a+b".
    // The other order would encode those plus signs as well.
    return text::Replace(text::PercentEncoded(value, "-_. "), " ", "+");
}

static std::string GetMethodString(const AuthData& auth, const std::string& method) {
    const std::string app = auth.project + "-" + auth.platform;
    if (auth.pid.empty()) return fmt::format("{}/{}/{}?", auth.apiUrl, app, method);
    return fmt::format("{}/{}/{}/{}?", auth.apiUrl, app, auth.pid, method);
}

// Who asks.
static std::string GetAuthvars(const AuthData& auth) {
    const std::string network =
        auth.platformName.empty() ? "" : fmt::format(R"(,"platformName":"{}")", auth.platformName);
    // This text goes both into the address and into the signature, so the two change together.
    return text::Replace(
        fmt::format(R"(authvars={{"platformId":"{}","locale":"{}"{}}})", auth.platformId, auth.locale, network), "%22",
        "\"");
}

static std::string GetSignature(const AuthData& auth, const BaseRequest& request) {
    std::string args;
    for (auto& [key, value] : request.Args()) args += (args.empty() ? "" : "&") + key + "=" + value;
    std::vector<std::string> parts{GetAuthvars(auth), REQUEST_FORMAT, args};
    // The parts are sorted as whole strings: "count=5" lands between authvars and format, "id=3"
    // after both. Within their part the arguments keep the order of Args().
    std::ranges::sort(parts);
    return engine::crypto::Hex(engine::crypto::Md5(text::Join(parts, "&") + "&" + auth.serverKey));
}

std::string RequestUrlBuilder::BuildURL(const AuthData& auth, const BaseRequest& request) {
    std::string url = "https://" + GetMethodString(auth, request.Method()) + REQUEST_FORMAT;
    for (auto& [key, value] : request.Args()) url += "&" + key + "=" + Escape(value);
    url += "&" + GetAuthvars(auth) + "&sig=" + GetSignature(auth, request);
    return auth.sid.empty() ? url : url + "&sid=" + auth.sid;
}

}  // namespace game::server

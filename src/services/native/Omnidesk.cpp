/*
 * Puts together the address of the support page from the player's and the device's data and opens
 * it in the web view.
 */
#include "services/native/Omnidesk.h"

#include "base/Log.h"
#include "base/Text.h"
#include "core/device/OperatingSystem.h"
#include "engine/device/Machine.h"
#include "engine/device/Outside.h"

namespace services {

// Can be changed while the game runs; each opening reads it anew.
std::string TWSupportHelper::Site = SUPPORT_SITE;

std::string Omnidesk::GetRequestURL(const std::string& site) const {
    std::string url = site + "/site/support.index/";
    // The keys bring their own separators, so locale has to stay first: "en" and 42 give
    // "?locale=en&platformId=42". The pointers spare copies of the texts.
    const std::pair<const char*, const std::string*> values[] = {
        {"?locale=", &Locale},   {"&platformId=", &PlatformID}, {"&platform=", &Platform},
        {"&project=", &Project}, {"&device=", &Device},         {"&build=", &Build}};
    // Encoded, because a space or "&" in a device's name would otherwise break the address or
    // start a new parameter.
    for (const auto& [key, value] : values) url += key + text::PercentEncoded(*value, "-._~");
    return url + "&mobile=1";
}

bool TWSupportHelper::OpenSupportWebView(const std::string& playerLocale, uint32_t playerId) {
    // Leaves before anything is logged or opened, so the caller can offer something else.
    if (Site.empty()) return false;
    const Omnidesk page{.Locale = text::Lower(playerLocale),
                        .PlatformID = std::to_string(playerId),
                        .Platform = core::OperatingSystem::Info().ExternalPlatformName(),
                        .Project = ProjectName,
                        .Device = engine::machine::Model(),
                        .Build = core::OperatingSystem::Info().GameVersion()};
    const std::string url = page.GetRequestURL(Site);
    logs::Info("Omni desk url : {}", url);
    engine::Outside::Instance()->webView->Open(url);
    return true;
}

}  // namespace services

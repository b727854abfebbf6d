#pragma once
#include <cstdint>
#include <string>

namespace services {

// The support page, which learns this much of whoever opens it. `PlatformID` is the number that players see themselves:
// never what they log in with.
struct Omnidesk {
    std::string Locale, PlatformID, Platform, Project, Device, Build;

    std::string GetRequestURL(const std::string& site) const;
};

struct TWSupportHelper {
    static constexpr const char* ProjectName = "vaderuzoza";
    static std::string Site;  // such as "https://help.example.com"; empty: there is none

    // Opens the support page; false: there is none.
    static bool OpenSupportWebView(const std::string& playerLocale, uint32_t playerId);
};

}  // namespace services

#pragma once
#include <cstdint>
#include <optional>
#include <string>

namespace core {

// Where the game server is found.
struct ServerConfig {
    static constexpr const char* PRODUCTION_HOST_URL = "";  // none yet: the game asks nobody
    static inline std::string DEBUG_HOST_URL;               // the stored "DEBUG_HOST", as it was last read

    static bool IsValid(const std::string& hostUrl);
    static bool IsDevServer(const std::string& hostUrl) { return hostUrl.starts_with("127.0.0.1:"); }
    static std::string GetHostUrl();  // the stored "DEBUG_HOST", in every build and whatever it names, or production
};

// The words for versions of the configuration library. "production" and the empty text are the same version.
struct LibraryConfig {
    using Libver = std::optional<std::string>;
    static constexpr const char* PRODUCTION_LIBVER = "";
    static constexpr const char* MAIN_LIBVER = "";
    static constexpr const char* PREPROD_LIBVER = "preprod";
    static constexpr const char* EMBEDDED_LIBVER = "preprod";
    static constexpr const char* TRY_LIBVER = "try";
    static constexpr const char* PRODUCTION_LIBVER_FOR_SHOW = "production";

    // Whether both name the same version; throws if one is missing.
    static bool AreLibversEqual(const Libver& libver1, const Libver& libver2);
    static bool IsProductionLibver(const Libver& libver) { return AreLibversEqual(libver, PRODUCTION_LIBVER); }
    static bool IsMainLibver(const Libver& libver) { return AreLibversEqual(libver, MAIN_LIBVER); }
    static bool IsTryLibver(const Libver& libver) { return AreLibversEqual(libver, TRY_LIBVER); }
    static bool IsEmbeddedLibver(const Libver& libver) { return AreLibversEqual(libver, EMBEDDED_LIBVER); }
    static std::string GetLibverForShow(const Libver& libver);
    // The version as the player's document stores it; throws if it is missing.
    static std::string GetLibverForData(const Libver& libver);
};

struct CiConfig {
    static constexpr const char* Version = "1.3";
    static constexpr int VersionCode = 1;  // grows with each build that stores get
};

struct PreProcessData {
    static constexpr const char* LIBRARY_NAME = "try";
    // What reports and tools call the time of the build, in seconds of Unix time. No build changes it.
    static constexpr int64_t BUILD_STAMP = 1649323391;
};

}  // namespace core

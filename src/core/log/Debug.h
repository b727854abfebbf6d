#pragma once
#include "base/Log.h"

namespace core {

// The game's own lines in the log, stamped with the seconds since the start. Errors are in every build; the rest goes
// through the macros below, which cost nothing in a build without TW_LOG_ENABLE. This one has them:
//     cmake --preset dev -DCMAKE_CXX_FLAGS=-DTW_LOG_ENABLE && cmake --build --preset dev
class Debug {
public:
    static inline bool isDebugBuild = false;  // a development build; the app says so at its start

#ifdef TW_LOG_ENABLE
    static constexpr bool LogEnabled = true;
#else
    static constexpr bool LogEnabled = false;
#endif

    template <class... Args>
    static void LogError(fmt::format_string<Args...> format, Args&&... args) {
        Stamp(logs::Kind::Error, format, std::forward<Args>(args)...);
    }
    static void LogException(const std::exception& exception) { logs::Exception(exception); }

    template <class... Args>
    static void Stamp(logs::Kind kind, fmt::format_string<Args...> format, Args&&... args) {
        if (logs::OnEntry()) logs::Write(kind, TimePrefix() + fmt::format(format, std::forward<Args>(args)...));
    }
    // A highlighted line without a stamp, with more text below it if there is any.
    static void Glt(const std::string& message, const std::string& colorCode = {}, bool bold = false,
                    const std::string& extraText = {});

private:
    static std::string TimePrefix();
};

}  // namespace core

// Their arguments aren't evaluated in a build without them.
#define DEBUG_LOG_IF_ENABLED(call)                      \
    do {                                                \
        if (core::Debug::LogEnabled) core::Debug::call; \
    } while (false)
#define DEBUG_LOG(...) DEBUG_LOG_IF_ENABLED(Stamp(logs::Kind::Info, __VA_ARGS__))
#define DEBUG_LOG_WARNING(...) DEBUG_LOG_IF_ENABLED(Stamp(logs::Kind::Warning, __VA_ARGS__))
#define DEBUG_LOG_GLT(...) DEBUG_LOG_IF_ENABLED(Glt(__VA_ARGS__))

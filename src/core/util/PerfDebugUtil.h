#pragma once
#include <string>

namespace core {

struct PerfStamp {
    float time = 0;
    std::string tag;
};

// Performance stamps of processes. Switched off: nothing is logged, and every stamp is empty.
struct PerfDebugUtil {
    static PerfStamp LogStamp(const std::string& /*tag*/, const char* /*color*/, const PerfStamp& /*since*/) {
        return {};
    }
    static PerfStamp LogStampSinceLast(const std::string& /*tag*/, const char* /*color*/) { return {}; }
};

}  // namespace core

#pragma once
#include "base/Log.h"

// What has been logged since it was made, such as "E: can't save".
struct LogLines : std::vector<std::string> {
    std::string Last() const { return empty() ? "" : back(); }

    Subscription listening = logs::OnEntry().Add([this](const logs::Entry& entry) {
        push_back(std::string(1, "IWEXA"[static_cast<int>(entry.kind)]) + ": " + entry.text);
    });
};

#pragma once
#include "base/Log.h"

// What has been logged since it was made, such as "E: can't save".
struct LogLines : std::vector<std::string> {
    std::string Last() const { return empty() ? "" : back(); }
    // Warnings and errors. That an advert has loaded is a warning, too, whenever it comes.
    std::vector<std::string> Troubles() const {
        std::vector<std::string> troubles = *this;
        std::erase_if(troubles, [](const std::string& line) {
            return line.starts_with("I") || line.starts_with("W: AdsController HandleAdLoaded");
        });
        return troubles;
    }

    Subscription listening = logs::OnEntry().Add([this](const logs::Entry& entry) {
        push_back(std::string(1, "IWEXA"[static_cast<int>(entry.kind)]) + ": " + entry.text);
    });
};

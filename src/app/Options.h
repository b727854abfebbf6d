#pragma once
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "app/AnalyticsPrinter.h"
#include "app/session/FirstLevel.h"
#include "engine/Course.h"
#include "services/TestServices.h"

namespace app {

struct Options {
    bool headless = false;
    int width = 540, height = 960;
    FirstLevel level;
    int frames = 0;             // 0: until the player quits
    std::string shot;           // where the last frame's picture goes
    bool plugins = false;       // their calls are printed
    std::string support;        // the site that helps players, in place of the build's own
    std::string server, trust;  // its host, and the certificate's file
    std::optional<std::string> libver;
    engine::Course course;
    AnalyticsOptions analytics;
    services::TestAnswers testAnswers;
};

struct OptionError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

std::string OptionsHelp();

std::optional<Options> ReadOptions(const std::vector<std::string_view>& arguments);  // nothing: help was asked for

}  // namespace app

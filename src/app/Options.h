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
    bool hasSize = false;  // whether the player has asked for that one
    FirstLevel level;
    int frames = 0;             // how many frames the game runs; 0: until the player quits
    std::string shot;           // the file for a picture of the last frame
    bool plugins = false;       // whether calls of plug-ins are printed
    std::string support;        // the address of the site that helps players, in place of the build's own
    std::string server, trust;  // the game server's host, and the file with its certificate
    std::optional<std::string> libver;
    engine::Course course;
    AnalyticsOptions analytics;
    services::TestAnswers testAnswers;
};

struct OptionError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

std::string OptionsHelp();

// Reads the command line; nothing: help was asked for.
std::optional<Options> ReadOptions(const std::vector<std::string_view>& arguments);

}  // namespace app

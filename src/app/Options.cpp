#include "app/Options.h"

#include "base/Text.h"
#include "core/Config.h"
#include "game/library/shop/BoostLibrary.h"
#include "level/LevelFile.h"
#include "match3/core/Replay.h"
#include "match3/mechs/boost/BoostId.h"

namespace app {

using game::library::BoostLibrary;
using match3::BoostId;
using TouchMode = game::match3scene::InputMechView::DbgTransformMode;

const char* const Help =
    "zembrel [--size WIDTHxHEIGHT] [--level N] [--headless --frames N [--shot PICTURE.png]]\n"
    "  --size      of the window; a wide one is played in landscape\n"
    "  --level     to begin with, instead of the one that was reached; or a level's file\n"
    "  --seed      of its board and of all that falls\n"
    "  --boosts    to take along: color-bomb, coins, cat-bomb or line-and-bomb, with commas between\n"
    "  --replay    plays what the console runner has printed\n"
    "  --touch     what a tapped tile becomes: color-bomb, bomb, line-hor or line-ver;\n"
    "              or the booster that a tap uses: whip, maul, line, paw, revert or broom\n"
    "  --server    HOST:PORT of the game server to play with in this run\n"
    "  --trust     a file with its certificate, if nobody else vouches for it\n"
    "  --library   the version of its tables to play with from now on, or production\n"
    "  --headless  without a screen or sound, 60 frames a second of its own time\n"
    "  --frames    ends after so many\n"
    "  --shot      writes the last frame's picture\n"
    "./play --online starts a game server, too, and plays with it.\n";

static int ReadCount(std::string_view option, std::string_view text, int highest = 1'000'000) {
    auto number = text::ToNumber<int>(text);
    if (!number || *number < 1 || *number > highest)
        throw OptionError(fmt::format("{} wants a number from 1, not \"{}\"", option, text));
    return *number;
}

template <class T, size_t N>
static T ReadName(std::string_view option, const std::pair<std::string_view, T> (&names)[N], std::string_view text) {
    for (auto& [name, value] : names)
        if (name == text) return value;
    throw OptionError(fmt::format("{} doesn't know {}", option, text));
}

static constexpr std::pair<std::string_view, FirstLevel::Touch> Touches[] = {{"color-bomb", {TouchMode::colorBomb}},
                                                                             {"bomb", {TouchMode::bomb}},
                                                                             {"line-hor", {TouchMode::lineHor}},
                                                                             {"line-ver", {TouchMode::lineVer}},
                                                                             {"whip", {{}, BoostId::WHIP}},
                                                                             {"maul", {{}, BoostId::MAUL}},
                                                                             {"line", {{}, BoostId::LINE_TRANSFORMER}},
                                                                             {"paw", {{}, BoostId::PAW}},
                                                                             {"revert", {{}, BoostId::REVERT_TURN}},
                                                                             {"broom", {{}, BoostId::BROOM}}};
static constexpr std::pair<std::string_view, int> StartBoosts[] = {{"color-bomb", BoostLibrary::ID_COLOR_BOMB},
                                                                   {"coins", BoostLibrary::ID_COIN},
                                                                   {"cat-bomb", BoostLibrary::ID_CAT_BOMB},
                                                                   {"line-and-bomb", BoostLibrary::ID_BOMB_AND_LINE}};

static std::shared_ptr<const match3::Replay> ReadReplay(std::string_view text) {
    auto replay = std::make_shared<match3::Replay>();
    if (auto error = match3::DecodeReplay(text, *replay); error != match3::ReplayDecodeError::None)
        throw OptionError(fmt::format("--replay: {}", match3::ErrorToDebugString(error)));
    return replay;
}

static void ReadLevel(std::string_view numberOrFile, FirstLevel& level) {
    if (numberOrFile.ends_with(".level") || numberOrFile.ends_with(".json"))
        level.text = ReadLevelFile(std::string(numberOrFile));
    else
        level.number = ReadCount("--level", numberOrFile);
}

std::optional<Options> ReadOptions(const std::vector<std::string_view>& arguments) {
    Options options;
    for (size_t i = 0; i < arguments.size(); ++i) {
        std::string_view option = arguments[i];
        auto value = [&] {
            if (++i == arguments.size()) throw OptionError(fmt::format("{} wants a value", option));
            return arguments[i];
        };
        if (option == "--help") return {};
        if (option == "--headless") {
            options.headless = true;
        } else if (option == "--frames") {
            options.frames = ReadCount(option, value());
        } else if (option == "--level") {
            ReadLevel(value(), options.level);
        } else if (option == "--seed") {
            options.level.seed = ReadCount(option, value(), 2'147'483'646);
        } else if (option == "--boosts") {
            for (std::string_view id : text::Split(value(), ','))
                options.level.startBoosts.push_back(ReadName(option, StartBoosts, id));
        } else if (option == "--replay") {
            options.level.replay = ReadReplay(value());
        } else if (option == "--touch") {
            options.level.touch = ReadName(option, Touches, value());
        } else if (option == "--server") {
            options.server = value();
        } else if (option == "--trust") {
            options.trust = value();
        } else if (option == "--library") {
            options.libver = core::LibraryConfig::GetLibverForData(std::string(value()));
        } else if (option == "--shot") {
            options.shot = value();
        } else if (option == "--size") {
            auto sides = text::Split(value(), 'x');
            if (sides.size() != 2) throw OptionError("--size wants WIDTHxHEIGHT");
            options.width = ReadCount(option, sides[0]);
            options.height = ReadCount(option, sides[1]);
        } else {
            throw OptionError(fmt::format("what is {}?", option));
        }
    }
    options.level.playsAtOnce = options.headless;
    if (options.headless && options.frames == 0) throw OptionError("--headless wants --frames, or it would never end");
    return options;
}

}  // namespace app

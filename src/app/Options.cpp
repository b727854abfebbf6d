/*
 * Turns the command line into Options by way of one table, whose rows hold a name, what follows
 * it, its help and a function that stores the value. ReadOptions walks through the arguments,
 * finds the row of each and calls its function; OptionsHelp prints the same rows, so a new row
 * serves both. The small readers at the top check the values and throw OptionError for what they
 * can't take. Checks that concern several options wait until all arguments are read.
 */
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

// Both ends are allowed, and the lowest is 1, so a player can't ask for 0. That leaves 0 free to
// mean "not given", as with frames and the level's number.
static int ReadCount(std::string_view option, std::string_view text, int highest = 1'000'000) {
    auto number = text::ToNumber<int>(text);
    if (!number || *number < 1 || *number > highest)
        throw OptionError(fmt::format("{} wants a number from 1 to {}, not \"{}\"", option, highest, text));
    return *number;
}

// Takes the table by reference, so that its length comes from its type. Names must match exactly,
// with no regard for beginnings or capitals.
template <class T, size_t N>
static T ReadName(std::string_view option, const std::pair<std::string_view, T> (&names)[N], std::string_view text) {
    for (auto& [name, value] : names)
        if (name == text) return value;
    throw OptionError(fmt::format("{} doesn't know {}", option, text));
}

// Each row fills one of two things: the tile that a tap makes, or, after the empty braces, the
// booster that it uses. The help of --touch repeats these names by hand, so a new one goes into
// both.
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
// These are ids of the boosts' library, which LevelRunner looks up when it starts. Their names
// stand in the help of --boosts too.
static constexpr std::pair<std::string_view, int> StartBoosts[] = {{"color-bomb", BoostLibrary::ID_COLOR_BOMB},
                                                                   {"coins", BoostLibrary::ID_COIN},
                                                                   {"cat-bomb", BoostLibrary::ID_CAT_BOMB},
                                                                   {"line-and-bomb", BoostLibrary::ID_BOMB_AND_LINE}};

// Decoded while the options are read, so that a bad code is told before a level begins. The result
// is shared and const: copies of FirstLevel point to the same replay.
static std::shared_ptr<const match3::Replay> ReadReplay(std::string_view text) {
    auto replay = std::make_shared<match3::Replay>();
    if (auto error = match3::DecodeReplay(text, *replay); error != match3::ReplayDecodeError::None)
        throw OptionError(fmt::format("--replay: {}", match3::ErrorToDebugString(error)));
    return replay;
}

// The first two may be left without a number and then count as 0; the pace has to be from 1 to
// 1,000,000,000. So "x:60:2" gives 0, 60 and 2, while "0:60:0" throws.
static engine::Course ReadCourse(std::string_view text) {  // begin:ahead:pace
    const auto parts = text::Split(text, ':');
    if (parts.size() != 3) throw OptionError("--course wants three numbers with colons between");
    const auto begin = text::ToNumber<int64_t>(parts[0]), ahead = text::ToNumber<int64_t>(parts[1]);
    return {begin.value_or(0), ahead.value_or(0), ReadCount("--course", parts[2], 1'000'000'000)};
}

// The ending decides, in small letters only: "my.level" is read as a file into text, "12" becomes
// the number 12, and "my.LEVEL" is refused as a bad number. Whether the map has such a level is
// found out later, by LevelRunner.
static void ReadLevel(std::string_view numberOrFile, FirstLevel& level) {
    if (numberOrFile.ends_with(".level") || numberOrFile.ends_with(".json"))
        level.text = ReadLevelFile(std::string(numberOrFile));
    else
        level.number = ReadCount("--level", numberOrFile);
}

namespace {

// One a line: this is all that an option needs.
struct Option {
    // An empty value also tells ReadOptions to leave the next argument alone.
    std::string_view name, value;  // how the help names what follows it; "": nothing does
    std::string_view help;
    // A plain pointer, so the functions in the table can't capture anything; all they need comes
    // in as arguments.
    void (*read)(Options& options, std::string_view option, std::string_view value);
};

}  // namespace

// The help lists the options in this order.
static constexpr Option AllOptions[] = {
    {"--size", "WIDTHxHEIGHT", "the window's size, if the screen has room for it; a tall one is played as on a phone",
     [](Options& options, std::string_view option, std::string_view value) {
         // "800x600" is split into 800 and 600. The size counts as asked for only when both have
         // been read.
         auto sides = text::Split(value, 'x');
         if (sides.size() != 2) throw OptionError("--size wants WIDTHxHEIGHT");
         options.width = ReadCount(option, sides[0]);
         options.height = ReadCount(option, sides[1]);
         options.hasSize = true;
     }},
    {"--level", "N", "begins with this level instead of the player's own; also a level's file",
     [](Options& options, std::string_view, std::string_view value) { ReadLevel(value, options.level); }},
    {"--seed", "N", "the seed of each level: the same tiles fall again",
     [](Options& options, std::string_view option, std::string_view value) {
         // One below the largest 32-bit int. As 0 is refused, it keeps its meaning of any seed.
         options.level.seed = ReadCount(option, value, 2'147'483'646);
     }},
    {"--boosts", "NAMES", "takes start boosts along: color-bomb, coins, cat-bomb or line-and-bomb, with commas between",
     [](Options& options, std::string_view option, std::string_view value) {
         // Adds to the list, so a second --boosts extends the first, and a name given twice is in
         // it twice.
         for (std::string_view id : text::Split(value, ','))
             options.level.startBoosts.push_back(ReadName(option, StartBoosts, id));
     }},
    {"--replay", "CODE", "plays a round again that the console or a developer's panel has told",
     [](Options& options, std::string_view, std::string_view value) { options.level.replay = ReadReplay(value); }},
    {"--touch", "NAME",
     "what a tapped tile becomes: color-bomb, bomb, line-hor or line-ver;\n"
     "or the booster that a tap uses: whip, maul, line, paw, revert or broom",
     [](Options& options, std::string_view option, std::string_view value) {
         // Replaces the whole touch: of several, the last one counts, and a tile and a booster
         // can't be combined.
         options.level.touch = ReadName(option, Touches, value);
     }},
    {"--no-tutorial", "", "new players aren't led by the tutorial",
     [](Options& options, std::string_view, std::string_view) { options.level.hasTutorial = false; }},
    {"--server", "HOST:PORT", "plays with this game server in this run",
     [](Options& options, std::string_view, std::string_view value) { options.server = value; }},
    {"--trust", "FILE", "the file with that server's certificate, if nobody else vouches for it",
     [](Options& options, std::string_view, std::string_view value) { options.trust = value; }},
    {"--support", "ADDRESS", "the address of the site that helps players, without a path; the first one counts",
     [](Options& options, std::string_view option, std::string_view value) {
         // Only the beginning is checked, and that for later addresses too, although they are then
         // dropped.
         if (!value.starts_with("https://") && !value.starts_with("http://"))
             throw OptionError(fmt::format("{} wants an address that begins with https://", option));
         if (options.support.empty()) options.support = value;
     }},
    {"--plugins", "", "prints each call to a native module, such as the store's review",
     [](Options& options, std::string_view, std::string_view) { options.plugins = true; }},
    {"--library", "VERSION", "plays with this version of the tables from now on; production: the usual ones",
     [](Options& options, std::string_view, std::string_view value) {
         options.libver = core::LibraryConfig::GetLibverForData(std::string(value));
     }},
    {"--course", "TIMES", "moves the time of day, as ./play --ahead and --pace say it",
     [](Options& options, std::string_view, std::string_view value) { options.course = ReadCourse(value); }},
    {"--analytics", "", "prints each record of what happens, and what providers would be told of it",
     [](Options& options, std::string_view, std::string_view) { options.analytics.isPrinted = true; }},
    {"--attribution", "ANSWER", "which campaign has brought the player: organic, its name, failed or silent",
     [](Options& options, std::string_view, std::string_view value) { options.analytics.answers.attribution = value; }},
    {"--push", "TOKEN", "the device's token for push messages; off: it can't have any",
     [](Options& options, std::string_view, std::string_view value) {
         // True even for "off": the recorder is then still put in as a provider, and the answer
         // goes to it as it was written.
         options.analytics.hasPush = true;
         options.analytics.answers.push = value;
     }},
    {"--app-events", "on|off", "whether the social network hears of events",
     [](Options& options, std::string_view, std::string_view value) {
         // Only the exact word "off" turns this off; whatever else follows counts as on.
         options.analytics.answers.appEvents = value != "off";
     }},
    {"--engine-analytics", "on|off", "whether the engine's maker hears of events",
     [](Options& options, std::string_view, std::string_view value) {
         options.analytics.answers.engineAnalytics = value != "off";
     }},
    {"--store", "ANSWER",
     "how a test store answers: ask, pay, cancel, decline, silent, kill or off;\n"
     "./play says ask, the program alone off",
     [](Options& options, std::string_view, std::string_view value) { options.testAnswers.store = value; }},
    {"--adverts", "ANSWER",
     "how test adverts end: ask, watch, skip, fail, silent or off; ./play says ask, the program alone off",
     [](Options& options, std::string_view, std::string_view value) { options.testAnswers.adverts = value; }},
    {"--network", "ANSWER",
     "how a test network answers a login: ask, cancel, fail, silent, off, or the id of who logs in;\n"
     "./play says ask, the program alone off",
     [](Options& options, std::string_view, std::string_view value) { options.testAnswers.network = value; }},
    {"--headless", "", "runs without a screen or sound, 60 frames a second of its own time; wants --frames",
     [](Options& options, std::string_view, std::string_view) { options.headless = true; }},
    {"--frames", "N", "ends after so many frames",
     [](Options& options, std::string_view option, std::string_view value) {
         options.frames = ReadCount(option, value);
     }},
    {"--shot", "PICTURE.png", "writes the last frame's picture",
     [](Options& options, std::string_view, std::string_view value) { options.shot = value; }},
};

std::string OptionsHelp() {
    std::string help = "zembrel [OPTION ...]\n";
    for (const Option& option : AllOptions) {
        std::string head = fmt::format("{} {}", option.name, option.value);
        // A help text may have several lines. The head stands before the first and is then
        // cleared, so the others are indented by blanks. It is filled up to 21 columns, so
        // "--level N", with 9 characters, gets 12 blanks more; a longer head isn't cut.
        for (std::string_view line : text::Split(option.help, '\n')) {
            help += fmt::format("  {:<21} {}\n", head, line);
            head.clear();
        }
    }
    return help;
}

// The result refers into the table and so stays valid. The whole argument must be the name:
// "--frames=5" isn't taken apart and throws.
static const Option& Find(std::string_view name) {
    for (const Option& option : AllOptions)
        if (option.name == name) return option;
    throw OptionError(fmt::format("what is {}?", name));
}

std::optional<Options> ReadOptions(const std::vector<std::string_view>& arguments) {
    Options options;
    // Set before the loop, so that --no-tutorial can take it back.
    options.level.hasTutorial = true;
    for (size_t i = 0; i < arguments.size(); ++i) {
        // Ends the reading on the spot, but what stood before it has been read already and may
        // have thrown: "--size 5 --help" is an error, "--help --size 5" gives help. Right after an
        // option that wants a value, "--help" is taken as that value.
        if (arguments[i] == "--help") return {};
        const Option& option = Find(arguments[i]);
        // Steps on to the value only if the option has one. For "--level 12", i goes from 0 to 1
        // here and the loop takes it on to 2. If the option was the last argument, this throws
        // before anything is read past the end.
        if (!option.value.empty() && ++i == arguments.size())
            throw OptionError(fmt::format("{} wants a value", option.name));
        option.read(options, option.name, option.value.empty() ? "" : arguments[i]);
    }
    // After the loop, because --headless may stand anywhere among the arguments.
    options.level.playsAtOnce = options.headless;
    if (options.headless && options.frames == 0) throw OptionError("--headless wants --frames, or it would never end");
    return options;
}

}  // namespace app

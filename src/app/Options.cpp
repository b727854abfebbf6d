#include "app/Options.h"

#include "base/Text.h"

namespace app {

const char* const Help =
    "zembrel [--size WIDTHxHEIGHT] [--level N] [--headless --frames N [--shot PICTURE.png]]\n"
    "  --size      of the window; a wide one is played in landscape\n"
    "  --level     to begin with\n"
    "  --headless  without a screen or sound, 60 frames a second of its own time\n"
    "  --frames    ends after so many\n"
    "  --shot      writes the last frame's picture\n";

static int ReadCount(std::string_view option, std::string_view text) {
    auto number = text::ToNumber<int>(text);
    if (!number || *number < 1 || *number > 1'000'000)
        throw OptionError(fmt::format("{} wants a number from 1, not \"{}\"", option, text));
    return *number;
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
            options.level = ReadCount(option, value());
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
    if (options.headless && options.frames == 0) throw OptionError("--headless wants --frames, or it would never end");
    return options;
}

}  // namespace app

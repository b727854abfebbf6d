/*
 * Turns the command line into one of three jobs: packing folders, laying out a contact sheet, or
 * painting a described screen. The last argument is the output folder in each job. Sheets and
 * screens both end in PaintAll, which paints one Screen from a Gallery three times. An exception
 * from any of them ends in main's handler, which prints its text and returns 1.
 */
#include <fmt/core.h>

#include <exception>
#include <string>
#include <string_view>
#include <vector>

#include "atlas/Atlas.h"
#include "atlas/Picture.h"
#include "atlas/Screen.h"
#include "base/File.h"

namespace fs = std::filesystem;

namespace {

constexpr std::string_view help = R"(Pictures for the game, made of the drawings in content/art.

atlas FOLDER... OUT       packs each folder into OUT/FOLDER.png with its list OUT/FOLDER.json
atlas --sheet FOLDER OUT  lays the folder's pictures beside each other at their real size: OUT/FOLDER-1080-1.png ...
atlas --screen FILE OUT   paints a screen that is described like those in tools/atlas/screens: OUT/FILE-1080.png ...

Sheets and screens come as phones of 1080 and 540 pixels show them, and the small ones in grey too.
)";

// The name is itself a format with one {} for the width, hence fmt::runtime. The sheet's caller
// writes {{}} so that the braces outlive its own formatting: "tiles-{}-1.png" becomes
// "tiles-1080-1.png".
void PaintAll(const Screen& screen, Gallery& gallery, const fs::path& out, const std::string& name) {
    fs::create_directories(out);
    PaintScreen(screen, gallery, out / fmt::format(fmt::runtime(name), "1080"), 1080);
    PaintScreen(screen, gallery, out / fmt::format(fmt::runtime(name), "540"), 540);
    PaintScreen(screen, gallery, out / fmt::format(fmt::runtime(name), "540-grey"), 540, true);
}

}  // namespace

int main(int count, char** texts) try {
    std::vector<std::string> arguments(texts + 1, texts + count);
    if (arguments.size() < 2 || (arguments[0].starts_with("--") && arguments.size() != 3)) {
        fmt::print("{}", help);
        // Asking for help, or giving nothing, counts as success; a wrong number of arguments
        // returns 2.
        return arguments.empty() || arguments[0] == "--help" ? 0 : 2;
    }
    fs::path out = arguments.back();
    if (arguments[0] == "--sheet") {
        // The added slash makes parent_path take off only the slash, so "art/tiles" and
        // "art/tiles/" both end in "tiles" and filename isn't empty.
        fs::path folder = fs::absolute(arguments[1] + "/").parent_path();
        std::string name = folder.filename().string();
        Gallery gallery(folder.parent_path());
        int number = 0;
        for (auto& screen : ContactSheet(name, gallery))
            PaintAll(screen, gallery, out, fmt::format("{}-{{}}-{}.png", name, ++number));
    } else if (arguments[0] == "--screen") {
        fs::path file = arguments[1];
        Gallery gallery("content/art");
        PaintAll(FromJson<Screen>(ReadFile(file)), gallery, out, file.stem().string() + "-{}.png");
    } else {
        // Stops before the last argument, which is OUT.
        for (size_t i = 0; i + 1 < arguments.size(); ++i)
            if (PackAtlas(fs::absolute(arguments[i] + "/").parent_path(), out)) fmt::print("{}\n", arguments[i]);
    }
    return 0;
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}

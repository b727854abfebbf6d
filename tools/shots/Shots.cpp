/*
 * Keeps a list of picture groups, runs the one named on the command line and stores what it shoots
 * as numbered PNG files and a sheet. Groups enter the list in their constructors, so those at
 * namespace scope are there before `main` looks for one. `Run` takes off the language, clears the
 * player's folder and calls the group; a word that names none goes to "level" as its argument.
 * Albums count their pictures in a variable shared by the whole process, by which `Run` tells at
 * the end whether anything was shot.
 */
#include "Shots.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "base/File.h"
#include "base/Log.h"
#include "base/Text.h"

namespace shots {

// The list is made at its first use. Groups are globals of several sources, whose order of
// construction isn't fixed, so a plain global list might not exist yet when the first of them
// registers.
static std::vector<const Group*>& Groups() {
    static std::vector<const Group*> groups;
    return groups;
}

Group::Group(const char* name, const char* arguments, void (*run)(const std::filesystem::path&, const Arguments&))
    : name(name), arguments(arguments), run(run) {
    // The list keeps the address, so a group has to live as long as the program.
    Groups().push_back(this);
}

void CheckNames(const Group::Arguments& names, const std::vector<std::string>& known) {
    for (const std::string& name : names)
        if (!std::ranges::count(known, name))
            throw std::runtime_error(fmt::format("there is no {}, but {}", name, text::Join(known, ", ")));
}

static const char* language = "en";
const char* Language() { return language; }

// ---- Albums

static int pictureCount = 0;

// Makes each pixel the mean of a block of two by two. An odd last row or column is left out, so
// the neighbours read below stay inside the picture.
static engine::Image Halved(const engine::Image& picture) {
    engine::Image half{picture.width / 2, picture.height / 2, {}};
    half.pixels.resize(static_cast<size_t>(4 * half.width * half.height));
    for (int y = 0; y < half.height; ++y)
        for (int x = 0; x < 4 * half.width; ++x) {
            // `x` counts bytes, four to a pixel. In the top row x = 5 is channel 1 of pixel 1; 5 /
            // 4 * 2 = 2 is the pixel it comes from, so `from` is 4 * 2 + 1 = 9, and its right
            // neighbour is at 13.
            const int from = 4 * (2 * y * picture.width + x / 4 * 2) + x % 4;
            const int sum = picture.pixels[from] + picture.pixels[from + 4] + picture.pixels[from + 4 * picture.width] +
                            picture.pixels[from + 4 * picture.width + 4];
            half.pixels[4 * y * half.width + x] = static_cast<uint8_t>(sum / 4);
        }
    return half;
}

void Album::Shoot(const engine::Stage& stage, const std::string& title) {
    const engine::Image picture = stage.window.Screenshot();
    // The number is taken before the picture is added, so the first one is 00. The title becomes
    // part of the file's name and has to be fit for that.
    WriteFile(_folder / fmt::format("{}-{:02}-{}.png", _name, _pictures.size(), title), picture.Png());
    _pictures.push_back(Halved(picture));
    ++pictureCount;
}

Album::~Album() {
    constexpr int Gap = 8;
    if (_pictures.size() < 2) return;
    const int count = static_cast<int>(_pictures.size()), width = _pictures[0].width, height = _pictures[0].height;
    // About as wide as it is high.
    const int columns = std::clamp(static_cast<int>(std::lround(std::sqrt(count * height / float(width)))), 1, count);
    // Rounded up, so that a last row that isn't full counts. Eight pictures of 270 by 480 give a
    // root of 3.8, thus 4 columns and (8 + 3) / 4 = 2 rows: 1112 by 976 with the gaps.
    const int rows = (count + columns - 1) / columns;
    engine::Image sheet{columns * (width + Gap), rows * (height + Gap), {}};
    sheet.pixels.assign(static_cast<size_t>(4 * sheet.width * sheet.height), 255);
    // Every cell is as large as the first picture. A larger one is cut to it, a smaller one leaves
    // the sheet's white around it.
    for (int i = 0; i < count; ++i)
        for (int y = 0; y < std::min(height, _pictures[i].height); ++y)
            std::copy_n(_pictures[i].pixels.begin() + 4 * y * _pictures[i].width,
                        4 * std::min(width, _pictures[i].width),
                        sheet.pixels.begin() +
                            4 * ((i / columns * (height + Gap) + y) * sheet.width + i % columns * (width + Gap)));
    WriteFile(_folder / (_name + "-sheet.png"), sheet.Png());
}

// ---- The program

static int Run(std::vector<std::string> arguments) {
    if (!arguments.empty() && arguments.back() == "ru") {
        language = "ru";
        arguments.pop_back();
    }
    if (arguments.empty() || arguments[0].starts_with('-')) {
        std::fputs(
            "shots DIR [LEVEL | LEVELFILE]   plays levels by touch; each of these in Russian, too: shots DIR 7 ru\n",
            stderr);
        for (const Group* group : Groups())
            if (group->name != std::string("level"))
                std::fputs(fmt::format("shots DIR {} {}\n", group->name, group->arguments).c_str(), stderr);
        return 2;
    }
    std::filesystem::create_directories(arguments[0]);
    std::filesystem::remove_all(std::filesystem::path(arguments[0]) / User);
    const std::string what = arguments.size() > 1 ? arguments[1] : "";
    const auto find = [](const std::string& name) {
        return std::ranges::find_if(Groups(), [&](auto* group) { return group->name == name; });
    };
    // A name that was found means there was a second word, so skipping two is in range; this needs
    // groups whose names aren't empty. For "shots DIR 7" nothing is found and "level" gets {"7"};
    // for "shots DIR" it gets an empty list.
    if (const auto group = find(what); group != Groups().end())
        (*group)->run(arguments[0], {arguments.begin() + 2, arguments.end()});
    else
        (*find("level"))->run(arguments[0], {arguments.begin() + 1, arguments.end()});
    // Counts the pictures of this process only; those of a forked one don't show here.
    if (pictureCount == 0) throw std::runtime_error("there is nothing of that name to be seen");
    return 0;
}

}  // namespace shots

int main(int count, char** arguments) {
    auto console = logs::ToConsole();
    try {
        return shots::Run({arguments + 1, arguments + count});
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}

/*
 * Reads a level as people write it and makes the game's text of it by filling in a LevelDrawing.
 * Empty lines cut the file into parts: first the settings, then the board, then further boards and
 * tutorial steps. The board is checked before anything else is read, because the later parts are
 * read against it, and the text is made last, when goals and blocks are complete. Mistakes found
 * on the way get their line through AtLine, and the constructor puts the file's name in front.
 */
#include "level/LevelFile.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <set>

#include "base/File.h"
#include "base/Json.h"
#include "base/Text.h"
#include "level/LevelDrawing.h"
#include "level/LevelLayers.h"
#include "level/LineError.h"
#include "match3/core/MechId.h"

using match3::MechId;

namespace {

// The index is the colour's number, as in LevelDrawing: "teal" is 10, the letter A. The empty
// places at 0 and 9 keep the numbers right and can't be named.
constexpr std::string_view Colors[] = {"",      "purple", "orange", "red", "yellow", "blue",
                                       "green", "violet", "lime",   "",    "teal"};
constexpr std::string_view Difficulties[] = {"", "easy", "medium", "hard"};

// Gives the index of the name, so "red" among the colours is 3. An empty name is turned away
// first, or it would match the lists' empty places.
template <class List>
int PlaceIn(const List& names, std::string_view name) {
    auto found = name.empty() ? std::end(names) : std::ranges::find(names, name);
    if (found == std::end(names)) throw std::runtime_error(fmt::format("what is {}?", name));
    return static_cast<int>(found - std::begin(names));
}

// Settings, the board, and other boards have empty lines between them.
struct Part {
    // Counted from 0; the constructor adds 1 for the message.
    size_t line;  // where it begins in the file
    std::vector<std::string_view> lines;
};

// The parts only hold views into `content`, so its text has to outlive them.
std::vector<Part> Parts(std::string_view content) {
    if (content.starts_with("\xef\xbb\xbf")) content.remove_prefix(3);  // with which some editors begin a text
    std::vector<Part> parts;
    size_t number = 0;
    for (std::string_view line : text::Split(content, '\n')) {
        // Blanks at its end nobody sees, nor the \r of other systems.
        if (const size_t last = line.find_last_not_of(" \t\r"); last != line.npos) {
            if (parts.empty() || parts.back().line + parts.back().lines.size() != number) parts.push_back({number, {}});
            parts.back().lines.push_back(line.substr(0, last + 1));
        }
        // Empty lines count as well, so that the numbers stay those of the file.
        ++number;
    }
    return parts;
}

// "goal 18 orange", "goal 2 owl", "goal 2 owl red"
LevelGoal ReadGoal(const std::vector<std::string_view>& words) {
    // 0 means that the word names no mechanic, so it has to be a colour. "goal 18 orange" counts
    // 18 simple tiles of kind 2; "goal 2 owl" leaves the kind at 0, and "goal 2 owl red" makes it
    // 3.
    const int mech = GoalMechOf(words[2]);
    const bool hasColor = mech == 0 || words.size() > 3;
    return {.smi = mech == 0 ? MechId::SIMPLE_TILE : mech,
            .c = Number(words[1]),
            .si = hasColor ? PlaceIn(Colors, words.back()) : 0};
}

}  // namespace

LevelFile::LevelFile(const std::filesystem::path& file) try {
    // Kept in a variable of its own, as the parts, words and names below are views into it.
    const std::string whole = ReadFile(file);
    const auto parts = Parts(whole);
    if (parts.size() < 2) throw std::runtime_error("there is no board");
    const Part &settings = parts[0], &board = parts[1];
    LevelDrawing drawing{.drawing = fmt::format("{}", fmt::join(board.lines, "\n")), .boostTileColor = 0};
    // Called only for its checks; the count itself isn't used.
    AtLine(board.line, [&] { drawing.RowCount(); });  // the other boards are compared with it
    std::vector<LevelGoal> goals;
    // Settings seen so far. Only goal and supply may come more than once, as they add to a list.
    std::set<std::string_view> names;
    for (size_t i = 0; i < settings.lines.size(); ++i)
        AtLine(settings.line + i, [&] {
            const auto words = Words(settings.lines[i]);
            if (!ReadSetting(words, drawing, goals))
                throw std::runtime_error(fmt::format("what is \"{}\"?", settings.lines[i]));
            if (words[0] != "goal" && words[0] != "supply" && !names.insert(words[0]).second)
                throw std::runtime_error(fmt::format("{} is set already", words[0]));
        });
    drawing.goals = ToJson(goals);
    Json::List steps;
    // A mechanic may have one board, while steps may be many and keep the file's order.
    std::set<std::string_view> elements;
    for (size_t i = 2; i < parts.size(); ++i)
        AtLine(parts[i].line, [&] {
            const auto& lines = parts[i].lines;
            if (lines[0] == "step")
                steps.push_back(ReadStep(lines, drawing));
            else if (const auto name = Words(lines[0])[0]; elements.insert(name).second)
                drawing.blocks.push_back(ReadLayer(lines, drawing));
            else
                throw std::runtime_error(fmt::format("there is a {} board already", name));
        });
    // The steps share a single block, so it can be written only after the loop; without steps
    // there is none.
    if (!steps.empty())
        drawing.blocks.push_back(LevelBlock("tutorial", 3, Json(Json::Record{{"steps", Json(steps)}}).Write()));
    // A v with no cell under it is noticed only here, hence the board's line once more.
    AtLine(board.line, [&] { text = drawing.LevelText(); });
} catch (const LineError& error) {
    // A handler of the constructor itself must not touch the members, which are gone by now; it
    // uses the parameter and the error.
    throw std::runtime_error(fmt::format("{}:{}: {}", file.string(), error.line + 1, error.what()));
} catch (const std::exception& error) {
    throw std::runtime_error(fmt::format("{}: {}", file.string(), error.what()));
}

// Returns false for an unknown name or a wrong number of words, and the caller reports the line; a
// bad value in a known setting throws instead. Zone, difficulty and bonus-of stay in this object,
// the rest goes into the drawing and the goals.
bool LevelFile::ReadSetting(const std::vector<std::string_view>& words, LevelDrawing& drawing,
                            std::vector<LevelGoal>& goals) {
    const std::string_view name = words[0];
    if (name == "colors") {
        // The named colours replace the six default ones instead of joining them.
        drawing.colors.clear();
        for (size_t i = 1; i < words.size(); ++i) drawing.colors.push_back(PlaceIn(Colors, words[i]));
        return true;
    }
    // A fourth word is allowed only after a mechanic, so "goal 2 red blue" is refused.
    if (name == "goal" && (words.size() == 3 || (words.size() == 4 && GoalMechOf(words[2]) != 0))) {
        goals.push_back(ReadGoal(words));
        return true;
    }
    if (name == "supply" && words.size() == 3 && GoalMechOf(words[1]) != 0) {
        drawing.elementWeights.emplace_back(GoalMechOf(words[1]), Number(words[2]));
        return true;
    }
    if (words.size() != 2) return false;
    if (name == "difficulty") {
        difficulty = PlaceIn(Difficulties, words[1]);
        return true;
    }
    for (auto [setting, value] : {std::pair("zone", &zone), {"turns", &drawing.turns}, {"bonus-of", &bonusOf}}) {
        if (name != setting) continue;
        *value = Number(words[1]);
        return true;
    }
    return false;
}

// The extension decides, and has to be exactly ".level"; a file with another one is returned
// unread and unchecked as to its content.
std::string ReadLevelFile(const std::filesystem::path& file) {
    return file.extension() == ".level" ? LevelFile(file).text : ReadFile(file);
}

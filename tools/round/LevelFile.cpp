/*
 * Turns a level that people write by hand into level text. The constructor reads the whole file,
 * cuts it into parts at empty lines, and takes the first part for settings, the second for the
 * board and the rest for further boards. ReadSetting fills the drawing, the goals and the number
 * fields of the object, then ReadLayer makes a block from each further board. Helpers throw errors
 * without a file name, and the constructor adds it.
 */
#include "round/LevelFile.h"

#include <fmt/format.h>

#include <algorithm>
#include <fstream>
#include <sstream>

#include "base/Json.h"
#include "base/Text.h"
#include "round/LevelDrawing.h"

namespace {

// The place in the list is the colour's number, so "red" gives 3 and "teal" 10. Empty names hold
// places that can't be asked for; keep them, or the numbers after them shift.
constexpr std::string_view Colors[] = {"",      "purple", "orange", "red", "yellow", "blue",
                                       "green", "violet", "lime",   "",    "teal"};
constexpr std::string_view Difficulties[] = {"", "easy", "medium", "hard"};
constexpr int PlainTileMech = 40;

// What else than a colour can be a goal, by the mechanic that counts it.
constexpr std::pair<std::string_view, int> GoalMechs[] = {{"line", 41}, {"bomb", 42}, {"color-bomb", 43}};

// A letter of a further board and its cell, counted row by row from 0: with 9 columns, row 2,
// column 3 is cell 21.
struct Mark {
    char letter;
    int cell;
};
using Marks = std::vector<Mark>;

struct PortalBlock {
    struct Portal {
        int in = 0, out = 0;
        FIELDS(in, out)
    };
    std::vector<Portal> portals;
    FIELDS(portals)
};

// Small letters are entrances, the same capitals the exits.
Json Portals(const Marks& marks) {
    PortalBlock block;
    for (auto& [letter, cell] : marks) {
        if (letter < 'a' || letter > 'z') continue;
        // The first matching capital is taken. With `a` in cell 3 and `A` in cell 20 the portal is
        // in 3, out 20; a capital without its small letter adds nothing.
        auto exit = std::ranges::find(marks, static_cast<char>(letter - 'a' + 'A'), &Mark::letter);
        if (exit == marks.end()) throw std::runtime_error(fmt::format("portal {} has no exit", letter));
        block.portals.push_back({cell, exit->cell});
    }
    return json::Write(block);
}

struct CellBlock {
    std::vector<int> cells;
    FIELDS(cells)
};

Json Cells(const Marks& marks) {
    CellBlock block;
    for (auto& mark : marks) block.cells.push_back(mark.cell);
    return json::Write(block);
}

// Which boards can follow the first, by the names of their blocks.
struct Layer {
    std::string_view block;
    int version;
    Json (*read)(const Marks&);
};
// A new kind of board needs a row here and a reader that returns a record, since ReadLayer appends
// its settings to that.
constexpr Layer Layers[] = {{"portal", 2, Portals}, {"rotator", 1, Cells}};

int Number(std::string_view word) {
    auto number = text::ToNumber<int>(word);
    if (!number) throw std::runtime_error(fmt::format("\"{}\" isn't a number", word));
    return *number;
}

template <class List>
int PlaceIn(const List& names, std::string_view name) {
    // An empty name would match the unused places of the lists, so it counts as not found.
    auto found = name.empty() ? std::end(names) : std::ranges::find(names, name);
    if (found == std::end(names)) throw std::runtime_error(fmt::format("what is {}?", name));
    return static_cast<int>(found - std::begin(names));
}

std::vector<std::string_view> Words(std::string_view line) {
    auto words = text::Split(line, ' ');
    // Several spaces in a row leave empty words between them, which must not count as words.
    std::erase(words, "");
    return words;
}

// Settings, the board, and other boards have empty lines between them.
std::vector<std::vector<std::string_view>> Parts(std::string_view content) {
    // The last part is the one being filled. An empty line opens a new one only if that has lines,
    // so several empty lines part no more than one does.
    std::vector<std::vector<std::string_view>> parts(1);
    for (std::string_view line : text::Split(content, '\n'))
        if (!text::Trim(line).empty())
            parts.back().push_back(line);
        else if (!parts.back().empty())
            parts.emplace_back();
    if (parts.back().empty()) parts.pop_back();
    return parts;
}

// "rotator delay 2 period 3", then its board.
std::string ReadLayer(const std::vector<std::string_view>& lines, const LevelDrawing& board) {
    const auto words = Words(lines[0]);
    auto layer = std::ranges::find(Layers, words[0], &Layer::block);
    if (layer == std::end(Layers)) throw std::runtime_error(fmt::format("what is {}?", words[0]));

    std::string cells;
    // A row of another width is left out, so the sum below comes out short: a 9 by 9 board with
    // one row of 8 gives 72 cells, not 81.
    for (size_t row = 1; row < lines.size(); ++row)
        if (static_cast<int>(lines[row].size()) == board.ColCount()) cells += lines[row];
    if (static_cast<int>(cells.size()) != board.ColCount() * board.RowCount())
        throw std::runtime_error(fmt::format("the {} board hasn't the size of the first", words[0]));
    Marks marks;
    for (size_t i = 0; i < cells.size(); ++i)
        if (cells[i] != '.' && cells[i] != '#') marks.push_back({cells[i], static_cast<int>(i)});
    Json data = layer->read(marks);
    // Words go in pairs after the name: in "rotator delay 2 period 3" i is 1, then 3.
    for (size_t i = 1; i + 1 < words.size(); i += 2)
        std::get<Json::Record>(data.value).emplace_back(std::string(words[i]), Number(words[i + 1]));
    return LevelBlock(layer->block, layer->version, data.Write());
}

LevelGoal ReadGoal(int count, std::string_view what) {
    auto mech = std::ranges::find(GoalMechs, what, &std::pair<std::string_view, int>::first);
    // These goals need no colour; a colour goal such as "red" becomes mechanic 40 with si 3.
    if (mech != std::end(GoalMechs)) return {.smi = mech->second, .c = count};
    return {.smi = PlainTileMech, .c = count, .si = PlaceIn(Colors, what)};
}

}  // namespace

// The try block spans the whole constructor body, so every error from the helpers gets the file's
// name in front.
LevelFile::LevelFile(const std::filesystem::path& file) try {
    std::ostringstream content;
    content << std::ifstream(file).rdbuf();
    // The parts are views into this string, so it has to outlive them.
    const std::string whole = content.str();
    const auto parts = Parts(whole);
    if (parts.size() < 2) throw std::runtime_error("there is no board");
    LevelDrawing drawing{
        .drawing = fmt::format("{}", fmt::join(parts[1], "\n")), .hasSpareMove = false, .boostTileColor = 0};
    std::vector<LevelGoal> goals;
    for (std::string_view line : parts[0])
        if (!ReadSetting(Words(line), drawing, goals)) throw std::runtime_error(fmt::format("what is \"{}\"?", line));
    drawing.goals = ToJson(goals);
    // Further boards are checked against the size of the first, so the drawing must hold that
    // already.
    for (size_t i = 2; i < parts.size(); ++i) drawing.blocks.push_back(ReadLayer(parts[i], drawing));
    text = drawing.LevelText();
} catch (const std::exception& error) {
    throw std::runtime_error(fmt::format("{}: {}", file.string(), error.what()));
}

bool LevelFile::ReadSetting(const std::vector<std::string_view>& words, LevelDrawing& drawing,
                            std::vector<LevelGoal>& goals) {
    const std::string_view name = words[0];
    if (name == "colors") {
        // The list given replaces what the drawing had, and a second such line replaces the first.
        drawing.colors.clear();
        for (size_t i = 1; i < words.size(); ++i) drawing.colors.push_back(PlaceIn(Colors, words[i]));
        return true;
    }
    if (name == "goal" && words.size() == 3) {
        goals.push_back(ReadGoal(Number(words[1]), words[2]));
        return true;
    }
    if (words.size() != 2) return false;
    if (name == "difficulty") {
        difficulty = PlaceIn(Difficulties, words[1]);
        return true;
    }
    // The first pair spells out the type that the others in braces take, so all targets must be of
    // one type.
    for (auto [setting, value] : {std::pair("zone", &zone), {"turns", &drawing.turns}, {"bonus-of", &bonusOf}}) {
        if (name != setting) continue;
        *value = Number(words[1]);
        return true;
    }
    return false;
}

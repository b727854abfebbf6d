/*
 * Turns boards drawn in letters into the JSON blocks of a level. ReadLayer finds the board's name
 * in Layers, ReadMarks collects the letters with their cells, and AddMark lets the function that
 * the table names for a letter make its entry. ReadStep sorts the same marks into the lists of a
 * tutorial step. Marks refer into the first board's drawing, and coloured entries change it while
 * they are read, so the caller's LevelDrawing is altered by ReadLayer too.
 */
#include "level/LevelLayers.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "base/Json.h"
#include "base/Text.h"
#include "level/LevelDrawing.h"
#include "level/LineError.h"
#include "match3/core/MechId.h"

using match3::MechId;

namespace {

// Cells are counted row by row from 0. `tile` refers into the string LevelDrawing::drawing, so
// marks are good only while that string is neither resized nor replaced.
struct Mark {
    char letter;
    int cell;
    char& tile;  // what the first board has there
};
using Marks = std::vector<Mark>;

// ---- What a letter becomes in the block: a number, or a record with the cell as `p`

Json Record(std::initializer_list<std::pair<const char*, int>> fields) {
    Json::Record record;
    for (auto& [key, value] : fields) record.emplace_back(key, json::Write(value));
    return record;
}

int Digit(const Mark& mark) { return mark.letter - '0'; }
// Gives the colour of the letter on the first board and leaves a ? there, so a cell's colour can
// be taken only once.
int TakeColor(const Mark& mark) { return ColorOf(std::exchange(mark.tile, '?')); }

Json Cell(const Mark& mark, const Marks&) { return json::Write(mark.cell); }
Json Layered(const Mark& mark, const Marks&) { return Record({{"p", mark.cell}, {"l", Digit(mark)}}); }
Json Colored(const Mark& mark, const Marks&) { return Record({{"p", mark.cell}, {"c", TakeColor(mark)}}); }
Json Timed(const Mark& mark, const Marks&) {
    return Record({{"p", mark.cell}, {"c", TakeColor(mark)}, {"t", Digit(mark)}});
}
// The comparison goes into an int: `a` is written as 1 for X and 0 for x.
Json Block(const Mark& mark, const Marks&) { return Record({{"p", mark.cell}, {"a", mark.letter == 'X'}}); }

// The place of a letter is its id: p is 1, l is 8 and t is 10. The dots keep 0 and 9 occupied; no
// mark can match them, since ReadMarks skips dots.
constexpr std::string_view ColorInitials = ".porybgvl.t";  // by their ids
Json OfOneColor(const Mark& mark, const Marks&) {
    return Record({{"p", mark.cell}, {"l", 1}, {"c", static_cast<int>(ColorInitials.find(mark.letter))}});
}

// Small letters are entrances, the same capitals the exits.
Json Portal(const Mark& mark, const Marks& all) {
    // For an entrance c this looks for C among all marks of the board, wherever it stands; that is
    // why readers get the whole list.
    auto exit = std::ranges::find(all, static_cast<char>(mark.letter - 'a' + 'A'), &Mark::letter);
    if (exit == all.end()) throw std::runtime_error(fmt::format("portal {} has no exit", mark.letter));
    return Record({{"in", mark.cell}, {"out", exit->cell}});
}
// Null makes AddMark add nothing: the capitals are allowed on the board, but their cells get into
// the block through their entrances.
Json Nothing(const Mark&, const Marks&) { return {}; }

// ---- Which boards can follow the first, by the names of their blocks, and where their letters go there

struct List {
    std::string_view letters, key;
    Json (*read)(const Mark&, const Marks&);
};
struct Layer {
    std::string_view block;
    int goal;  // the mechanic that counts it; 0: it can't be a goal, nor come out of generators
    // 0 marks a mechanic without a board of its own: ReadLayer refuses it, while GoalMechOf still
    // finds its goal.
    int version = 0;
    List lists[2] = {};
    std::string_view settings = {};  // what may stand behind its name: the numbers among the FIELDS of its block
};

constexpr std::string_view Digits = "123456789";
constexpr Layer Layers[] = {
    {"block-tile", 0, 1, {{"xX", "tiles", Block}}, "ver gen.on gen.maxOnBoard genAl.on genAl.maxOnBoard"},
    {"bubble", MechId::BUBBLE, 6, {{"x", "bubbles", Cell}}, "lvl maxOnBoard genProb"},
    {"chain", 0, 1, {{"x", "elems", Cell}}},
    {"chameleon", 0, 1, {{"x", "cells", Cell}}},
    {"chest", MechId::CHEST, 6, {{"123", "chests", Layered}}},
    {"dirt", 0, 1, {{"12345", "elements", Layered}}},
    {"footing", 0, 1, {{"x", "elements", Cell}}},
    {"mouse", MechId::MOUSE, 6, {{"x", "mice", Cell}, {"o", "receivers", Cell}}},
    {"mummy", MechId::MUMMY, 6, {{"x", "mummies", Cell}}},
    {"owl", MechId::OWL, 6, {{"x", "owls", Colored}}, "ver maxOnBoard"},
    {"portal", 0, 2, {{"abcdefghijklmnopqrstuvwxyz", "portals", Portal}, {"ABCDEFGHIJKLMNOPQRSTUVWXYZ", "", Nothing}}},
    {"rotator", 0, 1, {{"x", "cells", Cell}}, "delay period"},
    {"rune", MechId::RUNE, 6, {{"x", "tiles", Cell}, {"o", "receivers", Cell}}, "ver maxOnBoard"},
    {"sand", 0, 1, {{"x", "sands", Cell}, {"v", "generators", Cell}}},
    {"shell", MechId::SHELL, 6, {{Digits, "shells", Layered}, {"porybgvlt", "shells", OfOneColor}}},
    {"snitch",
     MechId::SNITCH,
     6,
     {{"x", "snitches", Colored}, {"v", "gen.cells", Cell}},
     "gen.total gen.maxOnBoard gen.prob"},
    {"tablet", 0, 1, {{"123", "tablets", Layered}}},
    {"timer-bomb", MechId::TIMER_BOMB, 7, {{Digits, "bombs", Timed}}, "ver maxOnBoard gen.on gen.timer gen.maxTurns"},
    // These stand on the first board.
    {"line", MechId::LINE},
    {"bomb", MechId::BOMB},
    {"color-bomb", MechId::COLOR_BOMB},
};

// "gen.cells" is the list of cells in the record "gen".
Json& Place(Json& block, std::string_view path) {
    // Walks down the path and makes what is missing. For "gen.cells" in an empty block, `gen` is
    // added as null, turned into a record by the next round, and gets a null `cells`. A null
    // result therefore means that nothing stands there yet, and the caller fills it.
    Json* place = &block;
    for (std::string_view key : text::Split(path, '.')) {
        if (place->IsNull()) *place = Json::Record{};
        auto& record = std::get<Json::Record>(place->value);
        auto found = std::ranges::find(record, key, &Json::Record::value_type::first);
        place = found != record.end() ? &found->second : &record.emplace_back(std::string(key), Json()).second;
    }
    return *place;
}

Json Setting(std::string_view word) {
    // Only a word with a point is written as a fraction: 0.5 stays 0.5, while 3 goes through
    // Number and is written as an integer.
    if (auto part = text::ToNumber<float>(word); part && word.find('.') != word.npos) return json::Write(*part);
    return json::Write(Number(word));
}

void AddMark(Json& block, const Layer& layer, const Mark& mark, const Marks& all) {
    auto list =
        std::ranges::find_if(layer.lists, [&](auto& one) { return one.letters.find(mark.letter) != one.letters.npos; });
    if (list == std::end(layer.lists))
        throw std::runtime_error(fmt::format("what is {} on the {} board?", mark.letter, layer.block));
    // Has to come before the entry is read, because TakeColor overwrites the tile.
    if (mark.tile == '#') throw std::runtime_error(fmt::format("there is no cell under {}", mark.letter));
    Json entry = list->read(mark, all);
    if (entry.IsNull()) return;
    Json& entries = Place(block, list->key);
    // The list is made with its first entry, so a board without such letters has no key for it.
    if (entries.IsNull()) entries = Json::List{};
    std::get<Json::List>(entries.value).push_back(std::move(entry));
}

Marks ReadMarks(const std::vector<std::string_view>& lines, LevelDrawing& board) {
    const auto rowCount = static_cast<size_t>(board.RowCount()), colCount = static_cast<size_t>(board.ColCount());
    auto misfit = std::find_if(lines.begin() + 1, lines.end(), [&](auto& line) { return line.size() != colCount; });
    if (lines.size() != rowCount + 1) misfit = lines.begin();
    if (misfit != lines.end())
        throw LineError(static_cast<size_t>(misfit - lines.begin()),
                        fmt::format("the {} board hasn't the size of the first", Words(lines[0])[0]));
    // The board is the end of the drawing, with a line break after each row but the last. Two rows
    // of three cells take 2 * 4 - 1 = 7 characters, so the first tile is at size + 1 - 8. Row 1,
    // column 2 is then tiles[6], and its cell is 5.
    char* tiles = &board.drawing[board.drawing.size() + 1 - rowCount * (colCount + 1)];  // below the generators
    Marks marks;
    for (size_t row = 0; row < rowCount; ++row)
        for (size_t col = 0; col < colCount; ++col)
            if (const char letter = lines[row + 1][col]; letter != '.' && letter != '#')
                marks.push_back({letter, static_cast<int>(row * colCount + col), tiles[row * (colCount + 1) + col]});
    return marks;
}

}  // namespace

std::vector<std::string_view> Words(std::string_view line) {
    auto words = text::Split(line, ' ');
    std::erase(words, "");
    return words;
}

int Number(std::string_view word) {
    auto number = text::ToNumber<int>(word);
    if (!number) throw std::runtime_error(fmt::format("\"{}\" isn't a number", word));
    return *number;
}

int GoalMechOf(std::string_view element) {
    auto layer = std::ranges::find(Layers, element, &Layer::block);
    return layer == std::end(Layers) ? 0 : layer->goal;
}

std::string ReadLayer(const std::vector<std::string_view>& lines, LevelDrawing& board) {
    const auto words = Words(lines[0]);
    auto layer = std::ranges::find(Layers, words[0], &Layer::block);
    if (layer == std::end(Layers) || layer->version == 0)
        throw std::runtime_error(fmt::format("what is {}?", words[0]));

    const Marks marks = ReadMarks(lines, board);
    const size_t colCount = lines[1].size();
    Json block = Json::Record{};
    for (const Mark& mark : marks)
        AtLine(1 + static_cast<size_t>(mark.cell) / colCount, [&] { AddMark(block, *layer, mark, marks); });
    const auto settings = Words(layer->settings);
    // Behind the board's name, names and numbers take turns, so each odd word has to be a setting.
    for (size_t i = 1; i < words.size(); i += 2) {
        if (std::ranges::find(settings, words[i]) == settings.end())
            throw std::runtime_error(fmt::format("the {} board has no {}", words[0], words[i]));
        if (i + 1 == words.size()) throw std::runtime_error(fmt::format("{} wants a number", words[i]));
        // Settings may share a record with a list from the marks: `gen.total` joins the `gen` that
        // `gen.cells` has made. Only a value at the very same place counts as set already.
        Json& place = Place(block, words[i]);
        if (!place.IsNull()) throw std::runtime_error(fmt::format("{} is set already", words[i]));
        place = Setting(words[i + 1]);
    }
    return LevelBlock(layer->block, layer->version, block.Write());
}

Json ReadStep(const std::vector<std::string_view>& lines, LevelDrawing& board) {
    const Marks marks = ReadMarks(lines, board);
    auto cells = [&](std::string_view letters) {
        Json::List list;
        // The letters lead, not the board: the cell of a comes before that of b even if b is drawn
        // further up.
        for (const char letter : letters)
            for (const Mark& mark : marks)
                if (mark.letter == letter) list.push_back(json::Write(mark.cell));
        return list;
    };
    const Json::List swap = cells("ab"), booster = cells("12"), lit = cells("xab12");
    // `lit` takes each letter that a step may have, so if it is shorter than the marks, some other
    // letter was drawn.
    if (lit.size() != marks.size()) throw std::runtime_error("a step is drawn with a, b, 1, 2 and x");
    if (swap.size() == 1 || swap.size() > 2 || booster.size() > 2)
        throw std::runtime_error("a step has one a and one b, or a 1 and perhaps a 2");
    return Json::Record{{"scm", swap}, {"bcm", booster}, {"hcm", lit}, {"h", json::Write(1)}};
}

/*
 * Turns a drawn level into the JSON text that the game reads. Rows first splits the drawing into
 * the board and what stands above it, and refuses uneven rows and unknown letters. LevelText then
 * walks the board once, sorts the cells by letter into lists, and writes them out as one block per
 * mechanic, behind the blocks that the caller supplied. Mistakes are thrown as LineError with a
 * row counted from 0 at the top of the drawing, so that a caller can work out the line in its own
 * file.
 */
#include "level/LevelDrawing.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>

#include "base/Json.h"
#include "base/Text.h"
#include "level/LineError.h"

namespace {

// ? and + have no case of their own in LevelText: they yield a cell and no entry for a tile.
constexpr std::string_view Letters = "?12345678A.#-|o*c$+";  // + is a tile without colour on printed boards
// Here - only fills a column that has nothing, while on the board it is a line.
constexpr std::string_view LettersAbove = "v?12345678A.#-";

// The rows of the board, and what stands above it: the row of generators and the tiles that come out of them.
struct Rows {
    explicit Rows(std::string_view drawing) {
        for (std::string_view row : text::Split(drawing, '\n')) {
            board.emplace_back(row);
            // The row is in the list already, so size() - 1 is its own index. The first row is
            // compared with itself and passes.
            if (row.size() != board.front().size()) throw LineError(board.size() - 1, "the rows aren't equally long");
        }
        // The first row with a v ends the upper part. Of "21-", "vv-", "123", "3..", `above` is 2:
        // "21-" becomes the supply, "vv-" the generators, and two rows stay as the board. A second
        // row with a v would count as board, where that letter is refused.
        auto last = std::find_if(board.begin(), board.end(), [](auto& row) { return row.find('v') != row.npos; });
        const auto above = last == board.end() ? 0 : static_cast<size_t>(last - board.begin()) + 1;
        // Checked before the split, while i is still the row in the whole drawing.
        for (size_t i = 0; i < board.size(); ++i)
            if (const size_t at = board[i].find_first_not_of(i < above ? LettersAbove : Letters);
                at != std::string::npos)
                throw LineError(i, fmt::format("what is {} {} the board?", board[i][at], i < above ? "above" : "on"));
        // Both copies have to be made before the erase, which also removes the generators' row and
        // makes `last` invalid.
        if (last != board.end()) {
            generators = *last;
            supply.assign(board.begin(), last);
            board.erase(board.begin(), last + 1);
        }
    }
    std::vector<std::string> board, supply;
    // Empty if no row has a v; then Generators writes nothing.
    std::string generators;
};

// A generator sits at the topmost real cell of its column. On a board three wide whose middle
// column starts with #, the v there gets position 1 * 3 + 1 = 4.
std::string Generators(const Rows& rows) {
    std::vector<std::string> generators;
    for (size_t col = 0; col < rows.generators.size(); ++col) {
        if (rows.generators[col] != 'v') continue;
        size_t row = 0;
        while (row < rows.board.size() && rows.board[row][col] == '#') ++row;
        // The supply's rows come before the generators' row, so their number is that row's index
        // in the drawing.
        if (row == rows.board.size()) throw LineError(rows.supply.size(), "there is no cell under a v");
        std::vector<std::string> tiles;
        // Runs from the lowest row up, since the tile nearest the board comes first; testing
        // before the decrement keeps the unsigned index from wrapping at 0. Letters without a
        // colour are skipped and leave no gap in the list.
        for (size_t i = rows.supply.size(); i-- > 0;)
            if (const int color = ColorOf(rows.supply[i][col]))
                tiles.push_back(fmt::format(R"({{"m":40,"t":{}}})", color));
        generators.push_back(fmt::format(R"({{"pos":{},"startTiles":[{}]}})", row * rows.board.front().size() + col,
                                         fmt::join(tiles, ",")));
    }
    return fmt::format("{}", fmt::join(generators, ","));
}

}  // namespace

// Parses and checks the whole drawing on each call, and so throws LineError for a bad one.
int LevelDrawing::RowCount() const { return static_cast<int>(Rows(drawing).board.size()); }
int LevelDrawing::ColCount() const { return static_cast<int>(Rows(drawing).board.front().size()); }

// No letter gives 9. As 0 means no colour, callers can use the result as a condition.
int ColorOf(char letter) {
    if (letter == 'A') return 10;
    return letter >= '1' && letter <= '8' ? letter - '0' : 0;
}

// The data goes in as a JSON string, not as an object: {"count":20} is written as
// "{\"count\":20}". The id is inserted as it is, so it must need no escaping.
std::string LevelBlock(std::string_view id, int version, std::string_view data) {
    return fmt::format(R"({{"id":"{}","reqVer":{},"data":{}}})", id, version, Json(std::string(data)).Write());
}

std::string LevelDrawing::LevelText() const {
    const Rows rows(drawing);
    std::vector<std::string> cells, tiles, noTiles, variants, lines, bombs, colorBombs, catBombs, coins;
    int index = 0;
    for (const std::string& row : rows.board)
        for (char letter : row) {
            // A # is left out of the cells but still counted in `index`, as positions are row
            // times width plus column: "1#2" gives the cells 0 and 2.
            if (letter != '#') cells.push_back(std::to_string(index));
            if (const int color = ColorOf(letter)) tiles.push_back(fmt::format(R"({{"p":{},"c":{}}})", index, color));
            if (letter == '-' || letter == '|')
                lines.push_back(
                    fmt::format(R"({{"p":{},"c":{},"o":{}}})", index, boostTileColor, letter == '-' ? 1 : 2));
            if (letter == 'o') bombs.push_back(fmt::format(R"({{"p":{},"c":{}}})", index, boostTileColor));
            for (auto& [kind, list] : {std::pair('.', &noTiles), std::pair('*', &colorBombs), std::pair('c', &catBombs),
                                       std::pair('$', &coins)})
                if (letter == kind) list->push_back(std::to_string(index));
            ++index;
        }
    // With six colours and one element of weight 2, the weights add up to 8, and the element has a
    // quarter of them.
    for (int color : colors) variants.push_back(fmt::format(R"({{"tile":{{"m":40,"t":{}}},"w":1}})", color));
    for (auto [mech, weight] : elementWeights)
        variants.push_back(fmt::format(R"({{"tile":{{"m":{},"t":0}},"w":{}}})", mech, weight));

    // A copy, because the method is const and may be called again without the blocks piling up.
    auto all = blocks;
    auto add = [&all](const char* id, int version, const std::string& data) {
        all.push_back(LevelBlock(id, version, data));
    };
    add("board", 3,
        fmt::format(R"({{"rowCount":{},"colCount":{},"cells":[{}]}})", rows.board.size(), rows.board.front().size(),
                    fmt::join(cells, ",")));
    add("simple-tile", 6,
        fmt::format(R"({{"tiles":[{}],"noTiles":[{}]}})", fmt::join(tiles, ","), fmt::join(noTiles, ",")));
    add("generator", 1,
        fmt::format(R"({{"colors":[{}],"variants":[{}],"customs":[{}]}})", fmt::join(colors, ","),
                    fmt::join(variants, ","), Generators(rows)));
    add("line", 6, fmt::format(R"({{"tiles":[{}]}})", fmt::join(lines, ",")));
    add("bomb", 6, fmt::format(R"({{"tiles":[{}]}})", fmt::join(bombs, ",")));
    add("color-bomb", 6, fmt::format(R"({{"tiles":[{}]}})", fmt::join(colorBombs, ",")));
    add("cat-bomb", 1, fmt::format(R"({{"bombs":[{}]}})", fmt::join(catBombs, ",")));
    add("coin", 1, fmt::format(R"({{"coins":[{}]}})", fmt::join(coins, ",")));
    add("turn", 1, fmt::format(R"({{"count":{}}})", turns));
    // Inserted unchecked, so `goals` has to be valid JSON already.
    add("goal", 6, fmt::format(R"({{"goals":{}}})", goals));
    return fmt::format(R"({{"project":"zembrel","buildVer":1,"buildCoreVer":3,"blocks":[{}]}})", fmt::join(all, ","));
}

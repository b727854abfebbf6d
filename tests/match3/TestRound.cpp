#include "match3/TestRound.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "base/Json.h"
#include "base/Text.h"
#include "match3/core/LevelImporter.h"
#include "match3/core/M3Exception.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/line/LineMech.h"
#include "match3/mechs/startboost/StartBoostLevelMech.h"

using namespace match3;

static int ColorOf(char letter) { return letter == 'A' ? 10 : letter - '0'; }
static bool IsColor(char letter) { return (letter >= '1' && letter <= '8') || letter == 'A'; }

std::string Block(std::string_view id, int version, std::string_view data) {
    return fmt::format(R"({{"id":"{}","reqVer":{},"data":{}}})", id, version, Json(std::string(data)).Write());
}

// The rows of the board, and what stands above it: the row of generators and the tiles that come out of them.
struct Drawing {
    explicit Drawing(std::string_view drawing) {
        for (std::string_view row : text::Split(drawing, '\n')) rows.emplace_back(row);
        auto last = std::find_if(rows.begin(), rows.end(), [](auto& row) { return row.find('v') != row.npos; });
        if (last == rows.end()) return;
        generators = *last;
        supply.assign(rows.begin(), last);
        rows.erase(rows.begin(), last + 1);
    }
    void AddSpareMove() {  // in rows and columns of its own, out of reach of lines
        const std::string gap(rows.front().size(), '#');
        for (std::string& row : rows) row += "###";
        for (const char* row : {"#78", "#78", "#87"}) rows.push_back(gap + row);
    }
    std::vector<std::string> rows, supply;
    std::string generators;
};

static std::string Generators(const Drawing& drawing) {
    std::vector<std::string> generators;
    for (size_t col = 0; col < drawing.generators.size(); ++col) {
        if (drawing.generators[col] != 'v') continue;
        size_t row = 0;
        while (drawing.rows[row][col] == '#') ++row;
        std::vector<std::string> tiles;
        for (size_t i = drawing.supply.size(); i-- > 0;)
            if (IsColor(drawing.supply[i][col]))
                tiles.push_back(fmt::format(R"({{"m":40,"t":{}}})", ColorOf(drawing.supply[i][col])));
        generators.push_back(fmt::format(R"({{"pos":{},"startTiles":[{}]}})", row * drawing.rows.front().size() + col,
                                         fmt::join(tiles, ",")));
    }
    return fmt::format("{}", fmt::join(generators, ","));
}

std::string LevelText(std::string_view text, const TestRound::Settings& settings) {
    Drawing drawing(text);
    if (settings.hasSpareMove) drawing.AddSpareMove();
    std::vector<std::string> cells, tiles, noTiles, variants, lines, bombs, colorBombs, catBombs, coins;
    int index = 0;
    for (const std::string& row : drawing.rows)
        for (char letter : row) {
            if (letter != '#') cells.push_back(std::to_string(index));
            if (letter == '.') noTiles.push_back(std::to_string(index));
            if (IsColor(letter)) tiles.push_back(fmt::format(R"({{"p":{},"c":{}}})", index, ColorOf(letter)));
            if (letter == '-' || letter == '|')
                lines.push_back(fmt::format(R"({{"p":{},"c":10,"o":{}}})", index, letter == '-' ? 1 : 2));
            if (letter == 'o') bombs.push_back(fmt::format(R"({{"p":{},"c":10}})", index));
            for (auto& [kind, list] : {std::pair('*', &colorBombs), std::pair('c', &catBombs), std::pair('$', &coins)})
                if (letter == kind) list->push_back(std::to_string(index));
            ++index;
        }
    for (int color : settings.colors) variants.push_back(fmt::format(R"({{"tile":{{"m":40,"t":{}}},"w":1}})", color));

    auto blocks = settings.blocks;
    auto add = [&blocks](const char* id, int version, std::string data) { blocks.push_back(Block(id, version, data)); };
    add("board", 3,
        fmt::format(R"({{"rowCount":{},"colCount":{},"cells":[{}]}})", drawing.rows.size(), drawing.rows.front().size(),
                    fmt::join(cells, ",")));
    add("simple-tile", 6,
        fmt::format(R"({{"tiles":[{}],"noTiles":[{}]}})", fmt::join(tiles, ","), fmt::join(noTiles, ",")));
    add("generator", 1,
        fmt::format(R"({{"colors":[{}],"variants":[{}],"customs":[{}]}})", fmt::join(settings.colors, ","),
                    fmt::join(variants, ","), Generators(drawing)));
    add("line", 6, fmt::format(R"({{"tiles":[{}]}})", fmt::join(lines, ",")));
    add("bomb", 6, fmt::format(R"({{"tiles":[{}]}})", fmt::join(bombs, ",")));
    add("color-bomb", 6, fmt::format(R"({{"tiles":[{}]}})", fmt::join(colorBombs, ",")));
    add("cat-bomb", 1, fmt::format(R"({{"bombs":[{}]}})", fmt::join(catBombs, ",")));
    add("coin", 1, fmt::format(R"({{"coins":[{}]}})", fmt::join(coins, ",")));
    add("turn", 1, fmt::format(R"({{"count":{}}})", settings.turns));
    add("goal", 6, fmt::format(R"({{"goals":{}}})", settings.goals));
    return fmt::format(R"({{"project":"zembrel","buildVer":1,"buildCoreVer":3,"blocks":[{}]}})",
                       fmt::join(blocks, ","));
}

TestRound::TestRound(std::string_view drawing, const Settings& settings) {
    M3Exception::ForgetFirst();
    level.Import(JsonLevelImporter(LevelText(drawing, settings), "test"));
    level.RandomSeed = settings.seed;
    level.GetMech<StartBoostLevelMech>()->BoostIds = settings.startBoosts;
    round.extraMechs = settings.extraMechs;
    _rowCount = static_cast<int>(Drawing(drawing).rows.size());
    _colCount = static_cast<int>(Drawing(drawing).rows.front().size());
    loadingResult = round.Load(&level);
}

static char LetterOf(const BoardCell* cell) {
    if (!cell->IsEnabled()) return '#';
    const Tile* tile = cell->fixedTile;
    if (!tile) return '.';
    switch (tile->ParentMech->Id()) {
        case MechId::LINE: return static_cast<const LineTile*>(tile)->orient == GridOrient::HOR ? '-' : '|';
        case MechId::BOMB: return 'o';
        case MechId::COLOR_BOMB: return '*';
        case MechId::CAT_BOMB: return 'c';
        case MechId::COIN: return '$';
        default: return tile->ColorId == 10 ? 'A' : static_cast<char>('0' + tile->ColorId);
    }
}

std::string TestRound::Board() const {
    std::string board;
    for (const BoardCell* cell : api->BoardCells()) {
        if (cell->Pos().col >= _colCount || cell->Pos().row >= _rowCount) continue;
        if (cell->Pos().col == 0 && cell->Pos().row > 0) board += '\n';
        board += LetterOf(cell);
    }
    return board;
}

bool TestRound::Swap(GridCell from, GridCell to) {
    return round.TryTriggerInputAction(std::make_shared<TwoCellsAction>(InputActionId::NearbyPos, from, to));
}

void TestRound::PassUntilRest() {
    for (int i = 0; !api->SystemIsStable(); ++i) {
        if (i == 100000) throw std::runtime_error("the board doesn't come to rest");
        Pass(1);
    }
}

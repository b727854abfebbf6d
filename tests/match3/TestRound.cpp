/*
 * Turns a drawing into a level, loads it into a round and lets tests read and drive the board. The
 * settings go in between importing the level and loading the round. A failed load doesn't throw
 * here but is kept in loadingResult.
 */
#include "match3/TestRound.h"

#include <stdexcept>

#include "bot/Letters.h"
#include "match3/core/LevelImporter.h"
#include "match3/core/M3Exception.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/startboost/StartBoostLevelMech.h"

using namespace match3;

TestRound::TestRound(std::string_view drawing, const Settings& settings) {
    M3Exception::ForgetFirst();
    LevelDrawing drawn{std::string(drawing), settings.turns, settings.colors, settings.goals, settings.blocks};
    // Measured before the spare board is added, so that Board() can leave that one out.
    _rowCount = drawn.RowCount();
    _colCount = drawn.ColCount();
    if (settings.hasSpareMove) drawn.drawing = WithSpareMove(drawing);
    level.Import(JsonLevelImporter(drawn.LevelText(), "test"));
    level.RandomSeed = settings.seed;
    level.GetMech<StartBoostLevelMech>()->BoostIds = settings.startBoosts;
    round.extraMechs = settings.extraMechs;
    loadingResult = round.Load(&level);
}

std::string TestRound::Board() const {
    std::string board;
    for (const BoardCell* cell : api->BoardCells()) {
        if (cell->Pos().col >= _colCount || cell->Pos().row >= _rowCount) continue;
        // Relies on the cells coming row by row.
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
        // Each turn passes one millisecond, so this is reached after 100000 of them. A board
        // already at rest passes none.
        if (i == 100000) throw std::runtime_error("the board doesn't come to rest");
        Pass(1);
    }
}

#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "match3/TestLevel.h"
#include "match3/core/BoardCell.h"
#include "match3/core/Level.h"
#include "match3/core/LevelRound.h"
#include "match3/core/M3.h"
#include "match3/core/MechApi.h"
#include "match3/core/StartBoostId.h"
#include "match3/core/Tile.h"

// A round on a board that is drawn as LevelDrawing says. Beside it stands a small one of its own, so that there is
// always a move:
//
//     TestRound("vv-\n"
//               "123\n"
//               "3..");
class TestRound {
public:
    struct Settings {
        int seed = 1;
        int turns = 20;
        std::vector<int> colors = {1, 2, 3, 4, 5, 6};
        std::string goals = EndlessGoal;
        bool hasSpareMove = true;              // whether the small board is there
        std::vector<std::string> blocks = {};  // further blocks of the level, each a LevelBlock(...)
        std::vector<match3::StartBoostId> startBoosts = {};
        std::vector<match3::MechDescriptor> extraMechs = {};
    };

    explicit TestRound(std::string_view drawing) : TestRound(drawing, Settings()) {}
    TestRound(std::string_view drawing, const Settings& settings);

    match3::Level level;
    match3::LevelRound round;
    int loadingResult = 0;
    match3::MechApi* api = round.MechApi();

    // As it was drawn. A tile on its way isn't shown, and one of a board element is as good as a plain one.
    std::string Board() const;
    match3::BoardCell* Cell(int row, int col) const { return api->GetBoardCell({row, col}); }
    bool Swap(match3::GridCell from, match3::GridCell to);
    void Pass(int milliseconds) { round.Update(milliseconds); }
    void PassUntilRest();

private:
    int _rowCount = 0, _colCount = 0;  // the size of the drawn board
};

// For Settings::extraMechs. The round makes the object: reach it with FindMech.
template <class Mech>
match3::MechDescriptor Extra() {
    return {0, "extra", match3::InLevelIncludingPolicy::Always, match3::LevelDataImportingPolicy::Never,
            []() -> std::unique_ptr<match3::BaseMech> { return std::make_unique<Mech>(); }};
}

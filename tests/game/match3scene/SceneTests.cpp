#include <gmock/gmock.h>

#include <chrono>
#include <thread>

#include "LogLines.h"
#include "TempFolder.h"
#include "app/GameHost.h"
#include "engine/Random.h"
#include "engine/Stage.h"
#include "game/match3scene/Match3Scene.h"
#include "match3/core/MechId.h"
#include "match3/core/Replay.h"
#include "match3/mechs/board/BoardMech.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/input/InputMech.h"
#include "match3/mechs/match/MatchMech.h"

namespace {

using namespace game::match3scene;
using match3::GridCell;
using match3::MechId;

// The game with a level on the screen.
struct LevelOnScreen : testing::Test {
    LevelOnScreen() {
        engine::random::Seed(5);
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);  // files are read beside it
        while (!game.IsPlaying() && std::chrono::steady_clock::now() < end) {
            stage.Run(1 / 60.f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        if (!game.IsPlaying()) throw std::runtime_error("no level came up: " + log.Last());
        Run(1);
    }
    match3::LevelRound& Round() { return *Match3Scene::Instance()->LevelRound(); }
    match3::MechApi& Api() { return *Round().MechApi(); }
    void Run(float seconds) {
        for (float time = 0; time < seconds; time += 1 / 60.f) stage.Run(1 / 60.f);
    }
    void Rest() {
        for (int frame = 0; frame < 3000 && !Api().SystemIsStable(); ++frame) stage.Run(1 / 60.f);
        ASSERT_TRUE(Api().SystemIsStable());
    }
    void PlayBestMove() {
        const auto moves = Api().MatchMech->GetBestAvailableMoves();
        ASSERT_FALSE(moves.empty());
        ASSERT_TRUE(Api().InputMech->TryTriggerNearbyPosAction(moves[0].leadCell->Pos(), moves[0].destCell->Pos()));
    }
    // Each tile is seen in its cell, in its natural size.
    void ExpectTilesInTheirCells() {
        for (const match3::Tile* tile : Api().BoardTiles()) {
            TileView* view = TilesView::Instance()->GetTileViewByModel(tile);
            ASSERT_TRUE(view) << tile->ToString();
            const engine::Vec2 place = view->Display().transform.WorldPosition().xy();
            const engine::Vec2 offset = place - BoardView::GetCenterPosition(tile->Pos).xy();
            EXPECT_LT(offset.Length(), 0.001f) << tile->ToString();
            EXPECT_EQ(view->Display().transform.Scale().x, 1) << tile->ToString();
        }
        EXPECT_THAT(log, testing::Not(testing::Contains(testing::StartsWith("X"))));
    }
    std::string Board() {
        std::string tiles;
        for (const match3::Tile* tile : Api().BoardTiles())
            tiles += tile->Pos.ToString() + std::to_string(tile->ColorId) + " ";
        return tiles;
    }

    LogLines log;
    TempFolder user;
    engine::Stage stage{{.width = 270, .height = 480, .hidden = true}};
    app::GameHost game{{.content = BUILD_DIR "/content", .user = user.path, .silent = true, .firstLevel = 3}};
};

TEST_F(LevelOnScreen, ShowsEachTileWhereItIs) {
    ExpectTilesInTheirCells();
    for (int move = 0; move < 4; ++move) {
        PlayBestMove();
        Rest();
        ExpectTilesInTheirCells();
    }
}

TEST_F(LevelOnScreen, AnUndoBringsTheOldBoardBack) {
    const std::string before = Board();
    PlayBestMove();
    Rest();
    EXPECT_NE(Board(), before);
    ASSERT_TRUE(
        Round().TryTriggerInputAction(std::make_shared<match3::PlainAction>(match3::InputActionId::RevertTurnBoost)));
    Rest();
    EXPECT_EQ(Board(), before);
    ExpectTilesInTheirCells();
}

// All boost tiles, each with each.
struct Combos : LevelOnScreen, testing::WithParamInterface<std::pair<int, int>> {
    static std::vector<std::pair<int, int>> All() {
        std::vector<std::pair<int, int>> pairs;
        for (int first = MechId::LINE; first <= MechId::CAT_BOMB; ++first)
            for (int second = first; second <= MechId::CAT_BOMB; ++second) pairs.emplace_back(first, second);
        return pairs;
    }
    void Put(const GridCell& pos, int mechId) {
        match3::BoardCell* cell = Api().GetBoardCell(pos);
        Api().AddCellLockWithInstability(cell);
        Api().KillTile(cell->fixedTile, true, true);
        match3::Tile* tile = Round().FindMech<match3::IMagicTimeBlowTileMech>(mechId)->CreateTileForMagicTime();
        Api().AddTileOnBoard(tile);
        Api().FixTileInCell(tile, cell, true);
        Api().RemoveCellLockWithInstability(cell);
    }
};

TEST_P(Combos, AreShownToTheirEnd) {
    const GridCell from(3, 2), to(3, 3);
    Put(from, GetParam().first);
    Put(to, GetParam().second);
    Rest();
    ExpectTilesInTheirCells();
    ASSERT_TRUE(Api().InputMech->TryTriggerNearbyPosAction(from, to));
    Rest();
    ExpectTilesInTheirCells();
}
INSTANTIATE_TEST_SUITE_P(AllPairs, Combos, testing::ValuesIn(Combos::All()));

TEST_F(LevelOnScreen, CanBePutAwayWhileTilesFall) {
    PlayBestMove();
    Run(0.5f);
    Match3Scene::Instance()->Deactivate();
    Run(3);
    EXPECT_THAT(log, testing::Not(testing::Contains(testing::StartsWith("X"))));
}

}  // namespace

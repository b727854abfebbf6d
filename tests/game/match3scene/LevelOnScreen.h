/*
 * Gives the scene's tests a game that already has a level on its screen. The constructor runs the
 * game until it is playing and lets some seconds pass, after which a test acts through the hand or
 * the model and compares the views with the model. A round can be ended directly or by leaving the
 * scene, and in both cases the board's layers must be empty afterwards.
 */
#pragma once
#include <gmock/gmock.h>

#include "Places.h"
#include "game/match3scene/TestGame.h"
#include "level/LevelFile.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/input/InputMech.h"
#include "match3/mechs/match/MatchMech.h"

namespace game::match3scene {

using match3::GridCell;

inline void ExpectEmptyBoard() {
    // Goes through all siblings of the tile layer. The message may ask for the first child, since
    // it is put together only if the check fails and there is one.
    for (const engine::Object* layer : Match3Scene::Instance()->boardLayers.tile->Parent()->Children())
        EXPECT_EQ(layer->Children().size(), 0) << layer->name << " still has " << layer->Children()[0]->name;
}

// Ends the round, which gives back all that it has shown.
inline void ClearBoard() {
    Match3Scene::Instance()->RoundView().Clear();
    ExpectEmptyBoard();
}

// A game with a level on its screen.
struct LevelOnScreen : testing::Test, TestGame {
    explicit LevelOnScreen(const std::string& text = {}, float seconds = 2, int number = 3)
        : LevelOnScreen(::app::FirstLevel{.number = number, .text = text}, seconds) {}
    // As the waiting is done here, members of derived fixtures can already read the round in their
    // initializers.
    explicit LevelOnScreen(const ::app::FirstLevel& first, float seconds = 2) : TestGame(first) {
        RunUntil([this] { return game.IsPlaying(); });
        Pass(seconds);
    }
    // Holds only for the present size of the window and must be asked again after a change.
    static engine::Vec2 PlaceOf(const GridCell& cell) {
        return Match3Scene::Instance()->boardCamera->WorldToScreen(BoardView::GetCenterPosition(cell).xy());
    }
    void TapCell(const GridCell& cell) {
        hand.PressAt(PlaceOf(cell));
        hand.Release();
    }
    // Needs a board at rest with a move left. It goes straight to the input mech, so no pointer is
    // involved, and it doesn't wait for the outcome.
    void PlayBestMove() {
        const auto moves = Api().MatchMech->GetBestAvailableMoves();
        ASSERT_FALSE(moves.empty());
        ASSERT_TRUE(Api().InputMech->TryTriggerNearbyPosAction(moves[0].leadCell->Pos(), moves[0].destCell->Pos()));
    }
    void PassTurn() { ASSERT_TRUE(Round().TryTriggerInputAction(match3::InputActionId::DbgEmptyTurn)); }
    void Put(const GridCell& pos, int mechId) {
        match3::BoardCell* cell = Api().GetBoardCell(pos);
        // The lock covers the time in which the cell is empty, so that no other tile falls into it
        // before the new one is fixed there. It must be released last.
        Api().AddCellLockWithInstability(cell);
        Api().KillTile(cell->fixedTile, true, true);
        match3::Tile* tile = Round().FindMech<match3::IMagicTimeBlowTileMech>(mechId)->CreateTileForMagicTime();
        Api().AddTileOnBoard(tile);
        Api().FixTileInCell(tile, cell, true);
        Api().RemoveCellLockWithInstability(cell);
    }
    // Each tile is seen in its cell, in its natural size.
    void ExpectTilesInTheirCells() {
        for (const match3::Tile* tile : Api().BoardTiles()) {
            TileView* view = TilesView::Instance()->GetTileViewByModel(tile);
            // Ends the check at a tile without a view, since the next lines use the view.
            ASSERT_TRUE(view) << tile->ToString();
            const engine::Vec2 place = view->Display().transform.WorldPosition().xy();
            const engine::Vec2 offset = place - BoardView::GetCenterPosition(tile->Pos).xy();
            EXPECT_LT(offset.Length(), 0.001f) << tile->ToString();
            EXPECT_EQ(view->Display().transform.Scale().x, 1) << tile->ToString();
        }
        EXPECT_THAT(log, testing::Not(testing::Contains(testing::StartsWith("X"))));
    }
    // Nothing of it stays on the board, and nothing comes later.
    void LeaveLevel() {
        Match3Scene::Instance()->Deactivate();
        // Two seconds let movements and timers that were already under way run out before the
        // layers are counted.
        Pass(2);
        ExpectEmptyBoard();
        EXPECT_THAT(log, testing::Not(testing::Contains(testing::StartsWith("X"))));
    }
    // Lists place and colour of each tile in the model's order. The kind of a tile isn't in it, so
    // a bomb reads like a simple tile of the same colour.
    std::string Board() {
        std::string tiles;
        for (const match3::Tile* tile : Api().BoardTiles())
            tiles += tile->Pos.ToString() + std::to_string(tile->ColorId) + " ";
        return tiles;
    }
};

// A game with the small level that shows one board element.
struct SampleOnScreen : LevelOnScreen {
    explicit SampleOnScreen(const std::string& element)
        : LevelOnScreen(ReadLevelFile(SourceDir() + "/content/samples/" + element + ".level")) {}
};

}  // namespace game::match3scene

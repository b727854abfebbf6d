/*
 * Strikes developer keys in a running level and checks what they do to the tiles, the turn count,
 * the round and the clock. The fixture turns debug mode on, sends key and pointer events, and
 * reads the outcome from the model. Tile keys work on the cell under the pointer, so a test points
 * first and strikes then. The last test goes without keys: it plays a round, takes its replay code
 * and lets a second game play that code to the same board.
 */
#include "core/log/Debug.h"
#include "engine/Clock.h"
#include "game/match3scene/LevelOnScreen.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "match3/core/MechId.h"
#include "match3/core/Replay.h"
#include "match3/mechs/boost/BoostId.h"
#include "match3/mechs/turn/TurnMech.h"

namespace {

using namespace game::match3scene;
using engine::Key;
using match3::MechId;

struct DebugKeys : LevelOnScreen {
    // The base is told to pass 0 seconds, so that the two seconds for the level to settle go by
    // here, with the debug flag already set.
    DebugKeys() : LevelOnScreen(std::string(), 0) {
        core::Debug::isDebugBuild = true;
        Pass(2);
    }
    void Feed(engine::InputEvent::Kind kind, Key key) { stage.frame.input.Feed({.kind = kind, .key = key}); }
    // A held key goes down before the stroke and comes up after it, so the stroke falls between
    // the two. Key::None sends no events for a held key.
    void Strike(Key key, Key held = Key::None) {
        if (held != Key::None) Feed(engine::InputEvent::Kind::KeyDown, held);
        hand.Strike(key);
        if (held != Key::None) Feed(engine::InputEvent::Kind::KeyUp, held);
        hand.Wait();
    }
    // The cell's middle goes through the board camera, so the place is right for the window as it
    // is at the time of the call.
    void PointAt(const GridCell& cell) {
        const engine::Vec2 place =
            Match3Scene::Instance()->boardCamera->WorldToScreen(BoardView::GetCenterPosition(cell).xy());
        stage.frame.input.Feed({.kind = engine::InputEvent::Kind::Move, .position = place});  // the mouse
    }
    // The cell must hold a fixed tile, since the pointer is followed without a test.
    const match3::Tile& TileAt(const GridCell& cell) { return *Api().GetBoardCell(cell)->fixedTile; }
    int TurnsLeft() { return Api().TurnMech->TurnsCountBalance().LeftCount(); }
};

TEST_F(DebugKeys, ChangeTheTileUnderThePointer) {
    const GridCell place(2, 2);
    PointAt(place);
    // Each row has the key, the key held with it and the mech that must own the tile afterwards.
    // The last row makes it a simple tile again for the colour test below.
    for (auto [key, shift, mechId] :
         std::initializer_list<std::tuple<char, Key, int>>{{'1', Key::LeftShift, MechId::LINE},
                                                           {'3', Key(0x400000E5), MechId::BOMB},
                                                           {'4', Key::LeftShift, MechId::COLOR_BOMB},
                                                           {'0', Key::LeftShift, MechId::SIMPLE_TILE}}) {
        Strike(Key(key), shift);
        Rest();
        EXPECT_EQ(TileAt(place).ParentMech->Id(), mechId) << key;
    }
    // The new colour must differ from the present one, or the check would pass without any change:
    // 1 asks for '2', and 2 or more asks for '1'.
    const int other = TileAt(place).ColorId == 1 ? 2 : 1;
    Strike(Key('0' + other));
    EXPECT_EQ(TileAt(place).ColorId, other);
    ExpectTilesInTheirCells();

    BoostMechView::CurrentInstance()->OnPlayerWantsToStartBoostUsage(match3::BoostId::WHIP);  // it holds no tile
    const int turns = TurnsLeft();
    Strike(Key('t'));
    Rest();
    EXPECT_EQ(TurnsLeft(), turns - 1);
}

TEST_F(DebugKeys, LeaveTheTilesToABoosterUntilItIsDone) {
    const GridCell from(0, 0), to(3, 4);
    BoostMechView::CurrentInstance()->OnPlayerWantsToStartBoostUsage(match3::BoostId::PAW);
    TapCell(from);
    TapCell(to);
    PointAt(from);
    Pass(0.8f);  // the other tile is on its way back
    // The key comes while the booster still moves tiles. Had it changed them then, a tile could
    // end up outside its cell, which the last check would show.
    Strike(Key('h'));
    Pass(2);
    Rest();
    ExpectTilesInTheirCells();
}

TEST_F(DebugKeys, BeginTheLevelAnewWithTheSameTilesOrOthers) {
    const std::string first = Board();
    const int turns = TurnsLeft();
    PlayBestMove();
    Pass(0.3f);
    // Struck 0.3 seconds after a move and without a Rest(), so the level begins anew without
    // waiting for the move to end.
    Strike(Key('r'));
    EXPECT_EQ(Board(), first);
    EXPECT_EQ(TurnsLeft(), turns);
    // A further move shows that the new round can also be played and that its views follow the
    // model.
    PlayBestMove();
    Rest();
    ExpectTilesInTheirCells();
    Strike(Key('r'), Key(0x400000E4));
    EXPECT_NE(Board(), first);
    PlayBestMove();
    Rest();
    ExpectTilesInTheirCells();
}

// Also once the level is won, when nothing else may change it.
TEST_F(DebugKeys, ChangeThePaceUntilTheLevelIsLeft) {
    const auto& clock = engine::Clock::Instance();
    for (const bool isWon : {false, true}) {
        if (isWon) {
            ASSERT_TRUE(Round().TryTriggerInputAction(match3::InputActionId::DbgWin));
            RunUntil([] { return engine::Hand::Find("LevelCompleteWindow") != nullptr; });
            const std::string board = Board();
            Strike(Key('r'), Key::LeftControl);
            EXPECT_EQ(Board(), board);
        }
        // Space alone goes a step slower and with shift a step faster: from 1 to 0.2, back to 1,
        // up to 4 and back to 1. The row ends at the pace it began with, so the second pass, after
        // the win, can expect the same numbers.
        for (auto [shift, pace] :
             {std::pair(Key::None, 0.2f), {Key::LeftShift, 1.f}, {Key::LeftShift, 4.f}, {Key::None, 1.f}}) {
            Strike(Key::Space, shift);
            EXPECT_EQ(clock.Scale(), pace);
        }
    }
}

// An empty TestBody makes the fixture a class that can be created, so a plain TEST can hold games
// as local variables and end them when it likes.
struct Watched final : LevelOnScreen {
    explicit Watched(const app::FirstLevel& first) : LevelOnScreen(first) {}
    void TestBody() override {}
};

// What a tester has copied shows the same on another device, whose player keeps everything.
TEST(ReplayCode, PlaysToTheSameLastBoard) {
    // Both outlive the block below, whose end destroys the first game before the second one
    // starts.
    std::string code, board;
    {
        Watched played({.number = 4, .seed = 11});
        // A line without a direction strikes its column.
        EXPECT_TRUE(played.Round().TryTriggerInputAction(
            std::make_shared<match3::DbgReplaceTileAction>(GridCell(2, 2), MechId::LINE, 1)));
        EXPECT_TRUE(played.Round().TryTriggerInputAction(
            std::make_shared<match3::CellAction>(match3::InputActionId::DbgHit, GridCell(2, 2))));
        played.Rest();
        for (int move = 0; move < 3; ++move) {
            played.PlayBestMove();
            played.Rest();
        }
        code = played.Round().GetEncodedReplay();
        board = played.Board();
    }
    auto replay = std::make_shared<match3::Replay>();
    ASSERT_EQ(match3::DecodeReplay(code, *replay), match3::ReplayDecodeError::None);
    Watched again({.replay = replay});
    // The player is held by reference and so read anew after the replay, while the lives are kept
    // as text from before it.
    const game::player::PlayerData& player = game::player::Player::Instance()->GetData();
    const std::string lives = ToJson(player.lives);
    // Playback ends when the recorded actions are used up, and what the last one set off may still
    // be moving, hence the Rest() before the boards are compared.
    again.RunUntil([&] { return !again.Round().IsReplayPlaybackMode(); });
    again.Rest();
    EXPECT_EQ(again.Board(), board);
    EXPECT_EQ(ToJson(player.lives), lives);
    EXPECT_FALSE(player.levels.isPlayingLevel);
    EXPECT_TRUE(player.levels.playingLevels.empty());
}

}  // namespace

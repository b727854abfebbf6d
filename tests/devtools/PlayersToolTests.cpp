/*
 * Uses the developers' tools inside the running game and checks what they change in the player's
 * data and in a level. Use does the common steps: it opens the tool if needed, fills its fields,
 * taps a button and gives the game time to react. Whether the panel has gone afterwards tells if
 * the input was accepted. Several tools lead to a new map, so the tests first wait until the old
 * one has gone; otherwise ReachMap could take it for the new one.
 */
#include <gtest/gtest.h>

#include <set>

#include "TempFolder.h"
#include "core/log/Debug.h"
#include "devtools/Walker.h"
#include "devtools/hud/FormWidget.h"
#include "engine/device/Outside.h"
#include "game/library/GameLibraryController.h"
#include "game/map/IMapGame.h"
#include "game/match3scene/Match3Scene.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/LevelController.h"
#include "match3/mechs/turn/TurnMech.h"

namespace {

using engine::Hand;
using game::match3scene::Match3Scene;
using game::player::Player;

struct ToolsInGame : testing::Test {
    using Fields = std::vector<std::pair<const char*, const char*>>;

    void Use(const std::string& group, const std::string& tool, const Fields& fields, const std::string& button) {
        // An open panel is used again with what its fields already hold, which some tests rely on.
        if (!Hand::Find(tool + "_hud")) walker.OpenTool(group, tool);
        for (auto& [field, text] : fields)
            Hand::Find(tool + "_hud")->Get<devtools::FormWidget>()->SetField(field, text);
        hand.Wait();
        hand.Tap(tool + "_hud/" + button);
        hand.Wait();
    }
    const game::player::PlayerData& Data() { return Player::Instance()->GetData(); }
    static int TurnsLeft() {
        return Match3Scene::Instance()->LevelRound()->MechApi()->TurnMech->TurnsCountBalance().LeftCount();
    }
    static bool IsReplaying() {
        auto* scene = Match3Scene::Instance();
        return scene && scene->IsActive() && scene->LevelRound()->IsReplayPlaybackMode();
    }

    TempFolder folder;
    devwalk::Walker walker{folder.path, hud::Screens(540).front()};
    // Refers into the walker, so it must be declared after it.
    Hand& hand = walker.player.hand;
};

TEST_F(ToolsInGame, ChangeWhatThePlayerHas) {
    const int before = Data().timeHack;
    // The flag is global and is restored below. A failed EXPECT goes on to that line, while an
    // ASSERT in between would skip it.
    const bool wasDevelopment = std::exchange(core::Debug::isDebugBuild, true);
    // One unreadable field refuses the whole form: the valid hour isn't applied and the panel
    // stays open.
    Use("Player", "TimeHack", {{"Hours", "1"}, {"Minutes", "soon"}}, "Apply");
    EXPECT_EQ(Data().timeHack, before) << "neither, or both";
    EXPECT_TRUE(Hand::Find("TimeHack_hud"));
    Use("Player", "TimeHack", {{"Minutes", "30"}}, "Apply");
    // The hour typed before is still in the open panel, so 3600 and 1800 seconds add up to 5400.
    EXPECT_EQ(Data().timeHack, before + 5400);
    EXPECT_FALSE(Hand::Find("TimeHack_hud"));
    // Two thousand million hours are 7.2 million million seconds, far beyond 32 bits. The value
    // has to stop at a limit, since wrapping around could make it positive.
    Use("Player", "TimeHack", {{"Hours", "2000000000"}}, "Subtract");
    EXPECT_LT(Data().timeHack, 0) << "as far as it goes, not around";
    core::Debug::isDebugBuild = wasDevelopment;

    Use("Levels", "Level", {{"Levels won", "0"}}, "Set level");
    EXPECT_TRUE(Hand::Find("Level_hud"));
    Use("Levels", "Level", {{"Levels won", "20"}, {"Stars each", "5"}}, "Set level");
    walker.player.stage.RunUntil([] { return game::map::IMapGame::Instance() == nullptr; });
    walker.player.ReachMap();
    // Five stars asked for become three, the most a level has here. With 20 levels won the current
    // one is the 21st.
    EXPECT_EQ(Data().levels.stars, std::vector<uint32_t>(20, 3));
    EXPECT_EQ(Player::Instance()->Levels()->CurrentLevelOrder(), 21);
}

TEST_F(ToolsInGame, TellWhichTablesHaveCome) {
    walker.OpenTool("Log", "Console");
    hand.Tap("Console_hud/Minimize");
    walker.player.game.TryReloadGame({});
    walker.player.stage.RunUntil([] { return game::map::IMapGame::Instance() == nullptr; });
    walker.player.ReachMap();
    EXPECT_EQ(hand.Read("Bar/Version"), game::library::GameLibraryController::GetCurrentVersionForShow());
    EXPECT_EQ(hand.Read("Bar/State"), "main | cache ✓");
}

TEST_F(ToolsInGame, LeadFromALevelToAnyOther) {
    walker.StartLevel();
    Use("Levels", "Level", {{"Play level", "3"}}, "Start level");
    hand.WaitUntil([] { return Hand::Find("StartLevelWindow/Play") != nullptr; });
    hand.Wait(1);
    hand.Tap("StartLevelWindow/Play");
    const auto numberPlayed = [] {
        const auto* scene = Match3Scene::Instance();
        // Gives 0 while there is no scene or its round is still loading, so the wait can't end too
        // early.
        return scene && scene->LevelRoundIsLoaded() ? scene->TargetLevelLibItem().pointId : 0;
    };
    hand.WaitUntil([&] { return numberPlayed() == 3; }, 20);
    // Used from within a level this time, and it must still lead out to the map.
    Use("Levels", "Level", {{"Levels won", "20"}}, "Set level");
    walker.player.stage.RunUntil([] { return game::map::IMapGame::Instance() == nullptr; });
    walker.player.ReachMap();
    EXPECT_EQ(Player::Instance()->Levels()->CurrentLevelOrder(), 21);
}

TEST_F(ToolsInGame, PlayARoundAgainByItsCode) {
    walker.StartLevel();
    Use("Levels", "AddTurns", {{"Turns", "1000"}}, "Subtract");
    // However much is subtracted, one turn remains, so the round goes on.
    EXPECT_EQ(TurnsLeft(), 1);
    Use("Levels", "Replay", {}, "Play");
    EXPECT_TRUE(Hand::Find("Replay_hud")) << "only on the map";
    Use("Levels", "Replay", {}, "Get replay");
    Use("Levels", "Replay", {}, "Copy");
    const std::string code = engine::Outside::Instance()->clipboard->Text();
    EXPECT_TRUE(code.starts_with("R"));
    game::match3scene::ILevelGame::Instance()->OnMatch3ScreenDone();
    walker.player.ReachMap();

    // Taken before the replay and compared at the end, as watching one must not change the lives.
    const std::string lives = ToJson(Data().lives);
    // A set drops repeated texts, so a size of 3 proves that an empty clipboard, a wrong first
    // letter and a bad rest after the R each get an answer of their own.
    std::set<std::string> answers;
    for (const char* copied : {"", "X123", "R123"}) {
        engine::Outside::Instance()->clipboard->Copy(copied);
        Use("Levels", "Replay", {}, "Paste");
        answers.insert(hand.Read("Replay_hud/Message"));
    }
    EXPECT_EQ(answers.size(), 3);
    engine::Outside::Instance()->clipboard->Copy(code);
    Use("Levels", "Replay", {}, "Paste");
    EXPECT_TRUE(hand.Read("Replay_hud/Message").starts_with("level:1, ")) << hand.Read("Replay_hud/Message");
    Use("Levels", "Replay", {}, "Play");
    hand.WaitUntil([] { return Hand::Find("StartLevelWindow") != nullptr; });
    hand.Wait(1);
    EXPECT_EQ(hand.Read("StartLevelWindow/Play"), "Replay");
    hand.Tap("StartLevelWindow/Play");
    hand.WaitUntil(IsReplaying);
    // The beginning has to be awaited first: before it, not replaying is true as well and this
    // wait would end at once.
    hand.WaitUntil([] { return !IsReplaying(); });
    // The same single turn is left as in the round itself, so the turns taken off by the tool are
    // part of the replay.
    EXPECT_EQ(TurnsLeft(), 1);
    EXPECT_EQ(ToJson(Data().lives), lives);
}

}  // namespace

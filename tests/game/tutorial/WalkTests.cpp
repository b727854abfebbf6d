/*
 * Walks through the tutorial steps of the game's own table as a player would, while something gets
 * in the way. A Walker runs the game in a fresh folder; its Walk takes the head of a chain and a
 * function that is called with the id of a step, and gives back what became of the steps. The
 * disturbance under test happens inside that function: the screen turns, the network goes, the
 * player skips or simply plays on. Step ids written here are rows of the real table and have to
 * follow it.
 */
#include <gtest/gtest.h>

#include "TempFolder.h"
#include "engine/device/OnlineStatus.h"
#include "game/assets/DownloadDispatcher.h"
#include "game/match3scene/ILevelGame.h"
#include "game/match3scene/Match3Scene.h"
#include "game/player/Player.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/turn/TurnMech.h"
#include "tutorial/Walker.h"

namespace {

using tutorial::Visit;
using tutorial::Walker;

// A new row of the table needs nothing here.
TEST(TutorialWalk, EachStepIsReachedAndDoneAlsoWhileTheScreenTurns) {
    TempFolder user;
    Walker walker(user.path, 270, 480);
    for (const auto& head : Walker::Heads()) {
        // The screen turns at each step, so hand and target have to find each other again in the
        // new layout before the step is answered.
        const auto visits = walker.Walk(head, [&](int) { walker.Turn(); });
        for (const Visit& visit : visits) {
            EXPECT_TRUE(visit.isReached) << "step " << visit.id << " never comes";
            EXPECT_TRUE(visit.isDone) << "step " << visit.id << " doesn't end by what its hand shows";
        }
        // Asked for the head alone, as the record keeps only the first step of a chain.
        EXPECT_TRUE(Walker::IsClosed(head)) << "the steps from " << head->id << " on would come again";
    }
}

TEST(TutorialWalk, TheFirstLessonIsDoneWhileTheWindowGrows) {
    TempFolder user;
    Walker walker(user.path, 480, 270);
    // Lives outside the function below, so the window keeps growing after that has returned, while
    // the step is being answered.
    Subscription growing;
    const auto visits = walker.Walk(game::library::TutorialStepLibrary::Instance()->GetItem(1), [&](int) {
        growing = engine::Frame::Instance().onInput.Add([&walker] {
            const auto size = walker.stage.window.Size();
            // Two wider and one higher with each input frame: from 480x270 it takes 240 of them to
            // reach 960x510, where it stops.
            if (size.x < 960) walker.stage.window.SetSize(static_cast<int>(size.x) + 2, static_cast<int>(size.y) + 1);
        });
        walker.hand.Wait(1);
    });
    for (const Visit& visit : visits) EXPECT_TRUE(visit.isDone) << visit.id;
}

// A download brings a button that moves the wheel's, which goes while there is no network.
TEST(TutorialWalk, AStepOfTheMapFollowsItsButtonAndLeavesTheMapFreeWithoutIt) {
    constexpr int Wheel = 56;
    TempFolder user;
    Walker walker(user.path, 270, 480);
    auto& teacher = *game::tutorial::TutorialController::Instance();
    const auto visits = walker.Walk(game::library::TutorialStepLibrary::Instance()->GetItem(Wheel), [&](int id) {
        // The function is called for other steps too, but only the one at the wheel has a button
        // that depends on the network.
        if (id != Wheel) return;
        engine::OnlineStatus::Instance()->Force(false);
        walker.hand.WaitUntil([&] { return !teacher.IsShown(); }, 2);
        engine::OnlineStatus::Instance()->Force(true);
        walker.hand.WaitUntil([&] { return teacher.IsShown(); });
        // A small download is enough to bring the update button, which pushes the wheel's aside.
        // The hand has to follow, or the answer goes to the old place.
        game::assets::AssetsDownloadDispatcher::Instance()->AddAsset({.id = 1, .file = {.size = 1}});
        walker.hand.WaitUntil([] { return engine::Hand::Find("BundleUpdatePanelVertical") != nullptr; });
        walker.hand.Wait(0.1f);
    });
    EXPECT_TRUE(visits.front().isDone) << "the hand shows where the button was";
}

// What the cat says of something new on the board holds nobody up.
TEST(TutorialWalk, WhoPlaysOnWhileTheCatSpeaksLosesNoSwap) {
    using game::match3scene::BoardView, game::match3scene::Match3Scene;
    TempFolder user;
    Walker walker(user.path, 270, 480);
    // Looked up by its trigger, so the test doesn't depend on the id of the row.
    const auto chests = game::library::TutorialStepLibrary::Instance()->FindItemByTrigger(
        game::shared::TutorialTrigger::Match3UsualLevelStarted, "21");
    walker.Walk(chests, [&](int) {
        const auto& round = *Match3Scene::Instance()->LevelRound()->MechApi();
        const auto placeOf = [](const match3::BoardCell* cell) {
            // From the cell to the centre of its place in the world, and from there through the
            // board's camera to the point where a finger would touch it.
            return Match3Scene::Instance()->boardCamera->WorldToScreen(BoardView::GetCenterPosition(cell->Pos()).xy());
        };
        // Uses at() so that a board without moves ends the test with an exception instead of
        // reading past the list.
        const auto move = round.MatchMech->GetBestAvailableMoves().at(0);
        const int turns = round.TurnMech->TurnsCountBalance().LeftCount();
        walker.hand.PressAt(placeOf(move.leadCell));
        walker.hand.Wait();
        walker.hand.MoveTo(placeOf(move.destCell), 0.2f);
        walker.hand.Release();
        walker.hand.Wait(1);
        // Exactly one turn less: the swap was accepted although the cat was still speaking, and it
        // wasn't counted twice.
        EXPECT_EQ(round.TurnMech->TurnsCountBalance().LeftCount(), turns - 1);
        EXPECT_FALSE(game::tutorial::TutorialController::Instance()->IsPlaying());
    });
}

TEST(TutorialWalk, LessonsForBoostersWaitUntilTheStartBoostersHaveLanded) {
    TempFolder user;
    Walker walker(user.path, 270, 480);
    // Has to be set before the first walk, because the levels are started with these boosters.
    walker.startBoosts = game::library::BoostLibrary::Instance()->GetStartBoostItems();
    for (const int lesson : {30, 32, 35, 37})
        for (const Visit& visit :
             walker.Walk(game::library::TutorialStepLibrary::Instance()->GetItem(lesson), [](int) {}))
            EXPECT_TRUE(visit.isDone) << visit.id;
}

TEST(TutorialWalk, WhoSkipsTheFirstLessonGetsHints) {
    using namespace game::match3scene;
    TempFolder user;
    Walker walker(user.path, 270, 480);
    // A hint shows itself by moving the tile's content away from its rest position, while the tile
    // stays in its cell. Shifts up to 0.05 don't count.
    const auto swings = [](const match3::Tile* tile) {
        auto& content = TilesView::Instance()->GetTileViewByModel(tile)->ContentDisplay();
        return content.transform.Position().xy().Length() > 0.05f;
    };
    walker.Walk(game::library::TutorialStepLibrary::Instance()->GetItem(1), [&](int) {
        walker.hand.Wait(4);  // a hint would have come by now
        // Skips the lesson. Hints were held back while it was playing, and now one has to come
        // within four seconds.
        walker.hand.Strike(engine::Key::Escape);
        const auto& tiles = Match3Scene::Instance()->LevelRound()->MechApi()->BoardTiles();
        walker.hand.WaitUntil([&] { return std::ranges::any_of(tiles, swings); }, 4);
    });
}

TEST(TutorialWalk, TheCatBesideTheBoardIsAwayOnlyWhileItSpeaksOnTheBoard) {
    TempFolder user;
    Walker walker(user.path, 270, 480);
    auto& hand = walker.hand;
    const auto tap = [&] {
        hand.PressAt({3, 240});
        hand.Wait();
        hand.Release();
    };
    // The ways in which the cat may stop speaking on the board. After each one the cat beside the
    // board must be back.
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"a touch", tap},
        {"a touch after a turn", [&] { walker.Turn(), tap(), walker.Turn(); }},
        {"the back key", [&] { hand.Strike(engine::Key::Escape); }},
        {"another level", [&] {
             walker.GoToMap();
             game::match3scene::ILevelGame::Instance()->TryStartLevel(
                 {.level = game::library::LevelLibrary::Instance()->LevelsByOrder()[1]});
             hand.WaitUntil([] { return engine::Hand::Find("LevelProfilePanelVertical") != nullptr; }, 60);
         }}};
    // The panel stays in the scene while the cat is away and is only scaled flat, so looking for
    // the object alone would not tell.
    const auto isThere = [] {
        return engine::Hand::Find("LevelProfilePanelVertical/Body")->transform.Scale().y > 0.5f;
    };
    const auto chests = game::library::TutorialStepLibrary::Instance()->FindItemByTrigger(
        game::shared::TutorialTrigger::Match3UsualLevelStarted, "21");
    for (const auto& [what, end] : ends) {
        SCOPED_TRACE(what);
        // The binding gets its own capture, as not every compiler takes a structured binding
        // through a plain [&].
        walker.Walk(chests, [&, &end = end](int) {
            EXPECT_FALSE(isThere());
            end();
            hand.Wait(1);
            EXPECT_TRUE(isThere());
        });
    }
}

TEST(TutorialWalk, TheCatOfTheMapOrOfAWindowIsAwayWhileItSpeaksThere) {
    TempFolder user;
    Walker walker(user.path, 270, 480);
    const auto isThere = [](const char* cat) { return engine::Hand::Find(cat) != nullptr; };
    constexpr const char *OnMap = "MapPointer/Walker/Cat", *AtWindow = "SetUserNameWindow/Cat";
    const auto& steps = *game::library::TutorialStepLibrary::Instance();
    for (const int id : {22, 60}) {
        walker.Walk(steps.GetItem(id), [&](int) {
            // Neither cat may be there while the step speaks, whichever of the two places it
            // belongs to.
            EXPECT_FALSE(isThere(OnMap) || isThere(AtWindow)) << id;
            // Only step 60 has the window's cat, which must come back as soon as the step is
            // skipped. The map's cat is looked for after both.
            if (id != 60) return;
            walker.hand.Strike(engine::Key::Escape);
            walker.hand.Wait();
            EXPECT_TRUE(isThere(AtWindow));
        });
        walker.GoToMap();
        EXPECT_TRUE(isThere(OnMap)) << id;
    }
}

TEST(TutorialWalk, TheBackKeyEndsNoStepForGoodWhoseButtonHasGone) {
    TempFolder user;
    Walker walker(user.path, 270, 480);
    const auto wheel = game::library::TutorialStepLibrary::Instance()->GetItem(56);
    const auto& teacher = *game::tutorial::TutorialController::Instance();
    walker.Walk(wheel, [&](int id) {
        if (id != wheel->id) return;
        engine::OnlineStatus::Instance()->Force(false);
        walker.hand.WaitUntil([&] { return !teacher.IsShown(); }, 2);
        // The step still plays but is hidden, as its button went with the network. The key must
        // not close something that the player can't see.
        walker.hand.Strike(engine::Key::Escape);
        engine::OnlineStatus::Instance()->Force(true);
        EXPECT_FALSE(Walker::IsClosed(wheel));
        // Coming to the map anew has to bring the step again, which shows that it was not lost.
        walker.GoToMap();
        walker.hand.WaitUntil([&] { return teacher.IsShown(); });
    });
}

// The server has a present for the second visit. What belongs to the map stays there.
TEST(TutorialWalk, WhoComesBackTakesTheGiftAndIsLedToTheNextLevel) {
    TempFolder user;
    {
        // The first visit ends with this block, before the second Walker opens the same folder and
        // goes on from what was kept there.
        Walker before(user.path, 270, 480);
        game::player::Player::Instance()->SetLevel(1, 3);
        before.hand.Wait();
    }
    Walker now(user.path, 270, 480);
    auto& teacher = *game::tutorial::TutorialController::Instance();
    now.hand.WaitUntil([] { return engine::Hand::Find("AdminDropWindow/Take") != nullptr; });
    // The gift's window is open, so the next step has to wait behind it for the whole time.
    now.hand.Wait(3);
    EXPECT_FALSE(teacher.IsShown());
    now.hand.Tap("AdminDropWindow/Take");
    now.hand.WaitUntil([&] { return teacher.IsShown(); });
    // Stops here if another step came up, since the answer below would then lead somewhere else.
    ASSERT_EQ(teacher.PlayingStep()->id, 12);
    now.hand.Wait(0.5f);
    now.Answer();
    now.hand.WaitUntil([] { return engine::Hand::Find("StartLevelWindow/Play") != nullptr; });
}

}  // namespace

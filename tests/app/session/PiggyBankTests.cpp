/*
 * Wins one level in a hidden game and compares the jar of the piggy offer with the turns that were
 * left. The test sets up the folder, the stage and the session itself. Then each step prepares the
 * next: the offer becomes active online, the level is loaded offline, its turns are read, and the
 * win is triggered.
 */
#include <gtest/gtest.h>

#include "Places.h"
#include "TempFolder.h"
#include "app/session/Session.h"
#include "app/session/Visit.h"
#include "engine/Stage.h"
#include "engine/device/OnlineStatus.h"
#include "game/match3scene/Match3Scene.h"
#include "game/meta/offers/PiggySpecialOfferController.h"
#include "game/meta/offers/SpecialOffersController.h"
#include "game/player/Player.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/turn/TurnMech.h"

namespace {

using game::match3scene::Match3Scene;
using game::meta::PiggySpecialOfferController;

// From the moment of the win on, before anything of it is shown: the game may end there.
TEST(PiggyBank, GetsKeysForTheTurnsThatAWonLevelHasLeft) {
    // Destruction runs in reverse order, so the session ends before the stage and before the
    // folder whose path it was given.
    TempFolder device;
    engine::Stage stage({.width = 270, .height = 480, .hidden = true});
    app::Session game({.content = BuildDir() + "/content", .user = device.path, .silent = true, .locale = "en"},
                      {.playsAtOnce = true});
    stage.RunUntil([&] { return game.IsPlaying(); });
    PutGiftsAside();
    // Looks the offer up at each call, so no pointer to it is kept while the level is played.
    const auto jar = [] {
        return game::meta::SpecialOffersController::Instance()->GetOffer<PiggySpecialOfferController>();
    };
    game::player::Player::Instance()->SetLevel(15, 3);
    engine::OnlineStatus::Instance()->Force(true);
    stage.RunUntil([&] { return jar()->IsActive(); });
    engine::OnlineStatus::Instance()->Force(false);

    game::match3scene::ILevelGame::Instance()->TryStartLevel(
        {.level = game::library::LevelLibrary::Instance()->LevelsByOrder()[16]});
    stage.RunUntil([] { return Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded(); });
    match3::LevelRound& round = *Match3Scene::Instance()->LevelRound();
    const int left = round.MechApi()->TurnMech->TurnsCountBalance().LeftCount();
    // With no turns left both sides of the last check could be 0, and it would prove nothing.
    ASSERT_GT(left, 0);
    round.TryTriggerInputAction(match3::InputActionId::DbgWin);
    stage.RunUntil([&] { return round.MechApi()->FinishMech->listener == nullptr; });
    // For example, 5 turns left and a coef of 3 must give 15.
    EXPECT_EQ(jar()->CollectedBowCount(), left * jar()->CurrentMainBankItem()->coef);
}

}  // namespace

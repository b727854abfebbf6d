/*
 * Brings a game to the point where the piggy offer is active and checks two things from there:
 * what a won level puts into the jar, and that packs don't share pictures. The fixture does the
 * part common to both tests, and the tests then reach the offers, the player and the level through
 * the same singletons. The steps rely on order, since a level is loaded before its turns are read,
 * and these are read before the win.
 */
#include <gtest/gtest.h>

#include <set>

#include "app/session/Visit.h"
#include "engine/device/OnlineStatus.h"
#include "game/match3scene/Match3Scene.h"
#include "game/meta/offers/PiggySpecialOfferController.h"
#include "game/meta/offers/SpecialOffersController.h"
#include "game/player/Player.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/turn/TurnMech.h"

namespace {

using game::match3scene::Match3Scene;
using game::meta::SpecialOffersController;
using game::shared::BankType;

// Phone is a base, so its stage and game are there before the constructor body uses them.
struct OffersOnTheMap : testing::Test, Phone {
    OffersOnTheMap() {
        stage.RunUntil([&] { return game.IsPlaying(); });
        PutGiftsAside();
        game::player::Player::Instance()->SetLevel(15, 3);
        engine::OnlineStatus::Instance()->Force(true);
        stage.RunUntil([&] { return Offer(BankType::Piggy).IsActive(); });
        // The device is online just while the offer is awaited; the test bodies begin offline.
        engine::OnlineStatus::Instance()->Force(false);
    }
    static game::meta::SpecialOfferController& Offer(BankType type) {
        return *SpecialOffersController::Instance()->GetOffer(type);
    }
};

// From the moment of the win on, before anything of it is shown: the game may end there.
TEST_F(OffersOnTheMap, TheJarGetsKeysForTheTurnsThatAWonLevelHasLeft) {
    game::match3scene::ILevelGame::Instance()->TryStartLevel(
        {.level = game::library::LevelLibrary::Instance()->LevelsByOrder()[16]});
    stage.RunUntil([] { return Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded(); });
    match3::LevelRound& round = *Match3Scene::Instance()->LevelRound();
    // Read before the win is triggered, as the expected count is computed from it.
    const int left = round.MechApi()->TurnMech->TurnsCountBalance().LeftCount();
    ASSERT_GT(left, 0);
    round.TryTriggerInputAction(match3::InputActionId::DbgWin);
    // The cleared listener is the sign waited for, and the jar is read right after it, without
    // waiting for a window.
    stage.RunUntil([&] { return round.MechApi()->FinishMech->listener == nullptr; });
    const auto& jar = *SpecialOffersController::Instance()->GetOffer<game::meta::PiggySpecialOfferController>();
    // With 7 turns left and a coef of 2 the jar must hold 14. The total is compared, not the gain,
    // so the jar has to be empty before the win.
    EXPECT_EQ(jar.CollectedBowCount(), left * jar.CurrentMainBankItem()->coef);
}

// Another copy of the player may take the place of this one at any moment, also while pictures load.
TEST_F(OffersOnTheMap, EachPackWaitsForPicturesOfItsOwn) {
    // After each replacement 0 to 40 frames pass, so the next one meets the loading at different
    // stages: at once after 0 frames, two thirds of a second later after 40.
    for (int frames : {0, 1, 2, 3, 5, 40, 1}) {
        game::player::Player::Instance()->CreateFinalizationProcess()->Execute();
        for (int i = 0; i < frames; ++i) stage.Run(1 / 60.f);
    }
    std::set<std::shared_ptr<const engine::Sprite>> icons;
    for (int id : {312, 313, 311, 312}) {  // the pictures of 311, which came by itself, may be there already
        // The id is changed in place and no frame runs before the check, so the offer has to stop
        // being ready by the change alone.
        Offer(BankType::Single).Data().bankId = id;
        EXPECT_FALSE(Offer(BankType::Single).IsReadyToShow());
        stage.RunUntil([&] { return Offer(BankType::Single).IsReadyToShow(); });
        // The set owns the sprites. With bare addresses a freed sprite's place could be used
        // again, and two packs would count as one.
        icons.insert(Offer(BankType::Single).Factory()->GetSprite("icon.png"));
    }
    // 312 comes twice, so four rounds give at least three different sprites, and a fourth is
    // allowed if 312 was loaded anew.
    EXPECT_GE(icons.size(), 3u);
}

}  // namespace

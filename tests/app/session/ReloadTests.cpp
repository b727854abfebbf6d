/*
 * Checks what outlives a game that is made anew while the program runs, and what has to go with
 * it: open questions, error reports, objects in the world, the chosen language and the progress. A
 * reload is asked for by TryReloadGame or by a new locale and is carried out as frames run, so the
 * tests run a frame or more before they look for the map again. The fixture is a Phone itself,
 * which is why its stage, hand and game stand bare in the tests. Singletons such as the player are
 * fetched again after a reload, as the earlier instance goes with its game.
 */
#include <gtest/gtest.h>

#include <fstream>
#include <set>

#include "app/session/Visit.h"
#include "base/Text.h"
#include "core/log/DebugLogger.h"
#include "game/map/MapScene.h"
#include "game/match3scene/Match3Scene.h"
#include "game/player/Player.h"
#include "server/Faults.h"
#include "services/Outside.h"
#include "services/social/SocialService.h"
#include "ui/framework/WindowManager.h"
#include "ui/windows/gifts/RewardGetOverlay.h"
#include "ui/windows/profile/LanguageSettingsWindow.h"

namespace {

struct Reload : testing::Test, Phone {
    Reload() : Phone({.playsAtOnce = true}, true) {}

    // IsPlaying stands first, so the map is asked only once a game is there. One more frame runs
    // after that.
    void WaitForMap() {
        stage.RunUntil([&] { return game.IsPlaying() && game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
        stage.Run(1 / 60.f);
    }
    // The multiset sorts the names, so the order of creation doesn't matter, but it keeps
    // duplicates: an object left behind twice reads "A A B" instead of "A B".
    static std::string Objects() {
        std::multiset<std::string> names;
        for (const engine::Object* object : engine::World::Root().Children()) names.insert(object->name);
        return text::Join({names.begin(), names.end()}, " ");
    }
};

// Also one that was asked while the game was made.
TEST_F(Reload, LeavesTheQuestionsOfStandInsOpen) {
    // Each answer adds the question, the index of the button and a space, so the text shows both
    // what was answered and in which order.
    std::string heard;
    for (const char* title : {"Buy 10 coins?", "Watch an advert?"})
        services::Outside::Instance()->ask(
            title, {"Yes", "No"}, [&heard, title](int answer) { heard += title + std::to_string(answer) + " "; });
    WaitForMap();
    EXPECT_EQ(hand.Read("AskPanel/Title"), "Buy 10 coins?");
    hand.Strike(engine::Key::Escape);  // isn't for the game behind it
    EXPECT_FALSE(ui::WindowManager::Instance()->HasOpenedWindows());
    game.TryReloadGame({});
    stage.Run(1 / 60.f);
    // No wait for the map comes before this tap: the first question has to be answerable while the
    // game is still being made.
    hand.Tap("AskPanel/No");
    WaitForMap();
    hand.Tap("AskPanel/Yes");
    stage.Run(1 / 60.f);
    // "No" is the second button, hence 1, and "Yes" the first, hence 0.
    EXPECT_EQ(heard, "Buy 10 coins?1 Watch an advert?0 ");
    EXPECT_FALSE(hand.Find("AskPanel"));
}

TEST_F(Reload, KeepsTheReportsOfErrors) {
    // Asks for the logger on every call, so that the count is that of the moment and not one from
    // before the reload.
    const auto reports = [] { return core::DebugLogger::Instance()->ErrorMessages(); };
    core::DebugLogger::Instance()->CustomLog("a report", "test");
    game.TryReloadGame({});
    // The old player has to go first. With the second wait alone, the test would be content with
    // the player from before the reload.
    stage.RunUntil([] { return !game::player::Player::Instance(); });
    stage.RunUntil([] { return game::player::Player::Instance(); });
    ASSERT_EQ(reports().size(), 1u);
    EXPECT_EQ(reports()[0].errorMessage, "a report");
}

TEST_F(Reload, LeavesNothingBehindWhereverItComes) {
    WaitForMap();
    const std::string objects = Objects();
    for (const char* language : {"ru", "en"}) {
        game::player::Player::Instance()->Settings().SetLocale(language);
        stage.Run(1 / 60.f);
        // Nobody called TryReloadGame here: setting the locale is enough to end the running game
        // within a frame.
        EXPECT_FALSE(game.IsPlaying());
        WaitForMap();
        EXPECT_EQ(Objects(), objects);
        // The language is a plain char pointer, so one side is made a string to compare the
        // letters and not the addresses.
        EXPECT_EQ(hand.Read("GamePanelVertical/Play"), language == std::string("ru") ? "Уровень 1" : "Level 1");
    }
    game::match3scene::ILevelGame::Instance()->TryStartLevel(
        {.level = game::library::LevelLibrary::Instance()->LevelsByOrder()[1]});
    stage.RunUntil([] {
        auto* level = game::match3scene::Match3Scene::Instance();
        return level && level->LevelRoundIsLoaded();
    });
    // The first request cuts off a loaded level, the second comes 2 frames later, the third 9
    // frames after that. Then nothing but the wait for the map follows.
    for (int frames : {2, 9, 0}) {  // while it still begins, too
        game.TryReloadGame({});
        for (int i = 0; i < frames; ++i) stage.Run(1 / 60.f);
    }
    WaitForMap();
    EXPECT_EQ(Objects(), objects);
    for (const std::string& line : log) EXPECT_FALSE(line.starts_with("E") || line.starts_with("X")) << line;
}

TEST_F(Reload, EndsTheGameWhereItsFolderHasGone) {
    WaitForMap();
    std::filesystem::remove_all(device.path);
    // With a file at this path the folder can't simply be created again.
    std::ofstream(device.path) << "in the way";
    game.TryReloadGame({});
    stage.Run(1 / 60.f);
    // The frame above isn't expected to throw. The error has to come out of the frames in which
    // the new game is made.
    EXPECT_THROW(WaitForMap(), std::filesystem::filesystem_error);
}

TEST(ReloadElsewhere, EndsTheGameWhereItsContentHasGone) {
    // Both folders are declared before the phone, so they are still there when its game is
    // destroyed.
    const TempFolder device, disk;
    const std::filesystem::path content = disk.path / "content";
    // The game reads through a link, so the test can take the content away by removing the link
    // and the built files stay as they are.
    std::filesystem::create_directory_symlink(BuildDir() + "/content", content);
    HiddenGame phone(device.path, {}, {.width = 270, .height = 480, .content = content});
    phone.ReachMap();
    std::filesystem::remove(content);
    phone.game.TryReloadGame({});
    phone.stage.Run(1 / 60.f);
    EXPECT_THROW(phone.ReachMap(), std::filesystem::filesystem_error);
}

// All came with the game.
TEST_F(Reload, BringsAnotherLanguageWhereThereIsNoServer) {
    WaitForMap();
    PutGiftsAside();
    ui::OpenLanguageSettingsWindow();
    hand.Wait(1);
    hand.Tap("LanguageSettingsWindow/ru");
    stage.Run(1 / 60.f);
    WaitForMap();
    EXPECT_EQ(hand.Read("GamePanelVertical/Play"), "Уровень 1");
}

// The server's greeting, the store's review and the games account belong to the start of the program.
TEST(ReloadOnline, KeepsTheChosenLanguageWhateverTheServerSays) {
    // Activate fails the test if it is called at all. The other two do nothing, and Authenticate
    // leaves its callback unanswered.
    struct Account final : services::GameServices {
        void Activate(bool, bool) override { ADD_FAILURE(); }
        void Authenticate(std::function<void(bool, const std::string&)>) override {}
        void SignOut() override {}
    };
    const TempFolder device;
    OnlineGame phone(device.path, {.width = 270, .height = 480});
    phone.ReachMap();
    // Put in place after the first start, so its calls can come from the reload alone.
    const auto plugins = std::make_shared<engine::StandIn>();
    services::Outside::Instance()->plugins = plugins;
    services::Outside::Instance()->gameServices = std::make_shared<Account>();
    phone.server.Plan(devserver::ReadFault("initV2=english"));
    game::player::Player::Instance()->Settings().SetLocale("ru");
    // The old game has to be seen stopping, or the checks below could pass on the map that was
    // there before.
    phone.hand.WaitUntil([&] { return !phone.game.IsPlaying(); });
    phone.ReachMap();
    EXPECT_EQ(phone.hand.Read("GamePanelVertical/Play"), "Уровень 1");
    EXPECT_EQ(game::player::Player::Instance()->Settings().Locale(), "ru");
    EXPECT_EQ(std::ranges::count(plugins->calls, "ReviewDelegate.Initialize()"), 0);
}

// The comic of the next place still waits for the open window.
TEST_F(Reload, GoesOnBehindAPlaceThatWasWonButNotSeenYet) {
    using game::library::LevelLibrary;
    WaitForMap();
    PutGiftsAside();
    auto& player = *game::player::Player::Instance();
    // Levels up to 9 count as won, so the one played next is the tenth, the last of its place.
    // Winning it makes 11 the current one, which the end of the test expects.
    player.SetLevel(9, 3);
    game::match3scene::ILevelGame::Instance()->TryStartLevel({.level = LevelLibrary::Instance()->LevelsByOrder()[10]});
    WinLevel();
    hand.Tap("LevelCompleteWindow/Close");
    hand.WaitUntil([] { return engine::Hand::Find("ZoneRewardOverlay/Take") != nullptr; }, 60);
    hand.Wait(1);
    hand.Tap("ZoneRewardOverlay/Take");
    WaitForMap();
    EXPECT_TRUE(game::map::MapScene::Instance()->Comics().IsExpected());
    // This opens a window on the map while the comic is still expected, so the reload meets both
    // at once.
    game.TryPlayCertainLevel({.levelId = LevelLibrary::Instance()->LevelsByOrder()[11]->id});
    hand.Wait(3);
    EXPECT_TRUE(engine::Hand::Find("StartLevelWindow"));
    game.TryReloadGame({});
    stage.Run(1 / 60.f);
    WaitForMap();
    EXPECT_EQ(game::player::Player::Instance()->CurrentLevelOrder(), 11);
}

// Whoever waits for the darkness behind a reward to go would open the next window in a game that has gone.
TEST(GameEnd, OpensNothingBehindARewardThatJustGoes) {
    for (const bool reloads : {true, false}) {
        bool isTaken = false;
        // An optional lets the test end the whole game in the middle. The flag is declared before
        // it, as the callback holds a reference to it.
        std::optional<Phone> phone(std::in_place);
        phone->ReachMap();
        auto& reward = ui::ShowRewardGetOverlay({}, {}, [&] { isTaken = true; });
        phone->hand.Wait(1);
        reward.Hide();
        // Long enough for the overlay to begin to go, but short enough that its callback is still
        // due when the game ends.
        phone->stage.Run(0.05f);
        if (reloads) {
            phone->game.TryReloadGame({});
            phone->stage.Run(0.05f);
            phone->ReachMap();
        }
        phone.reset();
        EXPECT_FALSE(isTaken) << reloads;
    }
}

}  // namespace

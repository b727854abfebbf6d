/*
 * Plays the game as a user would, by taps, waits and restarts, and checks what the player owns
 * afterwards: levels, lives, money, boosters and daily gifts. Most tests start a GameRun on a
 * TempFolder, act on the game's singletons and then read the player's data or look for windows by
 * name. What must survive a restart is checked by ending one run and starting another on the same
 * folder, or on a copy taken while the first still ran. Tests about days use a clock of their own,
 * which they hand to the player and move by hand.
 */
#include <gtest/gtest.h>

#include <thread>

#include "Places.h"
#include "TempFolder.h"
#include "app/session/MapPopups.h"
#include "engine/device/AudioSource.h"
#include "engine/device/OnlineStatus.h"
#include "game/library/ControlLibrary.h"
#include "game/library/prompts/TutorialStepLibrary.h"
#include "game/map/IMapGame.h"
#include "game/map/MapScene.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"
#include "game/meta/ads/GameAdsController.h"
#include "game/meta/events/EventsController.h"
#include "game/meta/offers/SpecialOffersController.h"
#include "game/meta/profile/MyDataController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/LevelController.h"
#include "game/player/progress/TutorialController.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"
#include "game/player/sync/SyncManager.h"
#include "game/shared/ITutorial.h"
#include "game/shared/LevelsCacheInfo.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/score/ScoreMech.h"
#include "online/OnlineGame.h"
#include "services/purchases/Events.h"
#include "ui/framework/Panel.h"
#include "ui/framework/UiCanvas.h"
#include "ui/framework/WindowManager.h"
#include "ui/windows/screen/ComicsOverlay.h"

namespace {

using game::library::BoostLibrary;
using game::library::LevelLibrary;
using game::match3scene::Match3Scene;

// Serves as the default content of a run, and as the source from which one test builds a folder
// that lacks a file.
const std::filesystem::path shipped = BuildDir() + "/content";

// One run of the game on a device; a later one there finds what it has left.
struct GameRun : HiddenGame {
    // With a level above 0 the run starts in that level, and with the default of 0 the tests start
    // one themselves.
    explicit GameRun(const TempFolder& device, int level = 0, const std::filesystem::path& content = shipped)
        : HiddenGame(device.path, {},
                     {.width = 270,
                      .height = 480,
                      .first = {.number = level, .playsAtOnce = true},
                      .answers = {.store = "cancel"},
                      .content = content}) {
        // An AlertWindow ends the wait as well, so a start that brings an alert isn't awaited in
        // vain. The caller can't conclude from a finished constructor that a level is loaded.
        stage.RunUntil([&] { return game.IsPlaying() || engine::Hand::Find("AlertWindow"); });
    }
    // Returns as soon as the player's data no longer mark a level as being played. That is read
    // from the data and not from a window, so the celebration may still be going on.
    void Win() {
        Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(match3::InputActionId::DbgWin);
        stage.RunUntil([&] { return !player.GetData().levels.isPlayingLevel; });
    }
    // The empty result is a lost level. If the windows after it hand over a next level, it is
    // started at once; otherwise the callback does nothing.
    void Lose() {
        Level().FinishLevel({});
        Level().ShowAfterLevel({}, [](const auto& next) {
            if (next) Level().TryStartLevel(*next);
        });
    }
    static game::match3scene::ILevelGame& Level() { return *game::match3scene::ILevelGame::Instance(); }
    // The number is the index as it stands: level 1 is at index 1, with no one subtracted.
    static const auto& LevelItem(int number) { return LevelLibrary::Instance()->LevelsByOrder()[number]; }

    // Member initialisers run after the base constructor, so the player exists by then. It is
    // bound once and serves for the whole run.
    game::player::Player& player = *game::player::Player::Instance();
    game::player::LiveController& Lives() { return *player.Lives(); }
};

// All runs share one folder, and the inner blocks end each run before the next begins. The lives
// go from 5 after the win to 4 after the loss, and to 3 at the start that finds an unfinished
// level. The last run checks what the others have stored.
TEST(PlayerInTheGame, KeepsWhatWasWonAndPaysForWhatWasLostOrLeft) {
    TempFolder device;
    {
        GameRun run(device, 1);
        run.Win();
        EXPECT_EQ(run.Lives().Count(), 5);
    }
    {
        GameRun run(device, 2);
        run.Lose();
        EXPECT_EQ(run.Lives().Count(), 4);
    }
    { GameRun run(device, 2); }  // ended in the middle of the level
    GameRun run(device);
    EXPECT_EQ(run.Lives().Count(), 3);
    // Level 2 was lost once and left once, so it is still the current one.
    EXPECT_EQ(run.player.Levels()->CurrentLevelOrder(), 2);
    EXPECT_EQ(run.player.Levels()->GetStars(*GameRun::LevelItem(1)), 3);
}

// The first offer begins with level 9, a moment after its end.
TEST(PlayerInTheGame, IsAtTheServerAsSoonAsALevelHasEnded) {
    TempFolder device;
    OnlineGame phone(device.path, {.width = 270, .height = 480});
    phone.ReachMap();
    game::player::Player& player = *game::player::Player::Instance();
    player.SetLevel(8, 3);
    GameRun::Level().TryStartLevel({.level = GameRun::LevelItem(9)});
    phone.stage.RunUntil([] { return Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded(); });
    GameRun::Level().FinishLevel({true, 3});
    // Asked right after the level's end, before a frame has run, so the connection has to be
    // opened by FinishLevel itself.
    EXPECT_TRUE(game::player::SyncManager::IsOpenWhichStays()) << "nobody asks the server";
    phone.hand.Wait(3);
    const double later = engine::Clock::Instance().Time();
    // After the three seconds above, the data must be clean within five more by the engine's
    // clock: from 100 on, before 105.
    phone.stage.RunUntil([&] { return !player.Settings().IsDirty(); });
    EXPECT_LT(engine::Clock::Instance().Time(), later + 5);
}

// What the next start finds if the device ends the game now, without another word.
void CopyWhatIsStored(const TempFolder& device, const TempFolder& copy) {
    const auto settings = device.path / "settings";
    // A file ending in .latest counts as a write under way, and the loop gives way to other
    // threads until none is left. The folder must exist already, as directory_iterator throws
    // without it.
    const auto isOnItsWay = [](const auto& file) { return file.path().extension() == ".latest"; };
    while (std::ranges::any_of(std::filesystem::directory_iterator(settings), isOnItsWay)) std::this_thread::yield();
    // No option to overwrite is given, so copy fails if the target has such a file already. Each
    // target folder therefore serves for one copy.
    std::filesystem::copy(settings, copy.path / "settings", std::filesystem::copy_options::recursive);
}

// Each case wins level 1, lets some seconds pass, then pauses or quits, and starts a new run on a
// copy of what was stored by then. The five moments fall at different points of the celebration,
// and in two cases the prizes are disturbed as well.
TEST(PlayerInTheGame, KeepsAWinFromTheLastGoalOnHoweverTheGameIsLeft) {
    using Kind = engine::InputEvent::Kind;
    enum class Trouble { None, NeverRests, Throws };  // where the prizes should come
    struct Case {
        float seconds;
        Kind way;
        Trouble trouble = Trouble::None;
    };
    for (const auto& [seconds, way, trouble] : {Case{0, Kind::Pause},
                                                {2, Kind::Quit},
                                                {4, Kind::Pause},
                                                {6, Kind::Pause, Trouble::NeverRests},
                                                {7, Kind::Quit, Trouble::Throws}}) {
        SCOPED_TRACE(seconds);
        TempFolder device, left;
        {
            GameRun run(device, 1);
            run.stage.RunUntil([] { return Match3Scene::Instance()->LevelRoundIsLoaded(); });
            match3::LevelRound& round = *Match3Scene::Instance()->LevelRound();
            round.TryTriggerInputAction(match3::InputActionId::DbgWin);
            // Nothing here takes this instability back, so the round can't settle by itself, and
            // leaving must lead to the end window all the same.
            if (trouble == Trouble::NeverRests) round.MechApi()->AddInstability();
            // The exception comes from an action that the round itself runs, not from the test, so
            // it is the game that has to cope with it.
            if (trouble == Trouble::Throws)
                round.MechApi()->ScheduleAction(8000, [] { throw std::runtime_error("a mistake"); });
            run.hand.Wait(seconds);
            // The event is put straight into the frame's input and takes effect in the Wait below,
            // before anything is checked or copied.
            run.stage.frame.input.Feed({.kind = way, .on = true});
            run.hand.Wait();
            // Holds even for the case of 0 seconds: the prizes must be counted as soon as the game
            // is left, not when their show would have reached them. With trouble in the round no
            // such promise is made.
            if (trouble == Trouble::None) {
                const auto& prizes = round.MechApi()->ScoreMech->counts;  // chance chooses them
                EXPECT_GT(prizes.line + prizes.bomb + prizes.colorBomb + prizes.coin + prizes.catBomb, 0);
                const auto sources = engine::World::Root().GetAllInChildren<engine::AudioSource>();
                EXPECT_LE(std::ranges::count_if(sources, &engine::AudioSource::IsPlaying), 1) << "the music";
            }
            // Copied while the run is still alive, so nothing that its destructor may store can
            // help the next start.
            CopyWhatIsStored(device, left);
            // The waits add up, so the windows are looked at after 0.5 and after 6.5 seconds. The
            // end window has to stay, and no earlier overlay may come back over it.
            for (const float later : {0.5f, 6.f}) {
                run.hand.Wait(later);
                EXPECT_TRUE(engine::Hand::Find("LevelCompleteWindow"));
                for (const char* earlier : {"LevelCompleteOverlay", "MagicTimeOverlay"})
                    EXPECT_FALSE(engine::Hand::Find(earlier)) << earlier << " after " << later;
            }
        }
        GameRun run(left);
        // Current level 2 means that level 1 counts as won, and 5 lives mean that it didn't count
        // as left.
        EXPECT_EQ(run.player.Levels()->CurrentLevelOrder(), 2);
        EXPECT_EQ(run.Lives().Count(), 5);
    }
}

// A crash, say, or a battery that ends.
TEST(PlayerInTheGame, HasAWinAsEverWhereTheGameDiesWhileItIsCelebrated) {
    // Joins the parts of the data that a win can change into one text, so that two states compare
    // as strings. The data come by value, so clearing the two fields that may differ doesn't touch
    // the player.
    const auto holds = [](game::player::PlayerData data) {
        data.levels.keptWin = {};
        data.autoEventItem.currentPlayedLevel = 0;  // chance chooses the next one
        return ToJson(data.levels) + ToJson(data.lives) + ToJson(data.moneyData) + ToJson(data.boostData) +
               ToJson(data.chestData) + ToJson(data.statuesData) + ToJson(data.autoEventItem) +
               ToJson(data.specialOfferData);
    };
    // The first run fills left with a copy of the stored files and brought with the expected
    // state; the loop at the end reads both. The folders belong to the array and so outlive the
    // device on which the wins were played.
    struct Win {
        const char* name;
        uint32_t before;  // so many levels were won
        int levelId;
        int eventNumber = 0;
        TempFolder left = {};
        std::string brought = {};
    } wins[] = {{"the first", 0, 1},
                {"of a place's last level", 9, 10},
                {"once more", 12, 3},
                {"of a statue", 12, 1001},
                {"in the endless levels", 100, 7, 1}};
    {
        TempFolder device;
        // One run plays all the wins in turn, and SetLevel moves the player to the count that each
        // one needs, for example from 9 to 12 and later to 100.
        GameRun run(device);
        run.player.SetLevel(15, 3);
        engine::OnlineStatus::Instance()->Force(true);
        // The offer is made active before the wins, so that its data take part in the comparison
        // as well.
        const auto& jar = *game::meta::SpecialOffersController::Instance()->GetOffer(game::shared::BankType::Piggy);
        run.stage.RunUntil([&] { return jar.IsActive(); });
        engine::OnlineStatus::Instance()->Force({});
        for (Win& win : wins) {
            run.player.SetLevel(win.before, 1);
            game::meta::EventsController::Instance()->Tick();  // else they may look at it just as the win is stored
            run.Level().TryStartLevel(
                {.level = LevelLibrary::Instance()->GetItem(win.levelId), .eventNumber = win.eventNumber});
            // IsPlaying is true on the map too, where there may be no scene to ask. The second
            // lets the start take hold first.
            run.hand.Wait(1);
            run.hand.WaitUntil([&] { return run.game.IsPlaying() && Match3Scene::Instance()->LevelRoundIsLoaded(); });
            match3::LevelRound& round = *Match3Scene::Instance()->LevelRound();
            round.TryTriggerInputAction(match3::InputActionId::DbgWin);
            run.hand.Wait();
            // The copy is made one Wait after the win and before the skip, so it holds the state
            // of a game that dies in the celebration. What the same win brings when it is carried
            // through is noted just below.
            CopyWhatIsStored(device, win.left);
            round.TryTriggerInputAction(match3::InputActionId::Skip);
            win.brought = holds(run.player.GetData());
        }
    }
    for (const Win& win : wins) {
        // Two starts on the same folder: the first has to complete the win, and the second must
        // not add it again.
        for (const char* start : {"the next start", "a further one"}) {
            GameRun run(win.left);
            EXPECT_EQ(holds(run.player.GetData()), win.brought) << win.name << ", " << start;
            // The count that is shown must have caught up with the real one, as after a restart no
            // animation is left to do it.
            EXPECT_EQ(run.player.Money()->GetFakeHardCount(), run.player.Money()->GetHardCount()) << win.name;
        }
    }
}

TEST(PlayerInTheGame, SeesTheMostStarsThatALevelHasBrought) {
    TempFolder device;
    GameRun run(device);
    run.player.SetLevel(2, 3);
    // The same window is opened twice for a level with three stars: in debug mode it must not show
    // the third star, otherwise it must.
    for (const bool isTest : {true, false}) {
        run.game.TryPlayCertainLevel({.levelId = GameRun::LevelItem(1)->id, .debugMode = isTest});
        run.hand.Wait(1);
        EXPECT_EQ(engine::Hand::Find("StartLevelWindow/Star3") != nullptr, !isTest);
        // Closed at once, or the next round could find the star in the window of this one.
        ui::WindowManager::Instance()->CloseAllWindows(true);
    }
    run.Level().TryStartLevel({.level = GameRun::LevelItem(1)});
    run.stage.RunUntil([] { return Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded(); });
    // This win brings one star while three are stored already, and the rays have to appear
    // nevertheless.
    Match3Scene::Instance()->winStarCountForHack = 1;
    run.Win();
    run.stage.RunUntil([] { return engine::Hand::Find("LevelCompleteWindow/Rays") != nullptr; });
}

TEST(PlayerInTheGame, BuysLivesBeforeALevelStartsWithoutAny) {
    TempFolder device;
    GameRun run(device);
    // Takes all five lives, so the start below has to end at the window that sells them.
    run.Lives().ChangeLiveDatas(-5);
    const int keys = run.player.Money()->GetHardCount();
    run.Level().TryStartLevel({.level = GameRun::LevelItem(1)});
    run.hand.Wait(1);
    EXPECT_TRUE(run.game.IsPlaying()) << "the map";
    EXPECT_EQ(run.hand.Read("LivesBuyWindow/LivesCount"), "+5");
    EXPECT_EQ(run.hand.Read("LivesBuyWindow/Buy"), "Buy 60");
    EXPECT_TRUE(run.hand.Read("LivesBuyWindow/TimeLeft").starts_with("+1: "));

    engine::OnlineStatus::Instance()->Force(true);  // the shop opens
    // Sets the money to exactly 59, one short of the price: with 100 keys the change is -41. The
    // first tap must lead to the bank and bring no life.
    run.player.Money()->ChangeMoneyDatas(1, 59 - keys);
    run.hand.Tap("LivesBuyWindow/Buy");
    run.hand.Wait(1);
    EXPECT_EQ(run.Lives().Count(), 0);
    run.hand.Tap("BankWindow/Close");
    // The 60th key makes the price complete, so the second tap buys five lives and leaves 0 keys.
    run.player.Money()->ChangeMoneyDatas(1, 1);
    run.hand.Wait(2);
    run.hand.Tap("LivesBuyWindow/Buy");
    run.hand.Wait(1);
    EXPECT_EQ(run.Lives().Count(), 5);
    EXPECT_EQ(run.player.Money()->GetHardCount(), 0);
    EXPECT_FALSE(engine::Hand::Find("LivesBuyWindow"));
    run.Level().TryStartLevel({.level = GameRun::LevelItem(1)});
    // Asked without a wait, so the life has to be reserved in the call that starts the level.
    EXPECT_TRUE(run.Lives().HasReservedLife());
}

TEST(PlayerInTheGame, BuysLivesAfterTheLastWasLost) {
    TempFolder device;
    GameRun run(device, 1);
    // Leaves one life, which the loss takes, so the first tap on Play can't start the level and
    // leads to the shop for lives. After the purchase the same button works.
    run.Lives().ChangeLiveDatas(-4);
    run.Lose();
    for (const char* button : {"RestartLevelWindow/Play", "LivesBuyWindow/Buy", "RestartLevelWindow/Play"}) {
        run.stage.RunUntil([&] { return engine::Hand::Find(button) != nullptr; });
        // The button may be found while its window is still coming in, so two seconds pass before
        // the tap.
        run.hand.Wait(2);
        run.hand.Tap(button);
    }
    run.hand.Wait(0.1f);
    EXPECT_TRUE(run.Lives().HasReservedLife());
    // Still 5 with the level started: a life is reserved at the start and leaves the count later.
    EXPECT_EQ(run.Lives().Count(), 5);
}

TEST(PlayerInTheGame, GetsTheRewardOfAStatueOnce) {
    TempFolder device;
    GameRun run(device);
    const auto statue = game::library::StatueLibrary::Instance()->GetItem(1);
    // Wins the statue's first level in the player's data alone, without loading a scene. The level
    // must be set as the played one before FinishLevel, which gets no level of its own.
    run.player.Levels()->SetPlayingLevel(*LevelLibrary::Instance()->GetItem(statue->levels.front()));
    run.player.Levels()->FinishLevel({.isVictory = true, .starsAquaired = 3});
    const int before = run.player.Money()->GetHardCount();
    // Currency 1 is the one that GetHardCount counts, so the two can be added up.
    const int reward = game::player::Drops(statue->drop).GetMoneyDropByCurrencyId(1).value;
    auto openAndTap = [&](const char* button) {
        game::map::IMapGame::Instance()->OpenStatue(*statue, true);
        run.hand.Wait(1);
        run.hand.Tap(button);
        run.hand.Wait(2);
    };
    openAndTap("StatueDescriptionWindow/Get");
    // The reward is booked with the tap on Get, while the shown count stays behind until it is
    // taken. With 100 before and a reward of 10, the real count is 110 here and the shown one
    // still 100.
    EXPECT_EQ(run.player.Money()->GetHardCount(), before + reward) << "also if the game ends now";
    EXPECT_EQ(run.player.Money()->GetFakeHardCount(), before);
    run.hand.Tap("AllGoalCompleteOverlay/Take");
    run.hand.Wait(6);
    EXPECT_EQ(run.player.Money()->GetFakeHardCount(), before + reward);
    // Opened again, the statue shows the window without rewards, and neither count may grow a
    // second time.
    openAndTap("StatueDescriptionNoRewardsWindow/Close");
    EXPECT_FALSE(engine::Hand::Find("AllGoalCompleteOverlay/Take"));
    EXPECT_EQ(run.player.Money()->GetHardCount(), before + reward);
}

// The server's, which may not have told its time yet.
struct ToldTime final : game::shared::ServerClock {
    int64_t GetTimeStamp() const override { return now; }
    bool IsSet() const override { return isThere; }
    // A request made before isThere is set is dropped. It isn't kept and isn't answered later, so
    // whoever needs the time has to ask again.
    void GetCachedServerTime(std::function<void(int64_t)> onDone) const override {
        if (isThere) onDone(now);
    }
    // Tests move this by hand, in seconds; it doesn't run by itself.
    int64_t now = 1'000'000;
    bool isThere = false;
};

// With a weak network the server tells its time when the player is in a level already. What is paid for there doesn't
// wait so long.
TEST(PlayerInTheGame, FindsTheGiftOfTheDayAlsoBehindALevel) {
    // Declared before the run and so destroyed after it, since the player is given its address.
    ToldTime time;
    TempFolder device;
    GameRun run(device);
    run.ReachMap();
    engine::OnlineStatus::Instance()->Force(true);
    run.player.SetLevel(20, 3);
    run.player.SetServerClock(&time);
    game::map::IMapGame::Instance()->HideMapUI();
    app::MapPopups popups;
    // Shown three times with a Stop in between. The first time there is no server time and no
    // purchase, the second time the purchase alone must come through, and the third time the clock
    // is set and the daily gift must appear.
    popups.ShowMapPopups();
    run.hand.Wait(1);
    popups.Stop();
    // The purchase is raised as an event, so no store has to answer, and it arrives while no
    // popups are being shown.
    services::IAP::Events::Instance().OnSuccess_Purchase(
        services::OrvexSuccessPurchase({.id = "zembrel.keys.2", .storeId = "zembrel.keys.2", .transactionId = "late"}));
    run.hand.Wait(1);
    popups.ShowMapPopups();
    run.hand.Wait(1);
    EXPECT_TRUE(engine::Hand::Find("AdminDropWindow"));
    popups.Stop();
    ui::WindowManager::Instance()->CloseAllWindows(true);
    time.isThere = true;
    popups.ShowMapPopups();
    run.hand.Wait(1);
    EXPECT_TRUE(engine::Hand::Find("DailyWindow"));
    run.player.SetServerClock(nullptr);
}

// A lesson waits for whoever has closed the game behind a level, and a phone keeps the game for days.
TEST(PlayerInTheGame, FindsTheGiftOfEachDayOnTheMap) {
    using game::map::IMapGame, game::shared::EAdsPlace, game::shared::ITutorial;
    // In seconds, like ToldTime::now, while registerStamp is set in thousandths.
    constexpr int Day = 86'400;
    const auto isThere = [] { return engine::Hand::Find("DailyWindow") != nullptr; };
    ToldTime time;
    time.isThere = true;
    TempFolder device;
    HiddenGame phone(device.path, {},
                     {.width = 270,
                      .height = 480,
                      .first = {.playsAtOnce = true, .hasTutorial = true},
                      .answers = {.adverts = "watch"}});
    // Takes the gift and then watches for three more seconds that it doesn't come again. Each
    // later part first adds a day, so exactly one new gift is due when this is called.
    const auto take = [&] {
        phone.hand.WaitUntil(isThere);
        phone.hand.Wait(3);
        phone.hand.Tap("DailyWindow/Take");
        phone.hand.WaitUntil([&] { return !isThere(); });
        phone.hand.Wait(3);
        EXPECT_FALSE(isThere()) << "once a day";
    };
    phone.ReachMap();
    engine::OnlineStatus::Instance()->Force(true);
    auto& player = *game::player::Player::Instance();
    player.SetServerClock(&time);
    // Raising the level while a lesson may be playing calls for the abort below, so that the
    // popups can start a lesson afresh.
    player.SetLevel(30, 3);
    ITutorial::Instance().ForceAbortTutorialPlaying();
    // Makes the player one who has registered just now, for whom no gift may come yet.
    player.GetData().registerStamp = time.now * 1000;
    IMapGame::Instance()->ShowMapPopups();
    phone.hand.Wait(3);
    EXPECT_TRUE(ITutorial::Instance().IsPlaying());
    ITutorial::Instance().ForceAbortTutorialPlaying();
    phone.hand.Wait(3);
    EXPECT_FALSE(isThere()) << "on the first evening";
    // Takes the clock from 1,000,000 to 1,043,200. That is past 12 × 86,400 = 1,036,800, so a new
    // day has begun although just half a day has passed.
    time.now += Day / 2;
    take();

    // The first tap opens the list and the second closes it. The day changes in between, so the
    // gift is due all the while but has to wait for the closing.
    phone.hand.Tap("Compass");
    time.now += Day;
    phone.hand.Wait(3);
    EXPECT_FALSE(isThere()) << "over a list";
    phone.hand.Tap("Compass");
    take();

    auto& adverts = *game::meta::GameAdsController::Instance();
    // Waits until an advert would be allowed. Otherwise the count of 0 below could come from the
    // advert's own waiting time and not from the gift.
    phone.hand.WaitUntil([&] { return adverts.CanShowAds(EAdsPlace::ChangeZone); }, 60);
    // With all steps closed no lesson can come before the gift.
    for (const auto& step : game::library::TutorialStepLibrary::Instance()->EnumerateItems())
        player.Tutorial()->CloseStep(step->id);
    adverts.NeedShowOnNavigationAds = true;
    time.now += Day;
    auto& curtain = ui::ShowComicsOverlay(0, ui::ComicsOverlay::EComicsType::Loader, {});
    // The popups are asked for while the curtain is still up and must come once it is hidden,
    // without a second request.
    IMapGame::Instance()->ShowMapPopups();
    curtain.Hide();
    take();
    EXPECT_EQ(adverts.GetShowsCount(EAdsPlace::ChangeZone), 0) << "on top of it";

    time.now += Day;
    ui::ShowComicsOverlay(2, ui::ComicsOverlay::EComicsType::NewZone, {});
    IMapGame::Instance()->ShowMapPopups();
    phone.hand.Wait(3);
    EXPECT_FALSE(isThere()) << "over a comic";
    phone.hand.TapOnceReady("ComicsOverlay/Continue");
    take();

    time.now += Day;
    player.SetLastEnabledPlayerLevel(30);
    // The move to another place brings its comic, and the alert is then opened on top of it.
    // Closing the alert must not free the way for the gift, as the comic below is still there.
    game::map::MapScene::Instance()->ChangeZone(game::library::ZoneLibrary::Instance()->GetItemByOrder(4),
                                                game::map::MapScene::EChangeZoneType::Navigator, true);
    IMapGame::Instance()->ShowMapPopups();
    IMapGame::Instance()->OpenInternetAlert({});
    phone.hand.Wait(3);
    phone.hand.Tap("InternetAlertWindow/Ok");
    phone.hand.Wait(3);
    EXPECT_FALSE(isThere()) << "over the comic of a new place that another window has covered";
    phone.hand.TapOnceReady("ComicsOverlay/Continue");
    take();

    // At the last level the automatic event takes over from the map's levels, so the gift is also
    // tried with that panel open.
    player.SetLevel(static_cast<uint32_t>(game::library::ControlLibrary::Instance()->Client()->lastLevel), 3);
    phone.hand.WaitUntil([] { return game::meta::EventsController::Instance()->AutoEvent().IsReadyToShow(); }, 60);
    game::map::MapScene::Instance()->MoveCameraToPoint({0, 100}, false);  // the map is left in motion
    IMapGame::Instance()->TryShowAutoEvent();
    phone.hand.WaitUntil([] { return engine::Hand::Find("AutoEventPanelVertical/Back") != nullptr; }, 60);
    time.now += Day;
    take();
    player.SetServerClock(nullptr);
}

// Who goes from level to level doesn't see the map for days.
TEST(PlayerInTheGame, IsLedToTheGiftOfTheDayFromALevel) {
    constexpr int Day = 86'400;
    ToldTime time;
    time.isThere = true;
    TempFolder device;
    GameRun run(device);
    run.ReachMap();
    engine::OnlineStatus::Instance()->Force(true);
    run.player.SetServerClock(&time);
    run.player.SetLevel(20, 3);
    // Marks the gift of today as taken, so that the first one to appear is that of the next day.
    run.player.GetData().dailyData = {.lastPickupTime = time.now, .isFirstOpenWindowExist = true};
    game::meta::MyDataController::Instance()->SetSetNickNameWindowIsShowedOneTime(true);  // leads to the map, too
    // Waits up to 60 seconds for the button and three more for its window to settle, so the steps
    // below can be listed without waits of their own.
    const auto tap = [&](const char* button) {
        run.hand.WaitUntil([&] { return engine::Hand::Find(button) != nullptr; }, 60);
        run.hand.Wait(3);
        run.hand.Tap(button);
    };
    const auto winNext = [&] {
        tap("StartLevelWindow/Play");
        run.WinLevel();
        run.hand.Tap("LevelCompleteWindow/Play");
    };
    // The first win falls on the day whose gift is taken and leads straight to the next level. The
    // day then changes before the second win, after which Play must lead to the gift. The last two
    // taps show that the way to a level is open again, and close the window so that this can be
    // run once more.
    const auto play = [&] {
        tap("GamePanelVertical/Play");
        winNext();
        time.now += Day;
        winNext();
        tap("DailyWindow/Take");
        run.hand.WaitUntil([] { return !engine::Hand::Find("DailyWindow"); });
        tap("GamePanelVertical/Play");
        tap("StartLevelWindow/Close");
    };
    play();

    run.player.SetLevel(static_cast<uint32_t>(game::library::ControlLibrary::Instance()->Client()->lastLevel), 3);
    run.hand.WaitUntil([] { return game::meta::EventsController::Instance()->AutoEvent().IsReadyToShow(); }, 60);
    game::map::IMapGame::Instance()->TryShowAutoEvent();
    run.hand.WaitUntil([] { return engine::Hand::Find("AutoEventPanelVertical/Back") != nullptr; }, 60);
    // The same steps from the event's panel. The call before has taken its gift, so again one is
    // due after a single day.
    play();
    EXPECT_TRUE(engine::Hand::Find("AutoEventPanelVertical/Back"));
    run.player.SetServerClock(nullptr);
}

// An hour before the time at which it came first.
TEST(PlayerInTheGame, FindsTheLuckyWheelEachDayAtAnyHour) {
    constexpr int Hour = 3600;
    ToldTime time;
    time.isThere = true;
    TempFolder device;
    GameRun run(device);
    engine::OnlineStatus::Instance()->Force(true);
    run.player.SetServerClock(&time);
    run.player.SetLevel(20, 3);
    const auto isThere = [] { return game::meta::EventsController::Instance()->RouletteEvent().IsReadyToShow(); };
    run.hand.WaitUntil(isThere);
    // All checks of the loop fall an hour earlier in the day than the first appearance: the first
    // after 23 hours, the second after 47. A wheel that waited for a full 24 hours would be
    // missing at the first.
    time.now -= Hour;
    int found = 0;
    for (int day = 0; day < 30; ++day) {
        time.now += 24 * Hour;
        run.hand.Wait(3);
        // A wheel that is ready adds 1, so 30 days must give exactly 30.
        found += isThere();
    }
    EXPECT_EQ(found, 30);
    run.player.SetServerClock(nullptr);
}

TEST(PlayerInTheGame, PaysForABoosterThatHasWorkedAndForLeavingTheLevel) {
    TempFolder device;
    GameRun run(device, 1);
    Match3Scene& scene = *Match3Scene::Instance();
    run.stage.RunUntil([&] { return scene.LevelRoundIsLoaded(); });
    run.hand.Wait(1);
    auto whips = [&] { return run.player.Boosts()->GetBoostCount(BoostLibrary::ID_WHIP); };
    // Two taps aim the booster and put it back, which must cost nothing.
    for (int i = 0; i < 2; ++i) run.hand.Tap("LevelBoostPanelVertical/1");  // and back
    EXPECT_EQ(whips(), 1);
    // The third tap aims again, and the press on the cell {3, 3} uses the booster up. The cell is
    // turned into a screen position by the board's camera, so the test doesn't depend on the
    // window's size.
    run.hand.Tap("LevelBoostPanelVertical/1");
    run.hand.PressAt(scene.boardCamera->WorldToScreen(game::match3scene::BoardView::GetCenterPosition({3, 3}).xy()));
    run.hand.Release();
    run.hand.WaitUntil([&] { return whips() == 0; });

    run.hand.Wait(3);
    run.hand.Tap("Settings");
    run.hand.Wait(0.5f);
    run.hand.Tap("Exit");
    run.hand.Wait(1);
    run.hand.Tap("LevelQuitWindow/Quit");
    run.hand.WaitUntil([] { return engine::Hand::Find("RestartLevelWindow") != nullptr; });
    // Quitting by the window costs one life of the five, as a loss does.
    EXPECT_EQ(run.Lives().Count(), 4);
}

TEST(PlayerInTheGame, PutsAnAimedBoosterBackWhenAWindowOpens) {
    TempFolder device;
    GameRun run(device, 1);
    run.stage.RunUntil([] { return Match3Scene::Instance()->LevelRoundIsLoaded(); });
    run.hand.Wait(1);
    const auto& boosters = *game::match3scene::BoostMechView::CurrentInstance();
    run.hand.Tap("LevelBoostPanelVertical/1");
    // An id other than 0 means that a booster is aimed; without this the check for 0 further down
    // could pass for a tap that had no effect.
    EXPECT_NE(boosters.CurrentBoostID(), 0);
    run.hand.Tap("Settings");
    run.hand.Wait(0.5f);
    run.hand.Tap("Exit");
    run.hand.Wait(1);
    EXPECT_EQ(boosters.CurrentBoostID(), 0);
    // The booster is put back and not used, so its count is what it was.
    EXPECT_EQ(run.player.Boosts()->GetBoostCount(BoostLibrary::ID_WHIP), 1);
}

TEST(PlayerInTheGame, GetsBackWhatALevelTookThatCantBeLoaded) {
    TempFolder device, content;
    // Links all the content except one file, so that the game starts but doesn't find the level on
    // the device.
    for (const auto& file : std::filesystem::directory_iterator(shipped))
        if (file.path().filename() != game::shared::LevelsCacheInfo::FILE_NAME)
            std::filesystem::create_symlink(file, content.path / file.path().filename());
    {
        GameRun run(device, 0, content.path);
        const game::player::BoostsController& boosts = *run.player.Boosts();
        const int before = boosts.GetTotalBoostsCount();
        run.Level().TryStartLevel(
            {.level = GameRun::LevelItem(1),
             .startBoosts = {BoostLibrary::Instance()->GetItem(BoostLibrary::ID_COLOR_BOMB)},
             .extraStartBoost = BoostLibrary::Instance()->GetItem(BoostLibrary::ID_BOMB_AND_LINE)});
        // One start booster and one extra are taken when the level starts: with 10 before, 8 are
        // left. They must be back as soon as the alert tells of the failure.
        EXPECT_EQ(boosts.GetTotalBoostsCount(), before - 2);
        run.stage.RunUntil([] { return engine::Hand::Find("AlertWindow") != nullptr; });
        EXPECT_EQ(boosts.GetTotalBoostsCount(), before);

        run.hand.Wait(1);
        run.hand.Tap("AlertWindow/Ok");
        run.hand.WaitUntil([] { return game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
        run.hand.Wait(1);
        engine::OnlineStatus::Instance()->Force(false);
        game::shared::IApp::Instance()->TryPlayCertainLevel({.levelId = GameRun::LevelItem(1)->id});
        run.hand.Wait(1);
        EXPECT_EQ(run.hand.Read("StartLevelWindow/Wanted"), "Check your internet connection and try again.");
        // Play must bring the alert about the connection instead of a level, and its Ok must lead
        // back to the start window, which is closed last.
        for (const char* button : {"StartLevelWindow/Play", "InternetAlertWindow/Ok", "StartLevelWindow/Close"}) {
            run.hand.Tap(button);
            run.hand.Wait(1);
        }
        run.hand.Tap("GamePanelVertical/Play");
        run.hand.Wait(1);
        EXPECT_TRUE(engine::Hand::Find("InternetAlertWindow")) << "there is no use in asking whether to play it";
    }
    // Starts on the same device with the full content. A level that couldn't be loaded must have
    // cost no life and must not count as a failure.
    GameRun run(device);
    EXPECT_EQ(run.Lives().Count(), 5);
    EXPECT_EQ(run.player.GetData().levels.failStreak, 0u);
}

TEST(PlayerInTheGame, MayTurnTheDeviceWhenTheLevelIsLeft) {
    TempFolder device;
    GameRun run(device, 1);
    run.stage.RunUntil([] { return Match3Scene::Instance()->LevelRoundIsLoaded(); });
    // Swaps width and height while the level is on the screen, so it is left in another
    // orientation than it was entered.
    run.stage.window.SetSize(480, 270);
    run.hand.Wait();
    run.Level().OnMatch3ScreenDone();
    run.stage.RunUntil([] { return game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
    run.hand.Wait(1);
    // Changes a booster's count once the level is left, which must not bring the level's panels
    // back into view.
    run.player.Boosts()->ChangeBoostData(BoostLibrary::ID_WHIP, 1, true);
    for (const engine::Object* panel : ui::UiCanvas::Instance()->UiLowerLayer().Children()) {
        // A panel of the level may still exist, but it must be invisible. The test for ui::Panel
        // comes first, so the opacity is asked just of objects that are such panels.
        const bool isOfLevel = panel->name.starts_with("Level") && panel->Get<ui::Panel>();
        EXPECT_FALSE(isOfLevel && panel->Get<engine::OpacityGroup>()->Opacity() > 0) << panel->name;
    }
}

}  // namespace

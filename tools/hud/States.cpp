/*
 * Plays a running game into one state of its panels after another, partly by taps and partly by
 * calling the game's controllers directly. The table at the end is a script: an overlay that one
 * step opens is often closed by the next, and lives, offers and the level carry over, so steps
 * can't be reordered or left out on their own. A step sets something off, then waits for an object
 * to appear or for a stretch of time that leaves the screen at the wanted moment. Player sets up
 * the game for a given screen, and Fitting finds the panels in the form that this screen has.
 */
#include "hud/States.h"

#include "Places.h"
#include "base/Text.h"
#include "engine/Random.h"
#include "game/assets/DownloadDispatcher.h"
#include "game/library/map/ZoneLibrary.h"
#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"
#include "game/meta/offers/PiggySpecialOfferController.h"
#include "game/meta/offers/SpecialOffersController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/resources/DropController.h"
#include "game/player/resources/LiveController.h"
#include "level/LevelFile.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/turn/TurnMech.h"
#include "offers/Standing.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/framework/WindowManager.h"
#include "ui/windows/gifts/PresentRewardOverlay.h"
#include "ui/windows/offers/PiggyLevelOverlay.h"

namespace hud {

using engine::Hand;
using game::library::BoostLibrary;
using game::match3scene::Match3Scene;

// Gives two screens for each shape, with the sides and the cut-out swapped. For a short side of
// 1000, "2-1-upright" is 1000 by 2000 with a cut-out of {0, 70}, and "2-1-lying" is 2000 by 1000
// with {70, 0}.
std::vector<Screen> Screens(int shortSide) {
    constexpr struct {
        const char* name;
        float longSide, cutOut;  // in short sides
    } Shapes[] = {{"5-4", 5 / 4.f, 0}, {"16-9", 16 / 9.f, 0}, {"2-1", 2, 0.07f}, {"21-9", 21 / 9.f, 0.09f}};
    std::vector<Screen> screens;
    for (const auto& [name, longSide, cutOut] : Shapes) {
        const auto width = static_cast<float>(shortSide), depth = width * cutOut;
        // The cast drops the fraction: a short side of 1000 at 16 to 9 gives 1777.
        const int height = static_cast<int>(width * longSide);
        screens.push_back({std::string(name) + "-upright", shortSide, height, {0, depth}});
        screens.push_back({std::string(name) + "-lying", height, shortSide, {depth, 0}});
    }
    return screens;
}

// ---- The player

Player::Player(const std::filesystem::path& user, const Screen& screen, const char* language,
               const services::TestAnswers& answers)
    : OnlineGame(user, {.width = screen.width,
                        .height = screen.height,
                        .language = language,
                        .answers = answers,
                        .hasPlayer = answers.store == "ask"}) {
    // A cut-out on the left goes into the first pair and one on top into the second; for the
    // screens that Screens gives, at least one of the two is 0.
    engine::Screen::Instance().SetInsets({screen.cutOut.x, 0}, {0, screen.cutOut.y});
    // A fixed seed makes the random draws start alike in each run, so that pictures of the states
    // can be compared.
    engine::random::Seed(7);
}

// The insets belong to the shared Screen and would outlast the player, so whatever runs next would
// inherit the cut-out.
Player::~Player() { engine::Screen::Instance().SetInsets({}, {}); }

// Upright, "AdvPanel" becomes "AdvPanelVertical". The screen is asked on each call, so a name kept
// from before a turn may be that of the wrong form.
std::string Fitting(const std::string& panel) {
    return panel + (ui::ScreenWatcher::Instance()->IsVertical() ? "Vertical" : "Horizontal");
}

// Needs a loaded round. Whether the action was accepted is not passed on, so callers wait for its
// effect instead.
static void Trigger(int action) { Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(action); }

void Player::ReachMap() {
    OnlineGame::ReachMap();
    hand.WaitUntil([] { return Hand::Find(Fitting("AdvPanel")) != nullptr; });  // adverts have to be loaded first
    hand.Wait(0.5f);
}

// The condition itself does the work: while more than `left` turns remain, a check spends one by a
// debug action and then counts again. From 6 turns down to 4 that takes two accepted actions; a
// refused one is tried again at the next check. With `left` turns or fewer at the start, none is
// spent.
void Player::PassTurnsUntil(int left) {
    hand.WaitUntil(
        [left] {
            const auto& turns = *Match3Scene::Instance()->LevelRound()->MechApi()->TurnMech;
            if (turns.TurnsCountBalance().LeftCount() > left) Trigger(match3::InputActionId::DbgEmptyTurn);
            return turns.TurnsCountBalance().LeftCount() <= left;
        },
        60);
}

// ---- The states

static const std::string OnTheMap =
                             "NavigatorOnMapPanel ProfilePanel LivesPanel HardCurrencyPanel SettingsPanel "
                             "ChestForLevelPanel FullscreenPanel ChestForStarsPanel AdvPanel GamePanel",
                         WithAStatue = text::Replace(OnTheMap, "SettingsPanel", "SettingsPanel StatuePanel"),
                         WithTheWheel =
                             text::Replace(WithAStatue, "GamePanel",
                                           "SlotPanel PiggySpecialOfferPanel SingleSpecialOfferPanel GamePanel"),
                         WithAllOffers = text::Replace(
                             WithAStatue, "GamePanel",
                             "BundleUpdatePanel SlotPanel WithImageSpecialOfferPanel PiggySpecialOfferPanel GamePanel"),
                         AroundTheBoard = "LevelConditionPanel LevelScorePanel LevelInfoPanel LevelProfilePanel",
                         InALevel = AroundTheBoard + " LevelBoostPanel LevelSettingsPanel";

static game::player::LiveController& Lives() { return *game::player::Player::Instance()->Lives(); }

// The panels must all be there in the same check. Fitting is called inside it, so the names follow
// the screen. The lambda copies only the list's handle, not the names' array, which lives until
// the caller's statement ends; it must not be kept longer.
static void WaitForPanels(Player& player, std::initializer_list<const char*> names) {
    player.hand.WaitUntil(
        [names] { return std::ranges::all_of(names, [](auto* name) { return Hand::Find(Fitting(name)) != nullptr; }); },
        20);
}

// The lucky wheel comes with the levels, on the next second that the server tells; so do the first offers.
static void ReachNavigator(Player& player) {
    game::player::Player::Instance()->SetLevel(23, 2);
    // These are the panels that WithTheWheel adds to the map, and the states from "no-lives" on
    // count on them, so they have to be there before the navigator covers the map.
    WaitForPanels(player, {"SlotPanel", "PiggySpecialOfferPanel", "SingleSpecialOfferPanel"});
    player.hand.Tap("Compass");
    player.hand.Wait(1);
}

static void ReachRankings(Player& player) {
    player.hand.Tap("Best");
    player.hand.Wait(1);
}

// The rankings are still open from the step before; the second tap on the same button leaves them,
// and the map's panels are back before the lives are taken.
static void LoseLives(Player& player) {
    player.hand.Tap("Best");
    player.hand.Wait(0.7f);
    Lives().ChangeLiveDatas(-5);
    player.hand.Wait(0.3f);
}

static void GetEndlessLives(Player& player) {
    Lives().AddInfiniteLives(90);
    player.hand.Wait(0.3f);
}

// Stops 0.8 after the tap, while the reward is still on its way. The state "reward-landed" does
// nothing but wait 3 more, so it shows the same reward at 3.8.
static void TakeReward(Player& player) {
    game::player::Drops reward = game::player::Drops::CreateMoneyDrop(50);
    reward.boosts = {game::player::BoostDropItem(BoostLibrary::ID_WHIP, 2)};
    ui::ShowRewardGetOverlay(reward, {}, {});
    player.hand.Wait(2);
    player.hand.Tap("AllGoalCompleteOverlay/Take");
    player.hand.Wait(0.8f);
}

static void OpenStarChest(Player& player) {
    // Written straight into the player's data instead of being earned, and before the tap, which
    // is to find a chest that opens.
    game::player::Player::Instance()->GetData().chestData.newStarsGet = 40;
    player.hand.Tap(Fitting("ChestForStarsPanel") + "/Button");
    player.hand.Wait(4.5f);
}

static void TakeChest(Player& player) {
    player.hand.Tap("ChestRewardGetOverlay/Take");
    player.hand.Wait(4);
}

static void OpenGiftBox(Player& player) {
    ui::ShowPresentRewardOverlay(game::player::Drops::CreateMoneyDrop(50), {}, {});
    player.hand.Wait(1);
}

static void TakeGift(Player& player) {
    player.hand.Tap("PresentRewardOverlay/Take");
    player.hand.Wait(4);
}

// Unlike the steps for the reward and the gift box, this one applies the drop to the player and
// hands the result to the overlay. The same `reward` goes to both, so what is shown is what was
// given.
static void FinishPlace(Player& player) {
    const auto reward = game::player::Drops::CreateMoneyDrop(50);
    ui::ShowZoneRewardGetOverlay(game::library::ZoneLibrary::Instance()->GetItem(1)->title, reward,
                                 game::player::Player::Instance()->Drop()->ApplyAnimatedDrop(reward), {});
    player.hand.Wait(2);
}

static void TakeMoreForPlace(Player& player) {
    player.hand.Tap("ZoneRewardOverlay/TakeMore");
    // Waits for the overlay to go, since a fixed time might end while it is still there; the 3
    // after that are for the reward.
    player.hand.WaitUntil([] { return !Hand::Find("ZoneRewardOverlay"); }, 20);
    player.hand.Wait(3);
}

static void Darken(Player& player) {
    ui::ShowLevelRewardOverlay();
    player.hand.Wait(0.7f);
}

// The press in the corner closes the overlay that Darken opened. The asset added then is announced
// with 10 << 20, or 10485760, bytes, and brings up BundleUpdatePanel, which the offers' states
// still expect to see.
static void WaitForPlace(Player& player) {
    player.hand.PressAt({5, 5});  // the darkness goes
    player.hand.Release();
    player.hand.Wait(1);
    game::assets::AssetsDownloadDispatcher::Instance()->AddAsset({.id = 1, .file = {.size = 10 << 20}});
    player.hand.Wait(1);
}

// Puts up a chosen set of offers in place of those that came with the levels: from here on the
// table lists WithImageSpecialOfferPanel and no longer SingleSpecialOfferPanel.
static void MeetOffers(Player& player) {
    using game::shared::BankType;
    offers::Stand({{BankType::WithImage, 42}, {BankType::Piggy}});
    WaitForPanels(player, {"WithImageSpecialOfferPanel", "PiggySpecialOfferPanel"});
    player.hand.Wait(1);
}

static void ExplainJar(Player& player) {
    player.hand.Tap(Fitting("PiggySpecialOfferPanel") + "/Button");
    player.hand.Wait(1);
    player.hand.Tap("PiggySpecialOfferWindow/Info");
    player.hand.Wait(1);
}

// The info overlay lies over the offer's window, so it is closed first and the window after it.
// GetOffer's result is used at once, which relies on the piggy offer that MeetOffers put up.
static void FillJar(Player& player) {
    player.hand.Tap("PiggySpecialOfferInfoOverlay/Close");
    player.hand.Wait(1);
    ui::WindowManager::Instance()->CloseAllWindows(true);
    game::meta::SpecialOffersController::Instance()->GetOffer<game::meta::PiggySpecialOfferController>()->Fill(9);
    ui::ShowPiggyLevelOverlay({});
    player.hand.Wait(0.8f);
}

// Only the level's entry comes from the library; the board and its goals are those of hud.level,
// so the states don't change with the library's levels. A mistake in that file throws from here.
static void StartLevel(Player& player) {
    game::player::Player::Instance()->Boosts()->ChangeBoostData(BoostLibrary::ID_BROOM, 1, false);
    game::match3scene::ILevelGame::Instance()->TryStartLevel(
        {.level = game::library::LevelLibrary::Instance()->LevelsByOrder()[42],
         .levelText = ReadLevelFile(SourceDir() + "/tools/hud/hud.level")});
    // Stops while the banner is up; the round need not be loaded yet, which is what the next step
    // waits for.
    player.stage.RunUntil([] { return Hand::Find("LevelStartOverlay") != nullptr; });
    player.hand.Wait(0.7f);
}

// The later steps reach through the round to its turns and input actions, so none of them may run
// before it is loaded.
static void WaitForGoals(Player& player) {
    player.stage.RunUntil([] { return Match3Scene::Instance()->LevelRoundIsLoaded(); });
    player.hand.Wait(1);
}

// Asks the HUD for the message directly; the board keeps its moves, and play can go on.
static void RunOutOfMoves(Player& player) {
    game::match3scene::ILevelHud::Instance()->ShowNoMoves();
    player.hand.Wait(0.5f);
}

static void ChooseBooster(Player& player) {
    player.hand.Tap(Fitting("LevelBoostPanel") + "/17");
    player.hand.Wait(0.7f);
}

// The booster is still chosen from the step before. Tapping it again puts it back, and
// LevelBoostInfoPanel goes with it.
static void OpenSettings(Player& player) {
    player.hand.Tap(Fitting("LevelBoostPanel") + "/17");
    player.hand.Tap(Fitting("LevelSettingsPanel") + "/Settings");
    player.hand.Wait(0.7f);
}

static void UseUpTurns(Player& player) {
    player.PassTurnsUntil(4);
    player.hand.Wait(0.9f);
}

// Goes on from the 4 turns that UseUpTurns left. The window comes some time after the last turn,
// so it is waited for before the tap on Buy.
static void BuyTurns(Player& player) {
    player.PassTurnsUntil(0);
    player.hand.WaitUntil([] { return Hand::Find("OutOfTurnsWindow") != nullptr; }, 20);
    player.hand.Wait(0.7f);
    player.hand.Tap("OutOfTurnsWindow/Buy");
    player.hand.Wait(0.3f);
}

static void CompleteLevel(Player& player) {
    // The step before stopped only 0.3 after Buy; this lets the purchase settle before the level
    // is won.
    player.hand.Wait(1);
    Trigger(match3::InputActionId::DbgWin);
    player.hand.WaitUntil([] { return Hand::Find("LevelCompleteOverlay") != nullptr; });
    player.hand.Wait(0.8f);
}

// Needs no input: magic time follows by itself on the completed level.
static void ReachMagicTime(Player& player) {
    player.hand.WaitUntil([] { return Hand::Find("MagicTimeOverlay") != nullptr; }, 20);
    player.hand.Wait(0.5f);
}

// Filled at start-up from the strings above, which are initialised in the order they stand in, so
// they have to stay before it. A new state in the middle must leave the game where the next
// entry's function expects it.
const std::vector<State> States = {
    {"map", OnTheMap, [](Player& player) { player.ReachMap(); }},
    {"navigator", "GamePanel Navigator", ReachNavigator},
    {"rankings", "GamePanel TopPanel", ReachRankings},
    {"no-lives", WithTheWheel, LoseLives},
    {"endless-lives", WithTheWheel, GetEndlessLives},
    {"reward-flies", WithTheWheel, TakeReward},
    {"reward-landed", WithTheWheel, [](Player& player) { player.hand.Wait(3); }},
    {"star-chest", WithTheWheel, OpenStarChest},
    {"chest-taken", WithTheWheel, TakeChest},
    {"gift-box", WithTheWheel, OpenGiftBox},
    {"gift-taken", WithTheWheel, TakeGift},
    {"place-finished", WithTheWheel, FinishPlace},
    {"place-taken", WithTheWheel, TakeMoreForPlace},
    {"darkened", WithTheWheel, Darken},
    {"new-place", text::Replace(WithTheWheel, "SlotPanel", "BundleUpdatePanel SlotPanel"), WaitForPlace},
    {"offers", WithAllOffers, MeetOffers},
    {"jar-explained", WithAllOffers, ExplainJar},
    {"jar-grows", WithAllOffers, FillJar},
    {"banner", InALevel, StartLevel},
    {"goals", InALevel, WaitForGoals},
    {"no-moves", InALevel, RunOutOfMoves},
    {"booster", InALevel + " LevelBoostInfoPanel", ChooseBooster},
    {"settings", InALevel, OpenSettings},
    {"few-turns", InALevel + " LevelBoostInfoPanel", UseUpTurns},
    {"turns-added", InALevel, BuyTurns},
    {"level-complete", InALevel, CompleteLevel},
    {"magic-time", AroundTheBoard, ReachMagicTime},
};

}  // namespace hud

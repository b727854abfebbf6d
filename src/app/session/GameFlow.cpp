/*
 * Answers what App and its scenes ask for around the board and the map: curtains, the cost of a
 * level, windows and the player's progress. The constructor picks the first scene, and App's
 * transitions then call CloseCurtain and OpenCurtain in turn, which share _comics and
 * _comicsWaits. TryTakeStart pays for a level, and TellLevelNotLoaded gives the same things back
 * if the level can't be loaded. Results go to _afterLevel, while the map's windows are left to
 * _mapPopups.
 */
#include "app/session/GameFlow.h"

#include "app/session/Questions.h"
#include "app/session/popups/Steps.h"
#include "base/Log.h"
#include "base/Text.h"
#include "core/Juggler.h"
#include "engine/Guard.h"
#include "engine/canvas/InputField.h"
#include "engine/motion/Frame.h"
#include "game/app/WelcomeScreen.h"
#include "game/library/ControlLibrary.h"
#include "game/library/LocaleLibrary.h"
#include "game/map/MapScene.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"
#include "game/meta/events/EventsController.h"
#include "game/player/Player.h"
#include "game/player/progress/ChestsController.h"
#include "game/player/progress/LevelController.h"
#include "game/player/progress/StatuesController.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/resources/DropController.h"
#include "game/player/resources/PriceController.h"
#include "game/shared/ITutorial.h"
#include "game/tutorial/TutorialController.h"
#include "match3/core/Replay.h"
#include "services/analytics/BoostRecords.h"
#include "ui/framework/TextPopup.h"
#include "ui/framework/UiCanvas.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/alerts/BundlesDownloadWindow.h"
#include "ui/windows/alerts/ConfirmWindow.h"
#include "ui/windows/alerts/InternetAlertWindow.h"
#include "ui/windows/profile/StatueDescriptionWindow.h"
#include "ui/windows/screen/ComicsOverlay.h"
#include "ui/windows/screen/LoaderOverlay.h"
#include "ui/windows/shop/BankWindow.h"
#include "ui/windows/shop/LivesBuyWindow.h"
#include "ui/windows/social/SignIn.h"
#include "ui/windows/social/SocialLoginWindow.h"

namespace app {

using game::app::WelcomeScreen;
using game::library::LevelLibItem;
using game::library::LevelLibrary;
using game::match3scene::LevelResult;
using game::match3scene::Match3Scene;
using game::match3scene::StartLevelEventData;
using game::player::Player;
using game::shared::ITutorial, game::shared::TutorialTrigger;
using game::tutorial::TutorialController;

static const game::library::LocaleLibData& Texts() { return *game::library::LocaleLibrary::Instance()->Data(); }

static game::player::LevelController& Levels() { return *Player::Instance()->Levels(); }

static game::library::Row<LevelLibItem> LevelOnMap(int number) {
    const auto& levels = LevelLibrary::Instance()->LevelsByOrder();  // from 1
    // A negative number becomes a huge size_t here, so it fails the range check and ends in the
    // exception as well. With 201 entries the last level is 200.
    const auto place = static_cast<size_t>(number);
    if (place < levels.size() && levels[place]) return levels[place];
    throw std::runtime_error(fmt::format("there is no level {}: the last one is {}", number, levels.size() - 1));
}

// The board takes moves while there is nothing for it to do, such as a turn to take back.
static void PickBooster(int boostId) {
    // This runs on every update, so each condition is tested afresh: a board exists, its round is
    // loaded, no booster is in hand (0) and the board accepts this one. The booster thus returns
    // after a use without listening for its end.
    auto* boosters = game::match3scene::BoostMechView::CurrentInstance();
    if (boosters && Match3Scene::Instance()->LevelRoundIsLoaded() && boosters->CurrentBoostID() == 0 &&
        boosters->CanUseBoost(boostId))
        boosters->OnPlayerWantsToStartBoostUsage(boostId);
}

// The popups are kept by reference and used in the destructor, so they must outlive this object.
// The handlers added here are held in members and end with it.
GameFlow::GameFlow(const FirstLevel& first, MapPopups& mapPopups)
    : _mapPopups(mapPopups),
      _rewards(ui::UiCanvas::Instance()->UiUpperLayer(),
               [](const auto& part, int id) { Player::Instance()->Drop()->ApplyDropPart(part, id); }),
      _payments(ui::UiCanvas::Instance()->UiUpperLayer(),
                [](const auto& part, int id) { Player::Instance()->Price()->PayPricePart(part, id); }) {
    // One group over the whole canvas: LockCanvas switches its interactivity, and GoBack reads it
    // to ignore the key while the canvas is locked.
    _canvas = &ui::UiCanvas::Instance()->object.Add<engine::OpacityGroup>();
    _bank = Player::Instance()->Price()->OnBankWanted.Add([] { ui::OpenBankWindow({}, {}, false); });
    _backKey = core::Juggler::AddUpdateHandler([this] {
        if (engine::Frame::Instance().input.WentDown(engine::Key::Escape)) GoBack();
    });
    // The setting is static, so it is written even when nothing was asked for; otherwise a value
    // from an earlier GameFlow would stay in force.
    game::match3scene::InputMechView::UsualTileTransform = first.touch.makes;
    if (const int boostId = first.touch.boostId)
        _booster = core::Juggler::AddUpdateHandler([boostId] { PickBooster(boostId); });
    if (first.IsAsked()) {
        // Closing a loader covers the screen, as in CloseCurtain. There is no welcome screen in
        // front of an asked level, so the cover comes before Start.
        ui::LoaderOverlay::CloseAtOnce(ui::LoaderOverlay::EType::Match3);
        Start(AskedLevel(first));
    } else {
        Start(first.playsAtOnce);
        // Start has to come first, since the welcome screen is used through its Instance right
        // after it. An id of 0 isn't passed on.
        if (const uint32_t id = Player::Instance()->Settings().Id()) WelcomeScreen::Instance()->SetUserId(id);
        WelcomeScreen::Instance()->SetSignIn(
            {.isOffered = ui::CanSignIn,
             .ask = [](auto onAnswer) { ui::OpenSocialLoginWindow(std::move(onAnswer)); },
             .begin =
                 [](core::Action onFailed) {
                     // Only a failure is reported back to the welcome screen; a success calls
                     // nothing here.
                     const auto onDone = [onFailed = std::move(onFailed)](bool isDone) {
                         if (!isDone) onFailed();
                     };
                     ui::SignIn(onDone, true);
                 }});
    }
}

// A recorded round names its own, unless it is one that was never on the map.
static game::library::Row<LevelLibItem> LevelOf(const FirstLevel& first) {
    // A number on the map wins over the recorded round. The replay holds a library id, not a place
    // on the map, hence the different lookup. With number 0 and an id that the library doesn't
    // know, the choice falls through to the player's current level.
    if (first.number == 0 && first.replay)
        if (auto level = LevelLibrary::Instance()->GetItem(first.replay->levelId)) return level;
    return LevelOnMap(first.number ? first.number : Levels().CurrentLevelOrder());
}

// Builds the start of a level asked for at launch. It counts as a real one only if it comes from
// the map, is available to the player and has no start boosts of its own. Level 7, once available,
// gives debugMode false; the same level with one start boost gives true. A debug round isn't
// charged for boosters by ChargeBoosts, and TellLevelNotLoaded returns nothing for it.
StartLevelEventData GameFlow::AskedLevel(const FirstLevel& first) {
    const auto level = LevelOf(first);
    const bool isByNumber = first.text.empty() && !first.replay;
    StartLevelEventData data{.level = level,
                             .levelText = first.text,
                             .debugMode = !isByNumber || !first.startBoosts.empty() || !Levels().IsAvailable(level->id),
                             .replay = first.replay};
    // Ids unknown to the library are left out, though a list of nothing else still makes the round
    // a debug one.
    for (int id : first.startBoosts)
        if (auto boost = game::library::BoostLibrary::Instance()->GetItem(id)) data.startBoosts.push_back(boost);
    return data;
}

GameFlow::~GameFlow() {
    // Popups stop before the scenes go. The scenes are disposed of here, not in the base
    // destructor, because by then the HUD members would be gone and virtual calls would no longer
    // reach this class.
    _mapPopups.Stop();
    DisposeScenes();
}

// ---- The back key

static void AskToQuit() {
    // The answer puts a Quit event into the frame's input; nothing is shut down from within the
    // window's callback.
    ui::OpenAppQuitWindow([] { engine::Frame::Instance().input.Feed({engine::InputEvent::Kind::Quit}); });
}

// Out of what is in front. What covers the screen for a moment, or is on its way, goes to its end.
void GameFlow::GoBack() {
    if (Questions::Instance()->AreInFront()) return;  // it isn't the game that hears the key
    if (engine::InputField::TakesKeys()) return;      // it ends the typing
    const auto* tutorial = TutorialController::Instance();
    // The checks run from the front layer to the back, and the first that applies uses up the key.
    // A tutorial that has to wait isn't aborted, and the key goes on to the checks below.
    if (tutorial && tutorial->IsPlaying() && !tutorial->HasToWait())
        return ITutorial::Instance().ForceAbortTutorialPlaying();
    if (ui::StopSigningIn()) return;
    // The key is swallowed here, so that it can't reach windows or scenes behind a curtain or a
    // locked canvas.
    if (ui::IsScreenCovered() || !_canvas->Interactive()) return;
    if (auto& windows = *ui::WindowManager::Instance(); windows.HasOpenedWindows()) return windows.GoBack();
    if (game::app::WelcomeScreen::Instance()) return AskToQuit();
    if (!IsScenePlaying()) return;
    // Neither map nor event is being played, so it is a level, which is left the way its settings
    // panel does it.
    if (!IsMapBeingPlayed() && !IsEventBeingPlayed()) return ui::LevelSettingsPanel::Leave();
    if (_mapHud.CloseSubPanel()) return;
    AskToQuit();
}

// ---- Between the scenes

// Else the next start would show it once more.
static void NoteComicOfNewPlace() {
    const int last = game::library::ControlLibrary::Instance()->Client()->lastLevel;
    Player::Instance()->SetLastEnabledPlayerLevel(last);
}

// What is open belongs to the scene that is left, but for what the player has to answer.
void GameFlow::CloseCurtain(ETransitionType type, core::Action onClosed) {
    using ui::LoaderOverlay;
    if (auto* tutorial = TutorialController::Instance()) tutorial->EndWithScene();
    auto& windows = *ui::WindowManager::Instance();
    // Subscribed before the windows are closed, since closing the last of them raises this event.
    // The handler shows the hider again, so the scene doesn't flash up before the curtain has
    // covered it.
    _darkness = windows.OnAllWindowsClosedEvent.Add([&windows] { windows.Hider().TryShow(); });
    windows.CloseWindowsOfScene();
    // Wraps the caller's action, so that both the comic and the loader end the darkness before the
    // next scene goes on.
    onClosed = While(this, [this, &windows, goOn = std::move(onClosed)] {
        _darkness = nullptr;
        // Windows that outlast the scene still need the hider behind them, so it goes only when
        // none is open.
        if (!windows.HasOpenedWindows()) windows.Hider().TryHide(true);
        goOn();
    });
    const bool isNewPlace = type == ETransitionType::ComicsLastLevel;
    const auto* map = game::map::MapScene::Instance();
    // Runs only when isComic holds, which includes that there is a map; that is why map is used
    // without a check.
    const auto showComic = [&] {
        using Comics = ui::ComicsOverlay;
        // Tells OpenCurtain which way to end: true for a new place, where the player closes the
        // comic, and false for one that merely fills the loading time.
        _comicsWaits = isNewPlace;
        if (isNewPlace) NoteComicOfNewPlace();
        _comics = &ui::ShowComicsOverlay(map->CurrentZone().id,
                                         isNewPlace ? Comics::EComicsType::NewZone : Comics::EComicsType::Loader,
                                         While(this, [this, onClosed] {
                                             // The button stays locked while the next scene is
                                             // being prepared. OpenCurtain unlocks it for a new
                                             // place or continues the comic itself.
                                             _comics->LockContinueButton();
                                             onClosed();
                                         }));
    };
    // A new place's own comic comes on the map, and isn't its curtain as well.
    const bool isComic = map && (isNewPlace || (type == ETransitionType::ComicsSimple && !popups::IsMapAtNewPlace()));
    // If the comic fails to show, the loader below takes its place; for this reason showComic
    // copies onClosed and leaves the original to be moved there. ComicsSimple on a map that is at
    // a new place also ends up at the loader.
    if (isComic && engine::Guarded(showComic)) return;
    LoaderOverlay::CloseLoader(
        type == ETransitionType::Match3 ? LoaderOverlay::EType::Match3 : LoaderOverlay::EType::Map,
        std::move(onClosed));
}

// The comic of a new place stays until the player has seen enough of it.
void GameFlow::OpenCurtain(core::Action onOpening) {
    // The comic is taken out of the field, so the next opening uses the loader unless CloseCurtain
    // has shown another one.
    const auto comics = std::exchange(_comics, nullptr);
    if (!comics) return ui::LoaderOverlay::OpenLoader(std::move(onOpening));
    if (!_comicsWaits) return comics->Continue(std::move(onOpening));
    // The scene opens at once beneath the comic, which the player then closes with the button.
    comics->UnlockContinueButton();
    onOpening();
}

// Changes the stock of each booster that the player takes into the level.
static void ChangeStartBoosts(const StartLevelEventData& data, int delta) {
    // Free boosters leave the stock alone in both directions, the extra one included. Taking (-1)
    // and giving back (1) must get the same data, or the stock won't come out even. Only taking is
    // written to the analytics.
    if (data.freeStartBoosts) return;
    auto& stock = *Player::Instance()->Boosts();
    for (const auto& boost : data.startBoosts) {
        if (delta < 0) services::LogBoostUsed(services::LevelTradePlace::Start, boost->id);
        stock.ChangeBoostData(boost->id, delta, false);
    }
    if (!data.extraStartBoost) return;
    if (delta < 0) services::LogBoostTaken(data.extraStartBoost->id);
    stock.ChangeBoostData(data.extraStartBoost->id, delta, false);
}

std::optional<StartLevelEventData> GameFlow::LevelBeforeMap() const {
    const bool isWanted = game::library::ControlLibrary::Instance()->Client()->firstStartFromLevel;
    // A result means that the game begins on level 1 and not on the map. It needs the client
    // setting, a player who has been created and a current level of 1; otherwise the answer is
    // empty.
    if (!isWanted || !Player::Instance()->IsPlayerCreated() || CurrentLevelOrder() != 1) return {};
    return StartLevelEventData{.level = LevelOnMap(1)};
}

bool GameFlow::TryTakeStart(const StartLevelEventData& data) {
    // This check comes before any change, so false means that nothing was taken and the player is
    // offered lives.
    if (!Player::Instance()->CanStartLevel()) {
        ui::OpenLivesBuyWindow(false);
        return false;
    }
    // An eventNumber of 0 marks a level of the map, which is turned to it. Levels of an event
    // leave the map where it is.
    if (data.eventNumber == 0) AfterLevel::TurnMapTo(data.level->id);
    ChangeStartBoosts(data, -1);
    Player::Instance()->StartLevel(*data.level);
    return true;
}

void GameFlow::TellLevelNotLoaded(const std::string& why, core::Action onClosed) {
    // Only a failure before the first scene is kept for WhyNoFirstLevel; later ones just show the
    // alert.
    if (!OnFirstScene.Happened()) _whyNoFirstLevel = why;
    if (const StartLevelEventData& data = Match3Scene::Instance()->StartedWith(); !data.debugMode) {
        // Undoes TryTakeStart with the data the scene was started with: first the boosters, then
        // the start itself. Debug rounds are left out.
        ChangeStartBoosts(data, 1);
        Player::Instance()->TakeBackStart();
    }
    const auto& texts = Texts().windows.alert;
    ui::OpenAlertWindow(texts.title, texts.somethingDescription, texts.btn, std::move(onClosed));
}

void GameFlow::OpenInternetAlert(std::function<void()> onClosed) { ui::OpenInternetAlertWindow(std::move(onClosed)); }

void GameFlow::OpenBundlesDownload(std::function<void()> onRepeat, std::function<void(bool plays)> onClosed) {
    // The two callbacks are stored apart and run after this function has returned, so they share
    // the flag on the heap. A click on the complete button sets it before closing reports it;
    // closing without that click reports false.
    const auto plays = std::make_shared<bool>(false);
    ui::BundlesDownloadWindow::BundlesDownloadWindowArgs args;
    args.OnRepeat = std::move(onRepeat);
    args.OnCompleteButtonClick = [plays] { *plays = true; };
    args.CloseCallback = [plays, onClosed = std::move(onClosed)] { onClosed(*plays); };
    ui::OpenBundlesDownloadWindow(args);
}

// ---- The level

bool GameFlow::IsLevelComplete(const LevelLibItem& level) const { return Levels().IsComplete(level.id); }
void GameFlow::SetStartBoostExperienced(int boostId) { Player::Instance()->SetStartBoostExperienced(boostId); }
void GameFlow::OnLevelStarted(const LevelLibItem& level) { Levels().CountPlaying(level); }

bool GameFlow::StartTutorial(const LevelLibItem&) {
    return ITutorial::Instance().ActivateTrigger(TutorialTrigger::Match3UsualLevelStarted);
}

void GameFlow::SetPlayedLevelSeed(int seed) {
    logs::Info("the level's seed is {}", seed);
    Levels().SetPlayedLevelSeed(seed);
}

void GameFlow::FinishLevel(const LevelResult& result) { _afterLevel.Record(result); }

void GameFlow::ShowAfterLevel(const LevelResult& result, std::function<void(Next)> onDone) {
    // The tutorial ends before the result is shown. The windows are left to a delayed call, which
    // holds its own copies of result and onDone because the references may be gone by then.
    if (auto* tutorial = TutorialController::Instance()) tutorial->EndWithScene();
    core::Juggler::InvokeAfterWaitFrame(
        this, [this, result, onDone = std::move(onDone)] { _afterLevel.Show(result, onDone); }, 0);
}

// ---- The map

void GameFlow::TryPlayCertainLevel(const game::shared::LevelWish& wish) {
    // The answer is optional: when it is empty, no level is started.
    AfterLevel::OfferLevel(wish, While(this, [this](const Next& start) {
                               if (start) TryStartLevel(*start);
                           }));
}

static game::meta::AutoEventController& Endless() { return game::meta::EventsController::Instance()->AutoEvent(); }

// Null when the event isn't ready to be shown, so a caller has to allow for having no picture.
engine::SpritePtr GameFlow::EventPicture() const {
    return Endless().IsReadyToShow() ? Endless().Factory()->GetSprite("AutoEventScreenBg") : nullptr;
}

int GameFlow::CurrentLevelOrder() const { return Levels().CurrentLevelOrder(); }
int GameFlow::RawCurrentLevelOrder() const { return Levels().RawCurrentLevelOrder(); }
// 0 stands for no played level.
int GameFlow::LastPlayedLevelId() const {
    const auto level = Levels().CurrentPlayedLevel();
    return level ? level->id : 0;
}
int GameFlow::GetStars(const LevelLibItem& level) const { return Levels().GetStars(level); }
bool GameFlow::IsAvailable(const LevelLibItem& level) const { return Levels().IsAvailable(level.id); }
bool GameFlow::IsMapCovered() const { return ui::IsScreenCovered(); }
void GameFlow::SetComicsShowed(bool showed) { Player::Instance()->Chests()->ComicsShowed = showed; }

// Event and map share one HUD and differ in their popups. HideMapUI therefore serves to hide both.
void GameFlow::ShowEventUI() {
    _mapHud.Show();
    _mapPopups.ShowEventPopups();
}

void GameFlow::HideMapUI() {
    // Popups stop first, then rewards still in flight are landed, and only after that is the HUD
    // with the counters hidden.
    _mapPopups.Stop();
    _rewards.Land();
    _mapHud.Hide();
}

void GameFlow::ShowTextPopup(const std::string& text, engine::Vec2 screenPoint) {
    ui::ShowTextPopup({screenPoint.x, screenPoint.y, 0}, text);
}

void GameFlow::ShowNewZoneComics(const game::library::ZoneLibItem& zone) {
    // The flag is raised before the overlay appears and lowered by its callback. The new place is
    // noted right away, so a game closed during the comic doesn't show it again.
    SetComicsShowed(true);
    NoteComicOfNewPlace();
    ui::ShowComicsOverlay(zone.id, ui::ComicsOverlay::EComicsType::NewZone,
                          While(this, [this] { SetComicsShowed(false); }));
}

void GameFlow::OpenStatue(const game::library::StatueLibItem& statue, bool fromMap) {
    // Away from the map the statue is handed to the popups rather than opened here. On the map,
    // the window without rewards needs both conditions: a statue that is collected but whose drop
    // is still to be fetched gets the one with rewards.
    if (!fromMap) return _mapPopups.OfferStatue(statue.id);
    const auto item = game::library::StatueLibrary::Instance()->GetItem(statue.id);
    const auto& statues = *Player::Instance()->Statues();
    if (statues.IsCollected(statue.id) && statues.IsDropGot(statue.id))
        ui::OpenStatueDescriptionNoRewardsWindow(item, "map");
    else
        ui::OpenStatueDescriptionWindow(item, "map");
}

}  // namespace app

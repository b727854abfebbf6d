/*
 * Books the end of a level with the player and then leads through the windows that follow. Record,
 * or the constructor for a win kept from the last run, goes through Count, which grants the
 * rewards and leaves them in members for Show to bring up later; so Record has to come before
 * Show. From there each step hands a callback to the next, and the chain ends in onDone, with
 * either the level to start or an empty Next. A step that Guarded reports as failed is passed
 * over, so that the chain still reaches its end.
 */
#include "app/session/AfterLevel.h"

#include <algorithm>

#include "app/session/popups/Steps.h"
#include "engine/Guard.h"
#include "game/library/ControlLibrary.h"
#include "game/map/IMapGame.h"
#include "game/map/MapScene.h"
#include "game/match3scene/Match3Scene.h"
#include "game/meta/ads/GameAdsController.h"
#include "game/meta/events/EventsController.h"
#include "game/meta/offers/PiggySpecialOfferController.h"
#include "game/meta/offers/SpecialOffersController.h"
#include "game/meta/rating/RateUsController.h"
#include "game/player/Player.h"
#include "game/player/RecordedPlayer.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/LevelController.h"
#include "game/player/progress/StatuesController.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/resources/DropController.h"
#include "game/player/sync/SyncManager.h"
#include "game/shared/ITutorial.h"
#include "match3/mechs/turn/TurnMech.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/windows/alerts/InternetAlertWindow.h"
#include "ui/windows/gifts/RewardGetOverlay.h"
#include "ui/windows/level/LevelCompleteWindow.h"
#include "ui/windows/level/RestartLevelWindow.h"
#include "ui/windows/level/StartLevelWindow.h"
#include "ui/windows/offers/PiggyLevelOverlay.h"

namespace app {

using game::library::LevelLibItem;
using game::library::LevelLibrary;
using game::map::MapScene;
using game::match3scene::LevelResult;
using game::match3scene::Match3Scene;
using game::match3scene::StartLevelEventData;
using game::player::Player;
using game::player::SyncManager;
using services::GameAnalyticsController;

// This is the player's LevelController; the class Progress of the level folder plays no part here.
static game::player::LevelController& Progress() { return *Player::Instance()->Levels(); }

AfterLevel::AfterLevel() {
    // Listens before the kept win is counted below, so that a zone completed by that win finds its
    // listener and its drop is granted.
    _zones = Progress().OnZoneCompleted.Add([this](const game::library::ZoneLibItem& zone) {
        _zone = game::library::ZoneLibrary::Instance()->GetItem(zone.id);
        _zoneReward = Grant(zone.drop);
        // The map goes on to the next place once new stars have landed. On a part that it has yet to build none do.
        const MapScene* map = MapScene::Instance();
        if (map && !map->GetUsualLevelPillow(Progress().RawCurrentLevelOrder() - 1))
            TurnMapTo(Progress().CurrentLevelId());
    });
    // A copy, so whatever counting does to the player's document can't change these values
    // halfway.
    const game::player::KeptWin win = Player::Instance()->GetData().levels.keptWin;
    const auto level = LevelLibrary::Instance()->GetItem(win.levelId);
    // The kept win counts only if its level is still in the library and the player is still marked
    // as playing one; otherwise nothing is booked.
    if (!level || !Progress().IsPlayingLevel()) return;
    Progress().SetPlayingLevel(*level);  // the last run ended in its celebration
    Count(*level, {true, win.stars, win.fromAutoEvent}, win.turnsLeft);
}

// Gives out a drop and returns what an overlay has yet to show. Null means that there is nothing
// to show: no part of a known kind, or no match-3 scene, in which case the drop has landed
// already. Otherwise the transaction stays open until the overlay or ShowReward deals with it.
std::unique_ptr<AfterLevel::Reward> AfterLevel::Grant(const std::vector<game::shared::DropData>& drop) {
    auto known = drop;  // a level has to end, too, where its reward has something that only a later version can give
    std::erase_if(known, [](const game::shared::DropData& part) { return !part.IsOfKnownKind(); });
    auto reward = std::make_unique<Reward>(Reward{game::player::Drops(known)});
    if (reward->drops.IsEmpty()) return {};
    if (!Match3Scene::Instance()) {  // won in the last run: nobody sees it fly
        Player::Instance()->Drop()->ApplyInstantDrop(reward->drops);
        return {};
    }
    reward->transaction = Player::Instance()->Drop()->ApplyAnimatedDrop(reward->drops);
    return reward;
}

static game::meta::AutoEventController& Event() { return game::meta::EventsController::Instance()->AutoEvent(); }

// Puts keys into the piggy bank for the turns that were left over; false if it takes none.
static bool FillPiggyBank(int turnsLeft) {
    using namespace game::meta;
    auto* jar = SpecialOffersController::Instance()->GetOffer<PiggySpecialOfferController>();
    return jar && jar->Fill(turnsLeft) > 0;
}

// Asks the running round, so it needs the match-3 scene. The constructor has none to ask and
// passes the number kept in keptWin instead.
static int TurnsLeft() {
    return Match3Scene::Instance()->LevelRound()->MechApi()->TurnMech->TurnsCountBalance().LeftCount();
}

// The stars are worked out from the turns left at this moment. SaveData follows at once, since a
// game that ends during the celebration gets no later chance to write them.
void AfterLevel::KeepWin() {
    Match3Scene& scene = *Match3Scene::Instance();
    Player::Instance()->GetData().levels.keptWin = {scene.TargetLevelLibItem().id,
                                                    scene.RoundView().Score.StarCountOfWin(TurnsLeft()), TurnsLeft(),
                                                    scene.StartedWith().eventNumber > 0};
    Player::Instance()->SaveData();
}

void AfterLevel::Record(const LevelResult& ended) {
    LevelResult result = ended;
    // What the round was started with decides whether it belongs to the event, whatever the
    // caller's result says.
    result.fromAutoEvent = Match3Scene::Instance()->StartedWith().eventNumber > 0;
    Count(Match3Scene::Instance()->TargetLevelLibItem(), result, TurnsLeft());
}

void AfterLevel::Count(const LevelLibItem& level, const LevelResult& result, int turnsLeft) {
    const auto& rating = *game::meta::RateUsController::Instance();
    // Taken before FinishLevel and compared after it: only a question that differs from the
    // earlier one was brought by this level, and ShowWin then leads to the map for it.
    const auto question = rating.SuitableItem();
    Player::Instance()->FinishLevel(result);
    _hasBroughtQuestion = rating.SuitableItem() != question;
    if (result.fromAutoEvent && result.isVictory) {
        // The stars go in before SetLevelComplete, so that this win's number is there when the
        // event's level is completed.
        Event().LastLevelStarsCount = result.starsAquaired;
        Event().SetLevelComplete();
    }
    if (result.isVictory) _piggyHasGrown = FillPiggyBank(turnsLeft);
    if (result.isVictory && !result.fromAutoEvent && Progress().CanGetDrop(level)) {
        // Marked as got before Grant gives it out. Event levels and losses don't get here and
        // leave _levelReward as it was.
        Progress().SetDropGetted(level);
        _levelReward = Grant(level.drop);
    }
    // The next one may be played at another device. Offers that begin with this one do so within 60 frames.
    SyncManager::Instance()->UpdateData();
    // One frame more than those 60, so that the second update takes in what such an offer has
    // written.
    core::Juggler::InvokeAfterWaitFrame(
        this, [] { SyncManager::Instance()->UpdateData(); }, 61);
}

// ---- The steps. What can't be shown is left out: nobody stays on the board for it.

void AfterLevel::Show(const LevelResult& result, OnDone onDone) {
    const auto show = [&] { result.isVictory ? ShowWin(result.starsAquaired, onDone) : ShowLoss(onDone); };
    // Without its window a level still has its rewards shown or landed, and then ends with an
    // empty Next.
    if (!engine::Guarded(show)) ShowRewards([onDone] { onDone({}); });
}

static void ShowNextEventLevel(const AfterLevel::OnDone& onDone) {
    // An event that isn't ready gives no level, which ends the chain at once. Offline, onDone has
    // to wait until the alert is closed.
    const auto level = Event().IsReadyToShow() ? Event().GetAutoEventLevel() : nullptr;
    if (!level) return onDone({});
    if (!MapScene::IsOnline()) {
        ui::OpenInternetAlertWindow([onDone] { onDone({}); });
        return;
    }
    AfterLevel::OfferLevel({.levelId = level->id,
                            .from = game::shared::OpenFrom::FromLevelWin,
                            .eventNumber = Event().CurrentLevelEventIndex()},
                           onDone);
}

// What follows doesn't wait for the advert's end.
static void ShowAdvert(game::shared::EAdsPlace place) {
    auto& adverts = *game::meta::GameAdsController::Instance();
    if (adverts.CanShowAds(place)) adverts.ShowAd(place, {}, {});
}

// None comes before the map where the tutorial goes on there, nor after a developer's test.
static bool HasAdvertAfter(const StartLevelEventData& played) {
    return !played.debugMode &&
           !game::shared::ITutorial::Instance().IsNeedSwitchToMapScreenAfterLevelComplete(played.level->pointId);
}

// The best that the player has reached there. A test brings none.
static int StarsToShow(const StartLevelEventData& played, int stars) {
    if (played.debugMode) return 0;
    // Someone who has three stars and wins again with one sees three; in an event the same win
    // shows one. Count has to have run by now, or a new best would be lacking.
    return played.eventNumber > 0 ? stars : Progress().GetStars(*played.level);
}

void AfterLevel::ShowWin(int stars, const OnDone& onDone) {
    // The flag is cleared before the overlay opens, because its callback comes back here through
    // Show; if it stayed set, the overlay would follow itself without end. Going through Show also
    // keeps the second pass guarded.
    if (std::exchange(_piggyHasGrown, false))
        return ui::ShowPiggyLevelOverlay(While(this, [this, stars, onDone] { Show({true, stars}, onDone); }));
    const StartLevelEventData& played = Match3Scene::Instance()->StartedWith();
    // The lambda holds its own copy of played, as the window closes later and the reference leads
    // into the scene.
    auto goOn = [this, played, onDone](bool closedWindow, bool needsShowComics) {
        // Even a player who wants to go on is led to the map when something waits there, such as
        // the daily bonus or the question that this win has brought.
        const bool goesToMap = closedWindow || needsShowComics || played.debugMode || popups::IsDailyBonusWaiting() ||
                               (_hasBroughtQuestion && popups::IsRatingWaiting());
        ShowRewards([this, played, onDone, goesToMap] {
            if (HasAdvertAfter(played)) ShowAdvert(game::shared::EAdsPlace::Victory_curtains);
            // A bonus level is neither of the event nor usual, so it goes on to ShowNextLevel even
            // on the way to the map: that is where the map is turned to its statue.
            if (goesToMap && (played.eventNumber > 0 || played.level->IsUsual())) return onDone({});
            const auto show = [&] { played.eventNumber > 0 ? ShowNextEventLevel(onDone) : ShowNextLevel(onDone); };
            if (!engine::Guarded(show)) onDone({});
        });
    };
    ui::OpenLevelCompleteWindow(played.level, StarsToShow(played, stars), While(this, std::move(goOn)), true,
                                played.eventNumber, played.debugMode);
}

// One that can't be shown lands at once, or the counters would lack it.
void AfterLevel::ShowReward(const Reward& reward, const core::Action& show, const core::Action& onNotShown) {
    if (engine::Guarded(show)) return;
    // The parts land under the reward's own transaction, and onNotShown then carries the chain on
    // in place of the overlay's callback.
    for (const auto& part : reward.drops.Items()) Player::Instance()->Drop()->ApplyDropPart(part, reward.transaction);
    onNotShown();
}

void AfterLevel::ShowRewards(core::Action onDone) {
    // Taken out of the member, so that a later call can't show the same reward again. The zone's
    // reward follows the level's, whether or not there was one.
    const auto reward = std::exchange(_levelReward, nullptr);
    auto showZone = While(this, [this, onDone = std::move(onDone)] { ShowZoneReward(onDone); });
    if (!reward) return showZone();
    // The stock is worked out now, since reward is gone by the time the overlay calls back. The
    // record is written only then; a reward that couldn't be shown goes straight to showZone
    // without one.
    const auto onTaken = [showZone, stock = StockOf(reward->drops)]() mutable {
        GameAnalyticsController::LogEvent(
            services::DropChangedMetaData({.type = "reward", .place = "level_complete", .stock = stock}));
        showZone();
    };
    ShowReward(
        *reward, [&] { ui::ShowRewardGetOverlay(reward->drops, reward->transaction, onTaken); }, showZone);
}

void AfterLevel::ShowZoneReward(core::Action onDone) {
    const auto reward = std::exchange(_zoneReward, nullptr);
    if (!reward) return onDone();
    // _zone is set by the same listener as _zoneReward, so it belongs to the reward shown here.
    const auto show = [&] { ui::ShowZoneRewardGetOverlay(_zone->title, reward->drops, reward->transaction, onDone); };
    ShowReward(*reward, show, onDone);
}

void AfterLevel::TurnMapTo(int levelId) {
    game::meta::GameAdsController::Instance()->NeedShowOnNavigationAds = false;  // the map turns by itself
    const auto zone = game::library::ZoneLibrary::Instance()->GetZoneByLevel(levelId);
    MapScene* map = MapScene::Instance();
    // Without a map, or for a level that lies in no zone, only the flag above has changed.
    if (map && zone) map->ChangeZone(zone, MapScene::EChangeZoneType::Navigator, true);
}

// The statue opens by itself if the player was looking at it before; else it does now.
void AfterLevel::OfferReward(int statueId) {
    // The statue's state is looked up when the delayed call runs, not now, so a reward taken in
    // the meantime isn't offered again.
    core::Juggler::Invoke(this, 2, [statueId] {
        const auto& statues = *Player::Instance()->Statues();
        if (statues.IsCollected(statueId) && !statues.IsDropGot(statueId))
            game::map::IMapGame::Instance()->OpenStatue(*game::library::StatueLibrary::Instance()->GetItem(statueId),
                                                        false);
    });
}

// A bonus level leads back to its statue.
void AfterLevel::GoToStatueOf(const LevelLibItem& level) {
    const auto statue = game::library::StatueLibrary::Instance()->GetByLevel(level.id);
    MapScene* map = MapScene::Instance();
    if (!map || !statue) return;
    TurnMapTo(level.id);
    _map = map->ReadyForInteractionEvent.Add([this, map, id = statue->id] {
        // Moving the subscription into a local leaves _map empty, so a further call during this
        // one returns at the check below. The handler stays subscribed until it has ended, and
        // then no longer.
        const Subscription thisCall = std::move(_map);
        if (!thisCall) return;  // the map says it again once the camera is there
        if (const auto* shown = map->GetStatue(id)) shown->MoveCameraToStatue();
        OfferReward(id);
    });
}

void AfterLevel::ShowNextLevel(const OnDone& onDone) {
    const LevelLibItem& played = Match3Scene::Instance()->TargetLevelLibItem();
    // Only usual levels lead on to a next one.
    if (!played.IsUsual()) {
        GoToStatueOf(played);
        return onDone({});
    }
    const int last = game::library::ControlLibrary::Instance()->Client()->lastLevel;
    const auto next = LevelLibrary::Instance()->GetItem(Progress().CurrentLevelId());
    // lastLevel itself is still offered: if it is 120, a raw order of 120 goes on and 121 ends the
    // chain.
    if (!next || Progress().RawCurrentLevelOrder() > last) return onDone({});
    if (!MapScene::IsInReach(*next)) {
        ui::OpenInternetAlertWindow([onDone] { onDone({}); });
        return;
    }
    OfferLevel({.levelId = next->id, .from = game::shared::OpenFrom::FromLevelWin}, onDone);
    // Comes after OfferLevel, so a window that throws while opening isn't recorded as opened.
    GameAnalyticsController::LogEvent(services::OpenWindowMetaData("next level"));
}

static services::MetaValues Played(const LevelLibItem& level) {
    return {.status = "play", .id = static_cast<uint32_t>(level.id)};
}

// Levels of the endless event are the saga's, too, but nobody goes back to them.
static void RecordReturn(const LevelLibItem& level, const game::shared::LevelWish& wish) {
    // With a current order of 30, level 12 counts as a return and level 30 doesn't.
    if (wish.eventNumber == 0 && level.pointId < Progress().CurrentLevelOrder())
        GameAnalyticsController::LogEvent(services::AlreadyPassedLevelMetaData(Played(level)));
}

// A level offered after a win comes with FromLevelWin, matches neither case and leaves no record
// here.
static void RecordPlay(const LevelLibItem& level, game::shared::OpenFrom from) {
    if (from == game::shared::OpenFrom::FromGamePanel)
        GameAnalyticsController::LogEvent(services::NextLevelMetaData(Played(level)));
    if (from == game::shared::OpenFrom::FromPillow)
        GameAnalyticsController::LogEvent(services::NextLevelPillowMetaData(Played(level)));
}

// The booster of an advert. It may have been chosen in its slot, too: that is the same one, unless there are two.
static game::library::Row<game::library::BoostLibItem> ExtraBoost(ui::IStartLevelWindow& chosen) {
    const auto& extra = chosen.ChosenExtraBoost();
    const bool isChosen = extra && std::ranges::count(chosen.ChosenBoosts(), extra) > 0;
    // With one booster left that is also in its slot, the extra is dropped, so it isn't taken
    // twice; with two, both go along.
    return isChosen && Player::Instance()->Boosts()->GetBoostCount(extra->id) < 2 ? nullptr : extra;
}

void AfterLevel::OfferLevel(const game::shared::LevelWish& wish, OnDone onDone) {
    const bool isEvent = wish.eventNumber > 0;
    const auto pictures = isEvent ? Event().Factory() : nullptr;
    // Stays null outside the event, and also where the event has no factory.
    const auto background = pictures ? pictures->GetSprite("autoEventBg", true) : nullptr;
    const auto level = LevelLibrary::Instance()->GetItem(wish.levelId);
    // A developer's test leaves the player's planned level alone.
    if (!wish.debugMode) Progress().SetPlannedLevel(*level, isEvent);
    ui::OpenStartLevelWindow(
        level, isEvent || wish.debugMode ? 0 : Progress().GetStars(*level),
        [onDone = std::move(onDone), level, wish, background](bool play, ui::IStartLevelWindow& chosen) {
            if (play && !MapScene::IsInReach(*level)) {  // any more
                // onDone isn't called here, so the chain stays open and no level begins.
                ui::TellNoInternet();
                return;
            }
            // Worked out before onDone hands control on, so RecordPlay below needn't ask the
            // window any more.
            const bool isTapped = play && !wish.debugMode && !chosen.BeginsByItself();
            if (play && !wish.debugMode) RecordReturn(*level, wish);
            onDone(play ? Next(StartLevelEventData{
                              .level = level,
                              .startBoosts = chosen.ChosenBoosts(),
                              .extraStartBoost = ExtraBoost(chosen),
                              .eventNumber = wish.eventNumber,
                              .background = background,
                              .freeStartBoosts = chosen.FreeBoostId() != 0,  // and whatever else is taken along
                              .debugMode = wish.debugMode,
                              .replay = wish.replay})
                        : Next());
            if (isTapped) RecordPlay(*level, wish.from);
        },
        false, nullptr, wish.eventNumber, {wish.debugMode, wish.replay});
}

void AfterLevel::ShowLoss(const OnDone& onDone) {
    ShowAdvert(game::shared::EAdsPlace::Level_Fail);
    const StartLevelEventData& played = Match3Scene::Instance()->StartedWith();
    // The window opens without waiting for the advert to end.
    const ui::TrialStart trial{played.debugMode, played.replay};
    ui::OpenRestartLevelWindow(
        played.level,
        [onDone, played](bool play, const auto& boosts) {
            // Another try starts from the same data but only with the boosters chosen now. The
            // extra one and the free ones belonged to the lost round, so both are cleared.
            StartLevelEventData again = played;
            again.startBoosts = boosts;
            again.extraStartBoost = nullptr;
            again.freeStartBoosts = false;
            // Whoever gives up on a bonus level finds the map back at their current level rather
            // than at the bonus level's place. Event levels and usual ones leave the map as it is.
            if (!play && played.eventNumber == 0 && !played.level->IsUsual()) TurnMapTo(Progress().CurrentLevelId());
            onDone(play ? Next(again) : Next());
        },
        played.eventNumber, trial);
}

}  // namespace app

/*
 * Decides for each place whether an advert may be shown, passes it to the ads service and counts
 * it in the player's data. CanShowAds joins the table row, the network, the count and the
 * cooldown. LookForOffers asks it about the rewarded places and raises an event when the set of
 * them changes, while LookForNewDay clears the counts. ReloadData has to come before Init and all
 * that counts, since _adsData is null until then.
 */
#include "game/meta/ads/GameAdsController.h"

#include "core/Juggler.h"
#include "core/util/TimeUtil.h"
#include "engine/Clock.h"
#include "engine/device/OnlineStatus.h"
#include "engine/scene/Fields.h"
#include "game/library/ControlLibrary.h"
#include "game/player/Player.h"
#include "game/player/RecordedPlayer.h"
#include "game/player/document/PlayerData.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"

namespace game::meta {

using enum shared::EAdsPlace;
using services::GameAnalyticsController, services::ShowAdResult;

// Indexed by the value of the place, so the names have to stand in the order of the enumerators.
static constexpr const char* PlaceNames[] = {
    "None",        "LevelFailTurns", "Lives", "Level_Fail",       "DailyAdsTV", "Lvl_Start", "DailyBonus",
    "MapFinished", "Main",           "Bank",  "Victory_curtains", "ChangeZone", "Daily"};
static constexpr int PlaceCount = std::size(PlaceNames);
// There are 13 names, so 13 must not be an enumerator: a value without one is spelt as a cast,
// with a bracket. A place added at the end without a name stops the build, but the order of the
// names isn't checked.
static_assert(engine::EnumName<static_cast<shared::EAdsPlace>(PlaceCount)>().find(')') != std::string_view::npos,
              "a place has no name here");

static int64_t Now() { return core::TimeUtil::GetTimestamp(); }

services::EAdType GameAdsController::GetAdTypeByPlace(EAdsPlace place) {
    switch (place) {
        case None: return EAdType::None;
        case Level_Fail:
        case Main:
        case Victory_curtains:
        case ChangeZone: return EAdType::Interstitial;
        // A new place is a rewarded one unless it is listed above.
        default: return EAdType::Rewarded;
    }
}

// ---- Whether there is one

library::Row<library::AdvTargetingLibItem> GameAdsController::GetLibItem(EAdsPlace place) const {
    return library::AdvTargetingLibrary::Instance()->GetItemByTargeting(place);
}

bool GameAdsController::CanShowAds(EAdsPlace place) const {
    const auto row = GetLibItem(place);
    // The row is tested before its fields are read. With a maxViewCount of 3 the third advert is
    // still allowed at a count of 2, and refused at 3.
    return library::ControlLibrary::Instance()->Client()->adsEnabled && engine::OnlineStatus::Instance()->IsOnline() &&
           row && player::Drops::AreKnown(row->drop) && IsAdsInitialized() && IsAdLoaded(place) &&
           GetShowsCount(place) < row->maxViewCount && IsRested(place, row->cooldown);
}

// Those between levels keep a distance, wherever the last one was. One that lies ahead was shown while the device's
// clock was wrong.
bool GameAdsController::IsRested(EAdsPlace place, int cooldown) const {
    const auto isRecent = [cooldown](const player::AdsInfo& info) {
        const int64_t age = Now() - info.showInterstitialAdLastTimeStamp;
        return age >= 0 && age < cooldown;
    };
    // Looks at the stamps of all places, but with the cooldown of the one asked about. With a
    // cooldown of 60 and an advert at 1000, 1059 is too early and 1060 is not.
    return GetAdTypeByPlace(place) != EAdType::Interstitial || std::ranges::none_of(_adsData->ads, isRecent);
}

player::Drops GameAdsController::GetDrops(EAdsPlace place) const {
    const auto row = GetLibItem(place);
    return row && player::Drops::AreKnown(row->drop) ? player::Drops(row->drop) : player::Drops();
}

int GameAdsController::GetMaxShows(EAdsPlace place) const {
    const auto row = GetLibItem(place);
    // A place without a row has a maximum of 0, so it counts as used up even before its first
    // advert.
    return row ? row->maxViewCount : 0;
}

bool GameAdsController::IsNeedToDownloadAds() const {
    // Starts at 1 to pass over None. Only the counts matter here, not the cooldown or the network.
    for (int place = 1; place < PlaceCount; ++place)
        if (!IsMaxShowsReached(static_cast<EAdsPlace>(place))) return true;
    return false;
}

// ---- Showing it

// One that brings a reward counts once it was watched: the phone may end the game before. All others count from their
// beginning: who ends the game to be rid of one has seen it.
void GameAdsController::ShowAd(EAdsPlace place, const player::Drops& drops, std::function<void(EAdStatus)> onDone) {
    const EAdType type = GetAdTypeByPlace(place);
    const bool isRewarded = type == EAdType::Rewarded;
    if (auto* info = Find(place); info && !isRewarded) {
        info->showInterstitialAdLastTimeStamp = static_cast<int>(Now());
        ReserveShowCount(place);
        DispatchInternalDataChanged();
    }
    // The stock is taken now, before the caller can hand over the reward in onDone.
    const auto onShown = [this, place, isRewarded, stock = StockOfAdvert(drops),
                          onDone = std::move(onDone)](ShowAdResult result) {
        // Started is only a notice: the count, the record and the caller wait for the final
        // status.
        if (result.Status == EAdStatus::Started) return;
        const bool isWatched = result.Status == EAdStatus::Watched;
        if (isRewarded && isWatched) AddShowCount(place, 1);
        // Only the count is taken back. The time stamp stays, so the cooldown runs on.
        if (!isRewarded && !isWatched) UnReserveShowCount(place);
        DispatchInternalDataChanged();
        // A lambda, because the place decides whether it runs before or after onDone.
        const auto record = [&] {
            GameAnalyticsController::LogAdsEvent(stock, place, result.AdType, result.Status);
            if (result.Status == EAdStatus::Watched || result.Status == EAdStatus::Skipped)
                GameAnalyticsController::LogEvent(services::AdsWindowMetaData(place, {}));
        };
        // An overlay hands over what these bring: the records tell of the stock without it.
        const bool isTakenLater = place == DailyAdsTV || place == Lvl_Start || place == Bank;
        if (isTakenLater) record();
        if (onDone) onDone(result.Status);
        if (!isTakenLater) record();
    };
    _ads.ShowAd(PlaceNames[static_cast<int>(place)], type, onShown,
                [place, stock = StockOfAdvert(drops)](const services::PaidAdResult& paid) {
                    GameAnalyticsController::LogAdsPaidEvent(paid.Status, stock, place, paid.AdType, paid.AdRevenue);
                });
}

// ---- Counting

player::AdsInfo* GameAdsController::Find(EAdsPlace place) const {
    // The pointer leads into the vector, so it must not be kept across a push_back such as the one
    // in Init.
    const auto found = std::ranges::find(_adsData->ads, place, &player::AdsInfo::place);
    return found == _adsData->ads.end() ? nullptr : &*found;
}

int GameAdsController::GetShowsCount(EAdsPlace place) const {
    const auto* info = Find(place);
    return info ? info->showCount : 0;
}
void GameAdsController::AddShowCount(EAdsPlace place, int count) {
    // Stops at 0: an advert reserved before midnight may be taken back after the counts were
    // cleared, and 0 - 1 stays 0. Nothing is dispatched here, that is left to the caller.
    if (auto* info = Find(place)) info->showCount = std::max(0, info->showCount + count);
}
void GameAdsController::ResetShowCount(EAdsPlace place) {
    if (auto* info = Find(place)) info->showCount = 0;
    DispatchInternalDataChanged();
}

void GameAdsController::SetStartLevelBoost(int boostId) {
    _adsData->startLevelBoostId = boostId;
    DispatchInternalDataChanged();
}

// The adverts TV has a day of its own.
void GameAdsController::ResetAllShowCounts() {
    for (auto& info : _adsData->ads)
        if (info.place != DailyAdsTV) info.showCount = 0;
    _adsData->failLivesShowCount = _adsData->showroomFailLivesShowCount = 0;
    OnShowCountsReset();
}

// A call that waits for midnight would sleep with the phone.
void GameAdsController::LookForNewDay() {
    const int64_t now = Now();
    constexpr int64_t Day = core::TimeUtil::SECONDS_PER_DAY;
    // Whole days since the epoch are compared: 86399 / 86400 is 0 and 86400 / 86400 is 1. A clock
    // that was set back to another day clears the counts too.
    if (now / Day == _adsData->lastDayTimestamp / Day) return;
    // Set before the reset, so a listener of OnShowCountsReset that leads back here finds the day
    // already noted.
    _adsData->lastDayTimestamp = static_cast<int>(now);
    ResetAllShowCounts();
    DispatchInternalDataChanged();
}

// It hangs on the network, on the player and on the tables, so it is looked up, twice a second.
void GameAdsController::LookForOffers() {
    // The first call looks at once; after that 29 calls are skipped and the 30th looks again.
    if (--_framesToSkip > 0) return;
    _framesToSkip = 30;
    uint32_t offers = 0;
    for (int i = 1; i < PlaceCount; ++i)
        if (const auto place = static_cast<EAdsPlace>(i);
            GetAdTypeByPlace(place) == EAdType::Rewarded && CanShowAds(place))
            offers |= 1u << i;
    if (offers == _offers) return;
    // Keeps the bits that are set now and weren't before: with 0110 before and 1100 now, 1000 is
    // new. If adverts have only gone, this becomes 0.
    _newOffers = offers & ~std::exchange(_offers, offers);
    _lastChange = engine::Clock::Instance().Time();
    OnOffersChanged();
}

bool GameAdsController::HasJustCome(EAdsPlace place) const {
    return (_newOffers >> static_cast<int>(place) & 1) && engine::Clock::Instance().Time() < _lastChange + 0.5;
}

// The counts are changed in the player's document itself, so the pointer has to be renewed
// whenever that is replaced.
void GameAdsController::ReloadData(player::PlayerData& newData) { _adsData = &newData.adsData; }

void GameAdsController::Init() {
    // Gives each place an entry, None included, so that Find has something to count in. Entries
    // that exist keep their counts.
    for (int i = 0; i < PlaceCount; ++i)
        if (const auto place = static_cast<EAdsPlace>(i); !Find(place)) _adsData->ads.push_back({.place = place});
    // Once right away, so that yesterday's counts are gone before the first update.
    LookForNewDay();
    _updates += core::Juggler::AddUpdateHandler([this] { LookForNewDay(); });
    _updates += core::Juggler::AddUpdateHandler([this] { LookForOffers(); });
    if (library::ControlLibrary::Instance()->Client()->adsEnabled)
        _ads.InitAdsApi(ADS_KEY, player::Player::Instance()->Settings().PublicId());
}

void GameAdsController::Dispose() {
    // The update handlers go first, since LookForOffers would otherwise still ask _ads after it
    // was disposed of.
    Clear();
    _ads.Dispose();
}

}  // namespace game::meta

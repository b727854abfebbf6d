/*
 * Keeps the player's progress through the levels in the document that ReloadData points to.
 * SetPlayingLevel remembers the level in play, and FinishLevel settles it: it logs the result,
 * tells the listeners, then sends a win to the usual or the bonus branch. Usual levels rest on two
 * values that must agree: the order of the next level, and a list of stars with one place for each
 * level won, level 1 at index 0. Bonus levels have lists of their own and add nothing to the total
 * of stars.
 */
#include "game/player/progress/LevelController.h"

#include <numeric>

#include "game/library/ControlLibrary.h"
#include "game/library/map/StatueLibrary.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/StatuesController.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/LevelRecords.h"

namespace game::player {

using library::LevelLibrary;

static const LevelLibrary::Items& Levels() { return LevelLibrary::Instance()->LevelsByOrder(); }

// The tables may name a last level that they don't have.
static int LastLevel() {
    // With an empty table this is -1, and the inner max then keeps the upper bound at 0, as
    // std::clamp needs bounds in order. With 50 levels and a configured last level of 60 the
    // result is 49.
    const int last = static_cast<int>(Levels().size()) - 1;
    return std::clamp(library::ControlLibrary::Instance()->Client()->lastLevel, 0, std::max(0, last));
}

// The stored order should be one more than the number of levels with stars. If it lags, it is
// rebuilt from them: a stored 3 with 5 places of stars becomes 6, and a stored 0 with none becomes
// 1. Only the returned value is held to the last level; the stored one may go beyond it.
int LevelController::CurrentLevelOrder() {
    if (Levels().empty()) return 0;
    const int64_t last = LastLevel(), won = LevelsCompleteCount();
    if (_levelData->currentLevelOrder < last && won >= _levelData->currentLevelOrder) {
        _levelData->currentLevelOrder = static_cast<uint32_t>(won) + 1;
        DispatchInternalDataChanged();
    }
    return static_cast<int>(std::min<int64_t>(last, _levelData->currentLevelOrder));
}

int LevelController::RawCurrentLevelOrder() const {
    return Levels().empty() ? 0 : Within32Bits(_levelData->currentLevelOrder);
}

int LevelController::CurrentLevelId() const {
    if (Levels().empty()) return 0;
    const auto& level = Levels()[static_cast<size_t>(std::min(RawCurrentLevelOrder(), LastLevel()))];
    return level ? level->id : 0;
}

// Compares with the stored order, without the repair that CurrentLevelOrder makes. The widening
// keeps a signed place from being compared as unsigned.
bool LevelController::IsComplete(int levelId) const {
    const auto level = LevelLibrary::Instance()->GetItem(levelId);
    if (!level) return false;
    if (level->IsUsual()) return level->pointId < int64_t{_levelData->currentLevelOrder};
    return std::ranges::count(_levelData->currentBonusLevelOrders, static_cast<uint32_t>(level->pointId)) > 0;
}

bool LevelController::IsAvailable(int levelId) {
    const auto level = LevelLibrary::Instance()->GetItem(levelId);
    if (!level) return false;
    if (level->IsUsual()) return level->pointId <= CurrentLevelOrder();
    // For a bonus level this field holds the id of the usual level that opens it.
    const auto usual = LevelLibrary::Instance()->GetItem(level->typeLevel.levelData);
    // CurrentLevelOrder runs first, so IsComplete sees the repaired order. It also adds the limit
    // of the last offered level: if that is 49, a bonus level behind level 52 stays shut even when
    // 52 was won.
    return usual && usual->pointId <= CurrentLevelOrder() && IsComplete(usual->id);
}

int LevelController::GetStars(const LevelLibItem& levelLibItem) const {
    if (!levelLibItem.IsUsual()) return GetStarsForBonusLevelsByOrder(levelLibItem.pointId);
    const auto& stars = _levelData->stars;
    // Level 1 has index 0. A place of 0 gives -1, which becomes a huge size_t, fails the bounds
    // check and yields 0 stars.
    const auto place = static_cast<size_t>(int64_t{levelLibItem.pointId} - 1);
    return place < stars.size() ? static_cast<int>(stars[place]) : 0;
}

int LevelController::GetStarsForBonusLevelsByOrder(int levelOrder) const {
    auto found = std::ranges::find(_levelData->bonusStars, levelOrder, &BonusStarItem::levelOrder);
    return found == _levelData->bonusStars.end() ? 0 : found->starsCount;
}

bool LevelController::CanGetDrop(const LevelLibItem& level) const {
    return !level.drop.empty() &&
           std::ranges::count(_levelData->getedDropLevelIds, static_cast<uint32_t>(level.id)) == 0;
}

void LevelController::SetPlannedLevel(const LevelLibItem& level, bool fromAutoEvent) {
    _levelData->plannedLevel = {static_cast<uint32_t>(level.id), level.typeLevel.typeLevel, fromAutoEvent};
}

void LevelController::SetPlayingLevel(const LevelLibItem& levelLibItem) {
    _levelData->isPlayingLevel = true;
    _levelData->keptWin = {};
    _playingLevel = LevelLibrary::Instance()->GetItem(levelLibItem.id);
    DispatchInternalDataChanged();
}

void LevelController::SetPlayedLevelSeed(int seed) {
    _levelData->lastPlayedSeed = seed;
    DispatchInternalDataChanged();
}

void LevelController::CountPlaying(const LevelLibItem& level) {
    auto& counts = _levelData->playingLevels;
    const auto id = static_cast<uint32_t>(level.id);
    if (auto count = std::ranges::find(counts, id, &PlayingLevel::levelId); count != counts.end())
        ++count->countPlaying;
    else
        counts.push_back({id, 1});
    DispatchInternalDataChanged();
}

// Doesn't look for duplicates; CanGetDrop only asks whether the id is there at all.
void LevelController::SetDropGetted(const LevelLibItem& level) {
    _levelData->getedDropLevelIds.push_back(static_cast<uint32_t>(level.id));
}

void LevelController::FinishLevel(const shared::LevelResult& result) {
    _levelData->isPlayingLevel = false;
    // Chosen before Win, which moves the current level on. Without a level in play the stored
    // current one is taken. A defeat leaves the level in play set, so finishing again counts for
    // the same one.
    _playedLevel = _playingLevel ? _playingLevel : LevelLibrary::Instance()->GetItem(CurrentLevelId());
    if (!result.isVictory) {
        services::GameAnalyticsController::LogEvent(services::FailedLevelData());
        ++_levelData->failStreak;
    } else {
        services::CompleteLevelData record;
        record.stars = static_cast<uint32_t>(result.starsAquaired);  // also of a win whose round has gone
        services::GameAnalyticsController::LogEvent(record);
        _levelData->failStreak = 0;
    }
    // Told before Win, so listeners still find the order and stars from before this result.
    if (_playedLevel) OnLevelFinished(*_playedLevel, result);
    if (result.isVictory) {
        // A win in the auto event only announces its stars; the level's own stars, the total and
        // the order stay as they are.
        if (result.fromAutoEvent)
            OnUsualTotalStarsCountChange(result.starsAquaired);
        else if (_playedLevel)
            Win(*_playedLevel, result.starsAquaired);
    }
    DispatchInternalDataChanged();
}

void LevelController::Win(const LevelLibItem& level, int stars) {
    if (level.IsUsual())
        WinUsualLevel(level, stars);
    else
        WinBonusLevel(level, stars);
    // The argument refers to the played level's row, not to this one. It is cleared before the
    // event, so listeners no longer find a level in play.
    _playingLevel.reset();
    OnCurrentLevelChanged();
}

void LevelController::WinBonusLevel(const LevelLibItem& level, int stars) {
    auto& won = _levelData->currentBonusLevelOrders;
    if (std::ranges::count(won, static_cast<uint32_t>(level.pointId)) == 0)
        won.push_back(static_cast<uint32_t>(level.pointId));
    auto& best = _levelData->bonusStars;
    if (auto item = std::ranges::find(best, level.pointId, &BonusStarItem::levelOrder); item != best.end())
        item->starsCount = std::max(item->starsCount, stars);
    else
        best.push_back({level.pointId, stars});
    // Must follow the entry in the won list above, because Collect asks IsComplete about each of
    // the statue's levels, this one included.
    if (auto statue = library::StatueLibrary::Instance()->GetByLevel(level.id))
        Player::Instance()->Statues()->Collect(statue->id);
}

void LevelController::WinUsualLevel(const LevelLibItem& level, int stars) {
    // Replays of earlier levels skip this block, so they neither move the order nor complete a
    // zone again.
    if (level.pointId >= int64_t{_levelData->currentLevelOrder}) {
        ++_levelData->currentLevelOrder;
        const auto& zones = *library::ZoneLibrary::Instance();
        if (auto zone = zones.GetZoneByLevel(level.id); zone && zones.GetMaxLevelInZone(*zone) == level.id) {
            Player::Instance()->SetLastEnabledPlayerLevel(level.pointId);  // the next one's comic is still to be seen
            // Listeners are told while the new order is stored but this level's stars aren't yet.
            OnZoneCompleted(*zone);
        }
    }
    // Needed even if the win brings no stars: StarsOf makes the level's place in the list, and
    // LevelsCompleteCount counts places.
    uint32_t& best = StarsOf(level);
    if (stars <= int64_t{best}) return;
    // Writes the new best and takes the old one off in one step: going from 1 star to 3 stores 3
    // and adds 2 to the total.
    const auto more = static_cast<uint32_t>(stars) - std::exchange(best, static_cast<uint32_t>(stars));
    _levelData->totalStars += more;
    OnUsualTotalStarsCountChange(static_cast<int>(more));
}

// Levels are won in their order, so a new place is the next one; but a document may lack those of levels before.
uint32_t& LevelController::StarsOf(const LevelLibItem& usual) {
    auto& all = _levelData->stars;
    const auto order = static_cast<size_t>(std::max(1, usual.pointId));
    // Runs after the order has moved. If level 5 was just won, the order is 6; with only 2 places
    // the list grows to 5, and levels 3 and 4 get 0 stars. A level at or beyond the order gets
    // just one new place, and the min below then picks that last place.
    if (order > all.size()) all.resize(order < _levelData->currentLevelOrder ? order : all.size() + 1);
    return all[std::min(order, all.size()) - 1];
}

void LevelController::ReloadData(PlayerData& newData) { _levelData = &newData.levels; }

// Those of bonus levels were once part of the sum.
void LevelController::RecountStars() {
    // The flag is stored in the document, so the sum is rebuilt once for each document and left
    // alone at later starts.
    if (std::exchange(_levelData->removedBonusStars, true)) return;
    _levelData->totalStars = std::accumulate(_levelData->stars.begin(), _levelData->stars.end(), 0u);
}

}  // namespace game::player

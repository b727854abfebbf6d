/*
 * Draws levels from the level table for a player who stands at the last one, along a curve of
 * hardness that starts over at its end. Init and TurnOnEvent go through CheckData, which sorts the
 * table into three lists and keeps or replaces the current level; SetLevelComplete notes a win.
 * Both ways lead to SetCurrentLevel, which walks the curve and takes an id from
 * TryGetLevelIdForPlay. Progress lives in the record behind _derivedSaveItem, so ReloadData has to
 * come before Init.
 */
#include "game/meta/events/AutoEventController.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/Random.h"
#include "game/library/ControlLibrary.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/LevelController.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"

namespace game::meta {

using library::ELevelHardness;
using library::LevelLibrary;
using player::Player;

void AutoEventController::ReloadData(player::PlayerData& newData) {
    _derivedSaveItem = &newData.autoEventItem;
    Bind(newData.autoEventItem);
}

void AutoEventController::Init() {
    // Comes first: it finds the LibItem() that CheckData needs, and it may call this class's
    // ResetSaveData, which writes through _derivedSaveItem.
    EventController::Init();
    _derivedSaveItem->lastProcessedDifficultyCurveIndex =
        std::max(0, _derivedSaveItem->lastProcessedDifficultyCurveIndex);
    CheckData();
}

void AutoEventController::Clear() {
    _pictures.Clear();
    _lacksBundle = false;
    _derivedSaveItem = nullptr;
    EventController::Clear();
}

// ---- How it comes and goes

bool AutoEventController::IsActive() const {
    // Doesn't look at isActiveState, so TryOn and TryOff can hold the two against each other. With
    // lastLevel 200 the player must be at order 200 with 200 levels won; if the table later says
    // 220, this turns false and TryOff ends the run.
    const auto control = library::ControlLibrary::Instance()->Client();
    if (!LibItem() || !_derivedSaveItem || !control || control->lastLevel < 0) return false;
    player::LevelController& levels = *Player::Instance()->Levels();
    return levels.CurrentLevelOrder() == control->lastLevel && levels.LevelsCompleteCount() >= control->lastLevel;
}

// Without the picture of its place nobody gets there.
bool AutoEventController::IsReadyToShow() const {
    return IsActive() && _canGetLevels && Factory() && Factory()->Contains("AutoEventScreenBg");
}

bool AutoEventController::TryOn(int64_t time) {
    if (!_derivedSaveItem || _derivedSaveItem->isActiveState || time == -1 || !IsActive()) return false;
    const int now = player::Within32Bits(CurrentTime() - 1);
    // A reset keeps the begin dates, so later runs only need the end below. Without a date of its
    // last iteration the base Init would switch the event off after a reload.
    if (BeginsFirstTime())
        _derivedSaveItem->beginEventDate = _derivedSaveItem->beginEventDateLastIteration =
            _derivedSaveItem->stateEndServerTime = now;
    // The next start takes one without an end for switched off: nobody would reset it then.
    if (_derivedSaveItem->stateEndServerTime == 0) _derivedSaveItem->stateEndServerTime = now;
    return TurnOnEvent();
}

bool AutoEventController::TurnOnEvent() {
    if (!EventController::TurnOnEvent()) return false;
    services::GameAnalyticsController::LogEvent(services::AutoEventMetaData({.status = "start"}));
    // At Init the event may not have been active yet, and CheckData then did nothing.
    CheckData();
    return true;
}

bool AutoEventController::TryOff(int64_t) {
    if (!_derivedSaveItem || !_derivedSaveItem->isActiveState || IsActive()) return false;
    services::GameAnalyticsController::LogEvent(services::AutoEventMetaData({.status = "finished"}));
    TurnOffEvent();
    ResetSaveData();
    return true;
}

void AutoEventController::ResetSaveData() {
    _derivedSaveItem->lastProcessedDifficultyCurveIndex = 0;
    _derivedSaveItem->completedAutoEventLevels.clear();
    _derivedSaveItem->currentPlayedLevel = _derivedSaveItem->currentPlayedLevelIndex = 0;
    // Last, because it saves the record with the fields cleared above.
    EventController::ResetSaveData();
}

// ---- Its levels

library::Row<library::LevelLibItem> AutoEventController::GetAutoEventLevel() const {
    return LevelLibrary::Instance()->GetItem(_derivedSaveItem->currentPlayedLevel);
}

void AutoEventController::CheckData() {
    if (!IsActive()) return;
    FindLevels();
    const int current = _derivedSaveItem->currentPlayedLevel;
    int& number = _derivedSaveItem->currentPlayedLevelIndex;
    // With no current level the count starts at 1. If level 57 was number 12 and has left the
    // table, another is drawn below, but it is still number 12.
    number = current == 0 ? 1 : std::max(1, number);  // levels without a number are the saga's
    for (const auto* levels : {&_easy, &_medium, &_hard})
        if (current != 0 && std::ranges::count(*levels, current) > 0) return;
    SetCurrentLevel();
}

void AutoEventController::FindLevels() {
    for (auto* levels : {&_easy, &_medium, &_hard}) levels->clear();
    for (const auto& level : LevelLibrary::Instance()->EnumerateItems())
        if (auto* levels = LevelsOf(level->difficulty)) levels->push_back(level->id);
    // True once the curve asks for at least one hardness that has levels; an empty curve gives
    // false. SetCurrentLevel relies on this for its loop to end.
    _canGetLevels = std::ranges::any_of(LibItem()->event.difficultyCurve, [this](ELevelHardness hardness) {
        const auto* levels = LevelsOf(hardness);
        return levels && !levels->empty();
    });
    if (_canGetLevels) return;
    const bool hasAny = !_easy.empty() || !_medium.empty() || !_hard.empty();
    logs::Warning("{}", hasAny ? "wrong set levels for autoevent" : "not levels for autoevent");
}

std::vector<int>* AutoEventController::LevelsOf(ELevelHardness hardness) {
    switch (hardness) {
        case ELevelHardness::Easy: return &_easy;
        case ELevelHardness::Medium: return &_medium;
        case ELevelHardness::Hard: return &_hard;
    }
    return nullptr;
}

void AutoEventController::SetLevelComplete() {
    player::AutoEventItem& item = *_derivedSaveItem;
    for (int* count : {&item.currentPlayedLevelIndex, &item.lastProcessedDifficultyCurveIndex})
        *count = player::Within32Bits(int64_t{*count} + 1);
    // Has to be noted before the next draw, which overwrites currentPlayedLevel and leaves out
    // what has been won.
    item.completedAutoEventLevels.push_back(item.currentPlayedLevel);
    SetCurrentLevel();
}

// Hardnesses without levels are left out.
void AutoEventController::SetCurrentLevel() {
    const auto& curve = LibItem()->event.difficultyCurve;
    int& position = _derivedSaveItem->lastProcessedDifficultyCurveIndex;
    while (_canGetLevels) {
        // The position is a reference into the record, so wrapping and skipping are saved with the
        // level. With the curve Easy, Hard, Medium and no hard levels, position 1 gives no id, 2
        // gives a medium one, and 3 after the win becomes 0.
        if (static_cast<size_t>(position) >= curve.size()) position = 0;
        if (const int id = TryGetLevelIdForPlay(curve[static_cast<size_t>(position)])) {
            _derivedSaveItem->currentPlayedLevel = id;
            SaveState();
            logs::Info("AutoEvent currentLevel = {} ProcessedDifficultyCurveIndex = {}", id, position);
            return;
        }
        ++position;
    }
}

// One that hasn't been won yet, as long as there is any.
int AutoEventController::TryGetLevelIdForPlay(ELevelHardness hardness) {
    const auto* levels = LevelsOf(hardness);
    if (!levels || levels->empty()) return 0;
    std::vector<int>& completed = _derivedSaveItem->completedAutoEventLevels;
    std::vector<int> candidates;
    for (int id : *levels)
        if (std::ranges::count(completed, id) == 0) candidates.push_back(id);
    if (candidates.empty()) {
        // Only this hardness starts over. With easy levels 3, 5, 9 and 3, 5, 9, 14 won, 14 stays
        // noted and all three can be drawn again, even the one just won.
        std::erase_if(completed, [&](int id) { return std::ranges::count(*levels, id) > 0; });
        candidates = *levels;
    }
    return candidates[static_cast<size_t>(engine::random::Below(static_cast<int>(candidates.size())))];
}

// ---- Its pictures

void AutoEventController::LoadBundles() {
    // EventsController calls this at each of its ticks while the event is active, so loading and
    // the error about a missing bundle must happen once.
    if (_pictures.IsWanted() || _lacksBundle) return;
    const auto bundle = GetBundleLibItem();
    _lacksBundle = !bundle;
    if (_lacksBundle) return logs::Error("Event bundle is null! Event will not show. Event id: {}", LibItem()->id);
    _pictures.Load(*bundle, [id = LibItem()->id] { logs::Error("the pictures of event {} couldn't be loaded", id); });
}

}  // namespace game::meta

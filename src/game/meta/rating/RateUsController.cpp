/*
 * Decides when the player may be asked for a rating and records the response. A won level leads to
 * OpenRateUsWindow, which checks the conditions and leaves a window name until
 * OnRateUsWindowOpened clears it. OnRateClick and OnCancelClick write to rateUsData in the
 * player's document, where the checks read it next time. ReloadData has to supply that document
 * before any of this is used.
 */
#include "game/meta/rating/RateUsController.h"

#include "core/device/OperatingSystem.h"
#include "core/util/InternetChecker.h"
#include "core/util/TimeUtil.h"
#include "game/library/ControlLibrary.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/LevelController.h"

namespace game::meta {

static const library::RateUsControls& Rules() { return library::ControlLibrary::Instance()->Client()->rateUs; }

bool RateUsController::IsNativeShowsLimitReached() const {
    const auto& shows = _document->rateUsData.nativeShows;
    // A limit below 1 counts as reached from the start; with a limit of 3 the third recorded show
    // reaches it.
    return Rules().showsLimit < 1 || static_cast<int>(shows.size()) >= Rules().showsLimit;
}

bool RateUsController::IsCurrentVersionRated() const {
    return _document->rateUsData.completedBuildVersion == core::OperatingSystem::Info().GameVersion();
}

bool RateUsController::IsIntervalToShowPassed() const {
    return core::TimeUtil::GetTimestamp() - _document->rateUsData.lastShowStamp > Rules().interval;
}

bool RateUsController::IsSessionIntervalReached() const {
    const player::RateUsData& data = _document->rateUsData;
    // OnRateClick stores the stamp together with the rating, so after five stars this stays false
    // however many sessions follow. For lower ratings, with an interval of 5 and a last show in
    // session 10, session 16 is the first that passes.
    if (data.rating >= 5) return data.lastShowStamp == 0;
    return _document->sessionId - data.lastShowSessionId > Rules().sessionInterval;
}

// The limit on native shows is no part of this; it has to be asked for separately.
bool RateUsController::CanShowRateWindow() const {
    const bool isSettled = Rules().revoteSupported && IsCurrentVersionRated();
    return !isSettled && core::InternetChecker::IsConnectionAvailable() && IsIntervalToShowPassed() &&
           IsSessionIntervalReached();
}

void RateUsController::OpenRateUsWindow(std::string_view triggerType) {
    if (!CanShowRateWindow()) return;
    const auto item = library::RateUsWindowLibrary::Instance()->GetSuitableItem(triggerType);
    if (!item) return;
    // The first is dropped when the window opens; the second stays, so the item can still be
    // looked up afterwards.
    _suitableItem = _lastSuitableItem = item;
    _windowToOpen = item->windowType;
}

void RateUsController::OnRateUsWindowOpened() {
    _suitableItem.reset();
    _windowToOpen.clear();
}

void RateUsController::OnRateClick(int rating, bool isNative) {
    player::RateUsData& data = _document->rateUsData;
    data.rating = rating;
    data.lastShowStamp = data.completeStamp = static_cast<int>(core::TimeUtil::GetTimestamp());
    data.completedBuildVersion = core::OperatingSystem::Info().GameVersion();
    data.lastShowSessionId = _document->sessionId;
    // The length of this list is what IsNativeShowsLimitReached compares with the limit.
    if (isNative) data.nativeShows.push_back(data.lastShowStamp);
    DispatchInternalDataChanged();
}

void RateUsController::OnCancelClick() {
    _document->rateUsData.lastShowStamp = static_cast<int>(core::TimeUtil::GetTimestamp());
    DispatchInternalDataChanged();
}

void RateUsController::ReloadData(player::PlayerData& newData) { _document = &newData; }

// The subscription goes first, so that no finished level can reach the checks once the document is
// null.
void RateUsController::Clear() {
    _levels.reset();
    _document = nullptr;
}

// The level that was won is still the current one then.
void RateUsController::Init() {
    _levels = player::Player::Instance()->Levels()->OnLevelFinished.Add(
        [this](const library::LevelLibItem& level, const shared::LevelResult& result) {
            if (result.isVictory && !result.fromAutoEvent && level.IsUsual())
                OpenRateUsWindow(RateUsWindowLibItem::ConstShowTriggerType::WIN_LEVEL);
        });
}

}  // namespace game::meta

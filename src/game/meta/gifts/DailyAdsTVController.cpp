/*
 * Leads the player through the day's advert steps, with the progress kept in DailyAdsTVData.
 * GetLibItems chooses the steps once and saves their ids; DrawNext fixes the reward before the
 * advert that completes a step, and Take gives it and adds it to takenDropsIds, whose size is
 * thereby the number of the next step. Update runs each frame and starts a new day by the server's
 * clock, which drops the steps, the drawn reward and the progress together.
 */
#include "game/meta/gifts/DailyAdsTVController.h"

#include <algorithm>

#include "core/Juggler.h"
#include "core/util/TimeUtil.h"
#include "engine/device/OnlineStatus.h"
#include "game/meta/ads/GameAdsController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/resources/DropController.h"

namespace game::meta {

using core::TimeUtil;
using library::DailyAdsTVLibrary;
using player::DropItem;
using player::Player;
using shared::EAdsPlace;

static const shared::ServerClock& Clock() { return Player::Instance()->Clock(); }
static int64_t DayOfStamp(int64_t stamp) { return stamp / TimeUtil::SECONDS_PER_DAY; }

void DailyAdsTVController::ReloadData(player::PlayerData& newData) { _data = &newData.dailyAdsTVData; }

void DailyAdsTVController::Clear() {
    // The update handler reads _data, so it goes before the pointer does.
    _updates.reset();
    _libItems.clear();
    _next.reset();
    _data = nullptr;
}

void DailyAdsTVController::Init() {
    _updates = core::Juggler::AddUpdateHandler([this] { Update(); });
}

// ---- The day

void DailyAdsTVController::Update() {
    if (Clock().IsSet() && CheckResetTime(Clock().GetTimeStamp())) Reset(Clock().GetTimeStamp());
    OnTick();
}

bool DailyAdsTVController::CheckResetTime(int64_t serverTime) const {
    // Any other day counts, an earlier one too. Offline the old day stays until the network is
    // back.
    return engine::OnlineStatus::Instance()->IsOnline() && DayOfStamp(serverTime) != DayOfStamp(_data->startStamp);
}

void DailyAdsTVController::Reset(int64_t serverTime) {
    *_data = {.startStamp = player::Within32Bits(serverTime)};
    // The cached steps and the drawn reward belong to the old day. The advert counter lives in
    // GameAdsController and has to be set back separately, or old views would complete new steps.
    _libItems.clear();
    _next.reset();
    GameAdsController::Instance()->ResetShowCount(EAdsPlace::DailyAdsTV);
    DispatchInternalDataChanged();
    OnReset();
}

// ---- Its steps

// Without those that bring what only a later version has.
static DailyAdsTVLibrary::Items KnownOf(DailyAdsTVLibrary::Items items) {
    // One unknown reward removes the whole step, since the weighted draw could otherwise land on
    // it.
    std::erase_if(items, [](const auto& item) {
        return !std::ranges::all_of(item->rewards, [](auto& reward) { return player::Drops::AreKnown(reward.drop); });
    });
    return items;
}

// Looks first in the cache, then among the saved ids, and chooses anew only if neither gives a
// step. The saved ids keep the day's steps the same after a restart. An empty result is not
// cached, so the next call tries again.
const DailyAdsTVLibrary::Items& DailyAdsTVController::GetLibItems() {
    if (!_libItems.empty()) return _libItems;
    const DailyAdsTVLibrary& table = *DailyAdsTVLibrary::Instance();
    if (!_data->libItemsIds.empty()) _libItems = KnownOf(table.GetItemsByIds(_data->libItemsIds));
    if (!_libItems.empty()) return _libItems;
    _libItems = KnownOf(table.GetSuitableItems());
    _data->libItemsIds.clear();
    for (const auto& item : _libItems) _data->libItemsIds.push_back(item->id);
    if (!_libItems.empty()) DispatchInternalDataChanged();
    return _libItems;
}

// Sums the views up to and including the step: if the steps ask for 2, 3 and 5, step 1 needs 5 in
// all. The first reward of a step speaks for the whole step.
int DailyAdsTVController::GetViewsCount(size_t step) {
    const auto& items = GetLibItems();
    int views = 0;
    for (size_t i = 0; i <= step && i < items.size(); ++i)
        if (!items[i]->rewards.empty()) views += items[i]->rewards.front().viewers;
    return views;
}

int DailyAdsTVController::GetShowsCount() const {
    return GameAdsController::Instance()->GetShowsCount(EAdsPlace::DailyAdsTV);
}

std::optional<DailyAdsTVController::Reward> DailyAdsTVController::DrawNext() {
    const size_t next = _data->takenDropsIds.size();
    // The + 1 is the advert about to be watched. With 5 views needed, 4 shows are enough to draw,
    // and 3 give nothing.
    if (next >= GetLibItems().size() || GetShowsCount() + 1 < GetViewsCount(next)) return {};
    // Kept until Take or Reset, so that asking again does not draw again.
    if (!_next) _next = Reward{GetLibItems()[next]->GetDropDataByWeight(), _data->startStamp};
    return _next;
}

int DailyAdsTVController::Take(const Reward& reward) {
    _next.reset();
    // If the day has changed since the draw, the player still gets the reward, but no step of the
    // new day is used up.
    if (reward.day == _data->startStamp) _data->takenDropsIds.push_back(reward.drop.index);
    const int transaction = Player::Instance()->Drop()->ApplyAnimatedDrop(player::Drops(reward.drop.drop));
    DispatchInternalDataChanged();
    return transaction;
}

std::optional<DropItem> DailyAdsTVController::GetDropInfo(size_t step) {
    const auto& items = GetLibItems();
    if (!IsTaken(step) || step >= items.size()) return {};
    const auto index = static_cast<size_t>(_data->takenDropsIds[step]);
    // A negative index, too, ends here, because the cast has made it a huge number.
    if (index >= items[step]->rewards.size()) return {};  // the tables have changed
    const player::Drops drops(items[step]->rewards[index].drop);
    std::vector<DropItem> things{drops.GetMoneyDropByCurrencyId(shared::HardCurrency)};
    if (!drops.boosts.empty()) things.push_back(drops.boosts.front());
    things.insert(things.end(), {drops.lives, drops.infiniteLives});
    // The order of the list is the rank: hard currency, the first boost, lives, endless lives. The
    // first with a value above zero wins.
    const auto main = std::ranges::find_if(things, [](const DropItem& item) { return item.value > 0; });
    return main == things.end() ? std::nullopt : std::optional(*main);
}

// ---- Its adverts

int DailyAdsTVController::RepeatTimer() {
    const size_t step = _data->takenDropsIds.size();
    return step < GetLibItems().size() ? GetLibItems()[step]->repeat : 0;
}

DailyAdsTVController::Answer DailyAdsTVController::CheckCanShowAds() {
    const int64_t now = Clock().GetTimeStamp();
    const int64_t toNextDay = TimeUtil::SECONDS_PER_DAY - now % TimeUtil::SECONDS_PER_DAY;
    if (_data->takenDropsIds.size() >= GetLibItems().size()) return {false, static_cast<int>(toNextDay)};
    const int64_t toWait = int64_t{_data->lastAdsShowingStamp} + RepeatTimer() - now;
    // With the last advert at 1000 and a repeat of 60, 1030 leaves 30 seconds, 1060 still says no
    // with 0, and 1061 says yes. The wait is never longer than the day, as Reset then replaces the
    // stamp.
    return toWait < 0 ? Answer{true, 0} : Answer{false, static_cast<int>(std::min(toWait, toNextDay))};
}

void DailyAdsTVController::SetLastAdsShowingStamp() {
    if (!engine::OnlineStatus::Instance()->IsOnline()) return;
    _data->lastAdsShowingStamp = player::Within32Bits(Clock().GetTimeStamp());
    DispatchInternalDataChanged();
}

bool DailyAdsTVController::IsPanelAvailable() {
    return GameAdsController::Instance()->CanShowAds(EAdsPlace::DailyAdsTV) && !GetLibItems().empty();
}

}  // namespace game::meta

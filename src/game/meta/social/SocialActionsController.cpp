/*
 * Rewards the player for inviting friends or sending them requests, once per friend and day and up
 * to a daily limit. OnSuccess has CheckReload start a new day if one has come, lets CheckDrop pick
 * the uids that count, then applies and shows the sum. The uid lists in _gifts serve both as the
 * memory of who was rewarded and as the count against the limit.
 */
#include "game/meta/social/SocialActionsController.h"

#include <algorithm>

#include "base/Text.h"
#include "game/player/Player.h"
#include "game/player/resources/DropController.h"
#include "game/shared/Dialogs.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"

namespace game::meta {

using player::Player;
using ActionType = EPlatformActionType;

library::Row<library::PlatformActionLibItem> SocialActionsController::ActionOf(ActionType type) {
    return library::PlatformActionLibrary::Instance()->GetItem(type == ActionType::invite ? 1 : 2);
}

library::PlatformActionLibItem::DropList SocialActionsController::DropListOf(ActionType type) {
    const auto item = ActionOf(type);
    // Each level is tested before it is indexed; if one is missing, a default list stands in.
    const bool isThere = item && !item->action.param.empty() && !item->action.param[0].dropList.empty();
    auto list = isThere ? item->action.param[0].dropList[0] : library::PlatformActionLibItem::DropList();
    if (!player::Drops::AreKnown(list.drop)) list.drop.clear();  // a later version gives it
    return list;
}

std::vector<std::string>& SocialActionsController::RewardedFor(ActionType type) const {
    return type == ActionType::invite ? _gifts->inviteUids : _gifts->requestUids;
}
bool SocialActionsController::IsRewarded(ActionType type, const std::string& uid) const {
    return std::ranges::count(RewardedFor(type), uid) > 0;
}
int SocialActionsController::LeftToday(ActionType type) const {
    // With a limit of 5 and two rewarded, 3 are left. If the limit is lowered below the number
    // already rewarded, the result is 0, not negative.
    return std::max(DropListOf(type).limit - static_cast<int>(RewardedFor(type).size()), 0);
}

void SocialActionsController::CheckReload() {
    constexpr uint64_t Day = 86'400'000;
    const shared::ServerClock& clock = Player::Instance()->Clock();
    if (!clock.IsSet()) return;
    // From seconds to milliseconds, the unit of Day and of the stored time.
    const auto now = static_cast<uint64_t>(clock.GetTimeStamp()) * 1000;
    // Whole days are compared, not 24 hours: 86,399,999 is day 0 and 86,400,000 is day 1. On
    // another day the assignment below also empties both uid lists, which makes all friends count
    // again.
    if (now / Day == _gifts->lastGenerateTime / Day) return;  // a later day was that of a device without a server
    *_gifts = {.lastGenerateTime = now};
}

// ---- Rewards

std::vector<shared::DropData> SocialActionsController::CheckDrop(ActionType type, const std::string& uids) {
    const auto drop = DropListOf(type).drop;
    std::vector<shared::DropData> rewards;
    for (const std::string_view each : text::Split(uids, ',')) {
        const std::string uid(text::Trim(each));
        // The lists grow within this loop, so a uid named twice is rewarded once, and with one
        // reward left only the first new uid gets it.
        if (uid.empty() || IsRewarded(type, uid) || LeftToday(type) == 0) continue;
        RewardedFor(type).push_back(uid);
        // The whole drop is added per friend: three new friends bring it three times.
        rewards.insert(rewards.end(), drop.begin(), drop.end());
    }
    return rewards;
}

// It is the player's before it is seen.
void SocialActionsController::OnSuccess(ActionType type, const std::string& uids) {
    OnRequestSuccess();
    // Has to come before CheckDrop, or yesterday's uids would still use up today's limit.
    CheckReload();
    const auto rewards = CheckDrop(type, uids);
    services::GameAnalyticsController::LogEvent(
        services::DropChangedMetaData({.type = type == ActionType::invite ? "invite" : "gift",
                                       .place = _place == RequestPlace::PostWindow ? "mail" : "friend_panel",
                                       .stock = services::StockOf(rewards)}));
    if (rewards.empty()) return;
    OnGiftsChanged();
    const player::Drops reward(rewards);
    // The drop is applied while the arguments are evaluated, hence before ShowReward starts.
    shared::Dialogs::Instance()->ShowReward(reward, Player::Instance()->Drop()->ApplyAnimatedDrop(reward), [] {});
    OnDropGetted();
}

}  // namespace game::meta

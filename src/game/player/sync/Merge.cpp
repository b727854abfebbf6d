#include "game/player/sync/Merge.h"

#include <algorithm>

namespace game::player {

void MergeInto(PlayerData& chosen, const PlayerData& other) {
    chosen.fbRewardReceived |= other.fbRewardReceived;
    chosen.fbAppIdChangeLogout |= other.fbAppIdChangeLogout;
    for (const BillingItem& item : other.billing.items) chosen.billing.AddItem(item);
    chosen.sessionId = std::max(chosen.sessionId, other.sessionId);
    if (chosen.isConverted) chosen.oldData = {};
}

}  // namespace game::player

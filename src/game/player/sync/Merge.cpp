#include "game/player/sync/Merge.h"

#include <algorithm>
#include <tuple>

namespace game::player {

void MergeInto(PlayerData& chosen, const PlayerData& other) {
    chosen.fbRewardReceived |= other.fbRewardReceived;
    chosen.fbAppIdChangeLogout |= other.fbAppIdChangeLogout;
    for (const BillingItem& item : other.billing.items) chosen.billing.AddItem(item);
    chosen.sessionId = std::max(chosen.sessionId, other.sessionId);
    if (chosen.isConverted) chosen.oldData = {};
}

// Left out is what changes by itself, or with the device. What the player gets of it shows elsewhere: in keys,
// boosters, lives. A life that comes by itself begins the next one's time.
bool HasPlayed(const PlayerData& before, PlayerData now) {
    const auto leaveOut = [&](auto... fields) { ((now.*fields = before.*fields), ...); };
    using Data = PlayerData;
    leaveOut(&Data::stamp, &Data::stampBeforeExchange, &Data::decidedSyncStamp, &Data::sessionId,
             &Data::specialOfferData, &Data::LevelRangeShowsData, &Data::autoEventItem, &Data::roulleteEventItem,
             &Data::adsData, &Data::dailyAdsTVData, &Data::dailyData, &Data::platformGiftData,
             &Data::firebaseNotificationToken, &Data::afAdset, &Data::afCampaign, &Data::afAttribution,
             &Data::idfaRequested);
    const LivesData& lives = before.lives;
    // Nobody misses a lost level: a device that takes the game over amid one gives it up.
    if (before.levels.isPlayingLevel && !now.levels.isPlayingLevel) {
        now.levels.isPlayingLevel = true;
        --now.levels.failStreak;
        now.lives.hasReservedLife = lives.hasReservedLife;
        now.lives.count += lives.hasReservedLife;
    }
    if (now.lives.lastAutoIncrementStamp != lives.lastAutoIncrementStamp)
        std::tie(now.lives.count, now.lives.lastAutoIncrementStamp) =
            std::tie(lives.count, lives.lastAutoIncrementStamp);
    MailData mail = before.mailData;
    std::tie(mail.userLiveMails, mail.userTurnMails) = std::tie(now.mailData.userLiveMails, now.mailData.userTurnMails);
    now.mailData = mail;
    return ToJson(now) != ToJson(before);
}

}  // namespace game::player

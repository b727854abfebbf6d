#pragma once
#include "base/Event.h"
#include "game/library/social/PlatformActionLibrary.h"
#include "game/player/document/SocialData.h"

namespace game::meta {

enum class EPlatformActionType { invite, request };  // invite a friend who doesn't play yet; ask one who does

// Rewards for what the player does with friends of the social network: once a day for each friend, up to a limit.
class SocialActionsController {
public:
    enum class RequestPlace { FriendsPanel, PostWindow };

    Event<> OnRequestSuccess;
    Event<> OnDropGetted;    // told after a reward
    Event<> OnGiftsChanged;  // told when the document has changed

    void SetCurrentRequestPlace(RequestPlace place) { _place = place; }
    // The network has told it: the friends' uids, with commas between.
    void onInviteSuccess(const std::string& uids) { OnSuccess(EPlatformActionType::invite, uids); }
    void onNotificationSuccess(const std::string& uids) { OnSuccess(EPlatformActionType::request, uids); }

    static library::Row<library::PlatformActionLibItem> ActionOf(EPlatformActionType type);
    // The first of its lists is the one that counts; none if the table lacks it.
    static library::PlatformActionLibItem::DropList DropListOf(EPlatformActionType type);
    bool IsRewarded(EPlatformActionType type, const std::string& uid) const;
    int LeftToday(EPlatformActionType type) const;  // for how many friends there would still be a reward today
    player::PlatformGiftData& Gifts() const { return *_gifts; }

    void ReloadData(player::PlatformGiftData& gifts) { _gifts = &gifts; }
    void CheckReload();  // begins anew if a new day has begun by the server's calendar

private:
    std::vector<std::string>& RewardedFor(EPlatformActionType type) const;
    void OnSuccess(EPlatformActionType type, const std::string& uids);
    std::vector<shared::DropData> CheckDrop(EPlatformActionType type, const std::string& uids);

    player::PlatformGiftData* _gifts = nullptr;
    RequestPlace _place = RequestPlace::FriendsPanel;
};

}  // namespace game::meta

#pragma once
#include "base/InstanceOf.h"
#include "base/Life.h"
#include "game/meta/social/PlatformFriendsController.h"
#include "game/meta/social/SocialActionsController.h"
#include "game/player/PlayerSubcontroller.h"

namespace game::meta {

// What the player has of the social network. Its friends come after each start and each login, which makes the game
// anew.
class PlayerSocial final : public player::PlayerSubcontroller {
public:
    static PlayerSocial* Instance() { return InstanceOf<PlayerSocial>::Current(); }

    PlatformFriendsController& Friends() { return _friends; }
    SocialActionsController& Actions() { return _actions; }

    Life life;

    void ReloadData(player::PlayerData& newData) override;
    void Clear() override { _friends.Clear(); }
    void Init() override;
    void Dispose() override {}

private:
    InstanceOf<PlayerSocial> _instance{this};
    PlatformFriendsController _friends;
    SocialActionsController _actions;
    Subscription _gifts = _actions.OnGiftsChanged.Add([this] { DispatchInternalDataChanged(); });
};

}  // namespace game::meta

/*
 * Connects the player's document and the social network: it hands over the gift records, starts
 * their new day if needed and loads the friends when Facebook is logged in.
 */
#include "game/meta/social/PlayerSocial.h"

#include "game/player/document/PlayerData.h"
#include "services/social/SocialService.h"

namespace game::meta {

void PlayerSocial::ReloadData(player::PlayerData& newData) { _actions.ReloadData(newData.platformGiftData); }

void PlayerSocial::Init() {
    // Needs the records that ReloadData has handed over.
    _actions.CheckReload();
    const auto* service = services::FacebookSocialService::Instance();
    if (!service || !service->IsLoggedIn()) return;
    service->Network()->GetFriends(While(this, [this](const services::SocialNetwork::Friends& friends) {
        _friends.GetFriendsInfo(friends.people);
        _friends.FriendsUseApp(friends.appUsers);
    }));
}

}  // namespace game::meta

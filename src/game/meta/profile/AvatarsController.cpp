/*
 * Answers which avatars the player owns and has chosen, and changes this directly in the player's
 * document. ReloadData has to come first, since the other methods that deal with avatars read
 * through _data, which is null until then.
 */
#include "game/meta/profile/AvatarsController.h"

#include "game/meta/profile/Owned.h"
#include "game/player/document/PlayerData.h"

namespace game::meta {

bool AvatarsController::IsAvatarOwned(int id) const { return IsOwned(_data->avatars, id); }
bool AvatarsController::IsAvatarChosen(int id) const {
    return std::ranges::any_of(_data->avatars, [id](const auto& item) { return item.id == id && item.isChosen; });
}
int AvatarsController::GetActiveAvatarId() const { return GetChosen(_data->avatars); }

void AvatarsController::ChangeAvatarsData(int id) {
    Choose(_data->avatars, id);
    DispatchInternalDataChanged();
}

void AvatarsController::ChangeAvatarsData(SocialAvatar id) {
    _data->socialAvatar = static_cast<int>(id);
    DispatchInternalDataChanged();
}

void AvatarsController::AddAvatarsData(int id, bool setToDefault) {
    // Nothing here looks for a duplicate, so the id should not be owned yet. Listeners are told
    // only if the avatar is also chosen.
    _data->avatars.push_back({.id = id});
    if (setToDefault) ChangeAvatarsData(id);
}

void AvatarsController::ReloadData(player::PlayerData& newData) {
    _data = &newData.avatarsData;
    FixAvatarsData();
}

// Older games kept the social network's picture among the others.
void AvatarsController::FixAvatarsData() {
    constexpr int SOCIAL = static_cast<int>(SocialAvatar::Facebook);
    // Has to come before the erase, which takes the chosen mark away with the entry. If it was the
    // chosen one, GetActiveAvatarId gives 0 afterwards.
    if (IsAvatarChosen(SOCIAL)) _data->socialAvatar = SOCIAL;
    std::erase_if(_data->avatars, [](const auto& item) { return item.id == SOCIAL; });
}

}  // namespace game::meta

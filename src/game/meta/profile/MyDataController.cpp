/*
 * Looks after the player's nickname: typed names pass through text::OfPlayer, and a missing one is
 * replaced by a name made of the player's id. Changes go straight into the document through _data,
 * which ReloadData has to set first.
 */
#include "game/meta/profile/MyDataController.h"

#include "base/TypedText.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/shared/NameOf.h"

namespace game::meta {

std::string MyDataController::ShownName() const {
    return shared::NameOf(Nickname(), player::Player::Instance()->Settings().Id());
}

void MyDataController::TryStoreDefaultName() {
    // A name of which OfPlayer leaves nothing counts as missing. With the id still 0 nothing is
    // stored, so a later call can do it.
    const bool hasName = !text::OfPlayer(Nickname(), LONGEST_NAME).empty();
    if (!hasName && player::Player::Instance()->Settings().Id() != 0) SetNickname(ShownName());
}

void MyDataController::SetTypedName(const std::string& typed) {
    SetNickname(text::OfPlayer(typed, LONGEST_NAME));
    // Only a name that isn't empty counts as the player's own choice; otherwise the default takes
    // its place and the mark stays as it was.
    if (!Nickname().empty()) return SetNickNameIsSet(true);
    TryStoreDefaultName();
}

void MyDataController::ChangeData(const player::MeData& newData) { Set(_data->me, newData.me); }

void MyDataController::ReloadData(player::PlayerData& newData) { _data = &newData.meData; }

// A name that was made of another player's number came with his document.
void MyDataController::Init() {
    const uint32_t id = player::Player::Instance()->Settings().Id();
    // Names that the player chose himself are left alone, even if they look like a default one.
    if (!NickNameIsSet() && Nickname().starts_with("Player_") && Nickname() != shared::NameOf("", id)) SetNickname("");
}

}  // namespace game::meta

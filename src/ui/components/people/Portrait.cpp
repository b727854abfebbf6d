/*
 * Sets a player's picture and frame through one shared lookup, which differs only in library,
 * atlas and default name.
 */
#include "ui/components/people/Portrait.h"

#include "engine/scene/Fields.h"
#include "game/assets/GameAssetsController.h"
#include "game/library/social/AvatarsLibrary.h"
#include "game/library/social/FramesLibrary.h"

namespace ui {

COMPONENT(Portrait, Component, _avatar, _frame)

template <class Library>
static engine::SpritePtr FindPicture(int id, const char* atlas, const char* plain) {
    const auto& assets = *game::assets::GameAssetsController::Instance();
    const auto item = Library::Instance()->GetItem(id);
    const auto known = item ? assets.GetSpriteFromAtlasByName(atlas, item->fileName) : nullptr;
    // The plain picture covers two cases: the id has no row, or the row names a file for which the
    // atlas gives no sprite.
    return known ? known : assets.GetSpriteFromAtlasByName(atlas, plain);
}

void Portrait::Show(int avatarId, int frameId) {
    _avatar->SetSprite(FindPicture<game::library::AvatarsLibrary>(avatarId, "AvatarsAtlas", DefaultAvatarName));
    _frame->SetSprite(FindPicture<game::library::FramesLibrary>(frameId, "FramesAtlas", DefaultFrameName));
}

}  // namespace ui

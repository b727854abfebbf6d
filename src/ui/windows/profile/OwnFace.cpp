/*
 * Draws the player's active avatar and frame when enabled and again at each change of either, then
 * puts the social network's picture over them if that applies.
 */
#include "ui/windows/profile/OwnFace.h"

#include "engine/scene/Fields.h"
#include "game/meta/profile/AvatarsController.h"
#include "game/meta/profile/FramesController.h"
#include "ui/windows/social/SignIn.h"

namespace ui {

using game::meta::AvatarsController;
using game::meta::FramesController;

COMPONENT(OwnFace)

void OwnFace::Enabled() {
    _changes += AvatarsController::Instance()->OnInternalDataChanged.Add([this] { Show(); });
    _changes += FramesController::Instance()->OnInternalDataChanged.Add([this] { Show(); });
    Show();
}

void OwnFace::Show() {
    object.Get<Portrait>()->Show(AvatarsController::Instance()->GetActiveAvatarId(),
                                 FramesController::Instance()->GetActiveFrameId());
    // Lets go of an earlier request before the check below, so that a late picture doesn't cover
    // an avatar chosen since.
    _picture = nullptr;
    if (AvatarsController::Instance()->GetSocialAvatarId() == AvatarsController::SocialAvatar::None || !IsSignedIn())
        return;
    _picture = GetPicture(160, 160, While(this, [this](const engine::SpritePtr& face) {
                              if (face) object.Get<Portrait>()->ShowPicture(face);
                          }));
}

}  // namespace ui

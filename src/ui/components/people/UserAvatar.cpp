/*
 * Shows a social user's face, with a loader in its place until the answer comes. A missing link
 * and a failed download end in the same callback, which puts in the default face.
 */
#include "ui/components/people/UserAvatar.h"

#include "engine/scene/Fields.h"
#include "services/social/SocialPictures.h"

namespace ui {

COMPONENT(UserAvatar, Component, _avatar, _loaderIco, _maleAvatar, _femaleAvatar)

void UserAvatar::SetLoadingState(bool loading) {
    _loaderIco->SetActive(loading);
    _avatar->object.SetActive(!loading);
}

void UserAvatar::Load(const game::meta::PlatformUser& user) {
    const bool isMale = user.Gender == game::meta::PlatformUser::UserGender::Male;
    const services::SocialPictures::OnPicture show =
        While(this, [this, plain = isMale ? _maleAvatar : _femaleAvatar](const engine::SpritePtr& face) {
            SetLoadingState(false);
            _avatar->SetSprite(face ? face : plain);
        });
    // Dropped before anything else, so that a late picture of the previous person can't replace
    // this one.
    _downloadAvatar = nullptr;
    if (user.PicLink50x50.empty()) return show(nullptr);
    // Set before the request, so that even an immediate answer has the last word.
    SetLoadingState(true);
    _downloadAvatar = services::SocialPictures::Instance()->Load(user.PicLink50x50, show);
}

}  // namespace ui

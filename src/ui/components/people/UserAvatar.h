#pragma once
#include "engine/canvas/Picture.h"
#include "game/meta/social/PlatformFriendsController.h"

namespace ui {

// The face of somebody from the social network; a default one if theirs can't be had.
class UserAvatar final : public engine::Component {
public:
    void Load(const game::meta::PlatformUser& user);
    void Fields(engine::FieldList& list) override;

private:
    void SetLoadingState(bool loading);

    engine::Ref<engine::Picture> _avatar;
    engine::Ref<engine::Object> _loaderIco;
    engine::SpritePtr _maleAvatar, _femaleAvatar;
    Subscription _downloadAvatar;  // the picture that was asked for last: a row shows other people later
};

}  // namespace ui

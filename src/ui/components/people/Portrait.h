#pragma once
#include "engine/canvas/Picture.h"

namespace ui {

// A player's face: the picture that he has chosen, in its frame.
class Portrait final : public engine::Component {
public:
    static constexpr const char *DefaultFrameName = "Frame_simple", *DefaultAvatarName = "ava_default_male";

    // Shows picture and frame by their ids in the tables. For unknown ones, or without a picture yet, the plain one is
    // seen.
    void Show(int avatarId, int frameId);
    // Shows a picture that isn't from the tables.
    void ShowPicture(engine::SpritePtr avatar) { _avatar->SetSprite(std::move(avatar)); }
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Picture> _avatar, _frame;
};

}  // namespace ui

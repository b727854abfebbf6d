#pragma once
#include "engine/canvas/Picture.h"

namespace ui {

// A player's face: the picture that he has chosen, in its frame.
class Portrait final : public engine::Component {
public:
    static constexpr const char *DefaultFrameName = "Frame_simple", *DefaultAvatarName = "ava_default_male";

    // By their ids in the tables. What isn't known there, or has no picture yet, is shown as the plain one.
    void Show(int avatarId, int frameId);
    void ShowPicture(engine::SpritePtr avatar) { _avatar->SetSprite(std::move(avatar)); }  // from somewhere else
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Picture> _avatar, _frame;
};

}  // namespace ui

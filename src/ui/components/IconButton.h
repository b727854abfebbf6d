#pragma once
#include "engine/canvas/Picture.h"
#include "ui/framework/BaseButton.h"

namespace ui {

// A picture on a ground. In a row they come up one after the other.
class IconButton : public BaseButton {
public:
    Event<> OnShow, OnHide;  // told when the animation has ended

    void SetSprite(engine::SpritePtr icon) { _icon->SetSprite(std::move(icon)); }
    void PrepareForAnimation(float delayCoeff);  // hides the button until Show; delayCoeff is its place in the row

    void Lock() override;
    void Unlock() override;
    void Fields(engine::FieldList& list) override;

protected:
    void AnimateShow() override { ScaleParts(1, engine::Ease::OutBack, OnShow); }
    void AnimateHide() override { ScaleParts(0, engine::Ease::InBack, OnHide); }
    void PerformOnClick() override;
    engine::Picture& Background() const { return *_background; }

private:
    void ScaleParts(float scale, engine::Ease ease, const Event<>& onDone);

    engine::Ref<engine::Picture> _icon, _background;
    float _delay = 0;
};

}  // namespace ui

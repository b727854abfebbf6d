#pragma once
#include "engine/canvas/Label.h"
#include "engine/motion/Tween.h"

namespace ui {

// A word over the board, such as praise. It goes by itself.
class LevelPopupText final : public engine::Component {
public:
    void ShowPraise(const std::string& text);
    void HideAll();
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _text;
    engine::Tween _animation;
};

}  // namespace ui

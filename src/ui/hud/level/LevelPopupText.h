#pragma once
#include "engine/canvas/Label.h"
#include "engine/motion/Tween.h"

namespace ui {

// A word over the board, such as praise. It goes by itself, or when the next one comes.
class LevelPopupText final : public engine::Component {
public:
    void ShowPraise(const std::string& text) { Show(text, 0.35f); }
    void ShowNoMoves(const std::string& text) { Show(text, 0.65f); }
    void ShowReshuffle(const std::string& text) { Show(text, 0.65f); }
    void HideAll();
    void Fields(engine::FieldList& list) override;

private:
    void Show(const std::string& text, float seconds);  // shows the word for so many seconds at its full size

    engine::Ref<engine::Label> _text;
    engine::Tween _animation;
};

}  // namespace ui

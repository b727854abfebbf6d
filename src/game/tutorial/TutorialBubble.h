#pragma once
#include "engine/canvas/Label.h"
#include "engine/canvas/Picture.h"
#include "game/library/prompts/TutorialStepLibrary.h"

namespace game::tutorial {

// What the cat says about a step. It is as wide as its text reads well.
class TutorialBubble final : public engine::Component {
public:
    static constexpr float MIN_RECT_WIDTH = 300, HOR_MAX_RECT_WIDTH = 830, VER_MAX_RECT_WIDTH = 580;
    static constexpr float MIN_RECT_HEIGHT = 150, MAX_RECT_HEIGHT = 260;

    void Show(const library::TutorialStepLibItem::Bubble& bubble);
    void Hide();
    // The width of the widest text that this screen has room for on that side of the cat.
    float WidestText(library::TutorialStepLibItem::TextLayout layout) const;
    bool IsTextCutOff() const;

    void Fields(engine::FieldList& list) override;

private:
    void SetText(const std::string& text, float widest);
    void ApplyTextRectSize(engine::Vec2 size);
    float Ratio() const { return _textBoundsSize.y / _textBoundsSize.x; }  // the text's height divided by its width
    void ReLayoutContent(library::TutorialStepLibItem::TextLayout layout);
    void SetPosition(const library::TutorialStepLibItem::Layout& layout);

    engine::Ref<engine::Object> _char, _tail;
    engine::Ref<engine::Picture> _back;
    engine::Ref<engine::Label> _text;
    engine::Vec2 _textRectSize, _textBoundsSize;
};

}  // namespace game::tutorial

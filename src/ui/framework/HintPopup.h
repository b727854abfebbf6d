#pragma once
#include <string>

#include "core/Juggler.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Pointers.h"
#include "engine/motion/Tween.h"

namespace ui {

// Which of its sides a hint's bubble turns to its point: with Bottom it stands above. Two make a corner.
enum class ShowSide { Left = 1, Right = 2, Top = 4, Bottom = 8 };

// The one bubble for all hints.
class HintPopup final : public engine::Component {
public:
    // With a hide delay above 0 the hint goes by itself after so many seconds.
    void Show(engine::Vec3 position, ShowSide side, const std::string& text, float hideDelay);
    void Hide();
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::OpacityGroup> _body;
    engine::Ref<engine::Label> _text;
    engine::Tween _sequence, _hideRoutine;
};

void ShowHintPopup(engine::Vec3 position, ShowSide side, const std::string& text, float hideDelay = 0);
void HideHintPopup();

// Explains what it stands on once the finger or the mouse has rested there for a second.
class HintOnPointer final : public engine::Component,
                            public engine::PointerEnterHandler,
                            public engine::PointerExitHandler,
                            public engine::PointerUpHandler {
public:
    static constexpr float DELAY_TIME = 1;

    Event<> OnShow, OnHide;
    void SetText(std::string text) { _hintText = std::move(text); }

    void OnPointerEnter(const engine::PointerEvent&) override;
    void OnPointerExit(const engine::PointerEvent&) override { Hide(); }
    void OnPointerUp(const engine::PointerEvent&) override { Hide(); }
    void Fields(engine::FieldList& list) override;

private:
    void Disabled() override { Hide(); }
    void Hide();

    engine::Ref<engine::Object> _hintPoint;  // where the hint's point is; null: the middle of the object
    ShowSide _showSide = ShowSide::Bottom;
    std::string _hintText;
    engine::Tween _showDelay;
    bool _isTouched = false;
};

}  // namespace ui

#pragma once
#include "engine/canvas/Label.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/Panel.h"

namespace ui {

// Below a board that plays by itself: a word on how to go on, and a button to skip it.
class LevelBottomPanel final : public Panel {
public:
    void Load() override;
    SimpleTextButton& SkipButton() const { return *_skipButton; }
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _label;
    engine::Ref<SimpleTextButton> _skipButton;
};

}  // namespace ui

#pragma once
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/Panel.h"

namespace ui {

// A button with the number of the level that is to be won next.
class LevelStartPanel final : public Panel {
public:
    void Load() override { UpdateButtonText(); }
    SimpleTextButton& StartLevelButton() const { return *_startLevelButton; }
    void Fields(engine::FieldList& list) override;

private:
    void PlayShowAnimation(core::Action onDone) override;
    void PerformHided() override;
    void UpdateButtonText();

    engine::Ref<SimpleTextButton> _startLevelButton;
    Subscription _progress;  // listens to the player's progress while the panel is seen
};

}  // namespace ui

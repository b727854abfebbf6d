/*
 * Declares a shared base window and two final windows on it, one for the level chest and one for
 * the star chest, with a function to open each.
 */
#pragma once
#include "engine/canvas/Label.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// Say what is still missing to open a chest.
class ChestWindow : public Window {
public:
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

protected:
    struct Words {
        std::string title, description, button;
    };
    // Load calls this, not a constructor, so the subclass's override is the one that runs.
    virtual Words GetWords() = 0;

private:
    void AttachListeners() override;

    engine::Ref<engine::Label> _title, _description;
    engine::Ref<SimpleTextButton> _nextBtn;
};

class ChestForLevelWindow final : public ChestWindow {
    Words GetWords() override;
};
class ChestForStarsWindow final : public ChestWindow {
    Words GetWords() override;
};

void OpenChestForLevelWindow();
void OpenChestForStarsWindow();

}  // namespace ui

/*
 * Declares a window that reads its state from the player, so opening it takes no data, only how
 * and from where it is opened.
 */
#pragma once
#include "engine/canvas/Label.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// Lives are endless, and for how long.
class LivesInfinityEnoughWindow final : public Window {
public:
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    // Called from Load and then by each tick, so it must stay fit for repeated calls.
    void SetTime();

    engine::Ref<engine::Label> _title, _description, _infinityTimer;
    engine::Ref<SimpleTextButton> _quitBtn;
};

LivesInfinityEnoughWindow& OpenLivesInfinityEnoughWindow(bool useQueue = true, engine::Object* opener = nullptr);

}  // namespace ui

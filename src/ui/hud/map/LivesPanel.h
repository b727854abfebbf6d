/*
 * Declares two panels of the same build, for lives and for keys: an add button, a hint and a
 * public object at which rewards arrive.
 */
#pragma once
#include "ui/components/IconButton.h"
#include "ui/framework/HintPopup.h"
#include "ui/framework/Panel.h"

namespace ui {

// The player's lives.
class LivesPanel final : public Panel {
public:
    engine::Ref<engine::Object> HUDReciever;  // where lives of rewards land

    void Load() override;
    void Show() override;
    void AttachListeners() override;
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<IconButton> _addLivesButton;
    engine::Ref<HintOnPointer> _hint;
};

// The player's keys.
class HardCurrencyPanel final : public Panel {
public:
    // Handed to the drop controller as the receiver of hard currency on every Show.
    engine::Ref<engine::Object> HUDReciever;
    // Given out because the owner decides what a click opens: MapHud attaches the shop here.
    IconButton& AddCurrencyButton() const { return *_addCurrencyButton; }

    void Load() override;
    void Show() override;
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<IconButton> _addCurrencyButton;
    engine::Ref<HintOnPointer> _hint;
};

}  // namespace ui

#pragma once
#include "engine/canvas/Label.h"
#include "ui/components/IconButton.h"
#include "ui/framework/HintPopup.h"
#include "ui/framework/Panel.h"

namespace ui {

// How many lives there are, and when the next one comes.
class LivesPanel final : public Panel {
public:
    engine::Ref<engine::Object> HUDReciever;  // where lives of rewards land

    void Load() override;
    void Show() override;
    void AttachListeners() override;
    void Fields(engine::FieldList& list) override;

private:
    void LateUpdate() override;
    struct State {
        int count = -1;
        bool areFull = true, areInfinite = false;
        int secondsLeft = 0;  // seconds until the next life comes, or until lives are no longer endless
        bool operator==(const State&) const = default;
    };
    static State Current();
    void UpdateLives(const State& lives);

    engine::Ref<engine::Label> _fullLivesCountText, _livesCountText;  // the number of lives, on the heart and beside it
    engine::Ref<IconButton> _addLivesButton;
    engine::Ref<HintOnPointer> _hint;
    engine::Ref<engine::Object> _livesIcon, _infinityIcon, _plusIcon;
    State _shown;
};

// The player's keys.
class HardCurrencyPanel final : public Panel {
public:
    engine::Ref<engine::Object> HUDReciever;
    IconButton& AddCurrencyButton() const { return *_addCurrencyButton; }

    void Load() override;
    void Show() override;
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<IconButton> _addCurrencyButton;
    engine::Ref<HintOnPointer> _hint;
};

}  // namespace ui

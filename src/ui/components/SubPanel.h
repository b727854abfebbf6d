#pragma once
#include "ui/components/IconToggleButton.h"
#include "ui/framework/Panel.h"

namespace ui {

// A panel that a toggle opens and closes. It may have a button of its own that closes it too.
class SubPanel : public Panel {
public:
    void Prepare(IconToggleButton& showBtn);  // to be called before anything else
    IconToggleButton& ShowBtn() const { return *_showBtn; }
    static bool IsOneSeen() { return static_cast<bool>(_seen); }  // until it has gone
    virtual void Reload() {}

    void AttachListeners() override;
    void Fields(engine::FieldList& list) override;

protected:
    virtual void Interact(BaseButton& clickTarget);
    virtual void OnStateChanged(bool newState);
    void PlayShowAnimation(core::Action onDone) override;
    void PlayHideAnimation(core::Action onDone) override;

private:
    engine::Ref<IconButton> _openCloseBtn;
    engine::Ref<IconToggleButton> _showBtn;
    static inline engine::Ref<SubPanel> _seen;  // the one that was opened last
};

}  // namespace ui

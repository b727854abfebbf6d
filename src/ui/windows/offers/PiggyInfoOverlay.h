#pragma once
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/Overlay.h"

namespace ui {

// How the jar of keys works, for a screen that is held upright, or for one that lies.
class PiggyInfolOverlayPanel final : public engine::Component {
public:
    SimpleTextButton& CloseButton() const { return *_closeBtn; }
    void Load();
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _title, _description, _firstInfo, _secondInfo, _thirdInfo;
    engine::Ref<SimpleTextButton> _closeBtn;
};

class PiggyInfoOverlay final : public Overlay {
public:
    void Load(core::Action onClose);
    void Fields(engine::FieldList& list) override;

private:
    void Created() override;
    void AttachListeners() override;
    void ShowFitting();

    engine::Ref<PiggyInfolOverlayPanel> _verticalPanel, _horizontalPanel;
    Subscription _turns;
};

void ShowPiggyInfoOverlay(core::Action onDone);

}  // namespace ui

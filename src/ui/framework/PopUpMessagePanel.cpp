#include "ui/framework/PopUpMessagePanel.h"

#include "core/tween/GuardedTweens.h"
#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(PopUpMessagePanel, Panel, _message, _view)

void PopUpMessagePanel::Load() {
    _view->SetOpacity(0);
    LockInteraction();
}

void PopUpMessagePanel::Show(const std::string& message) {
    _message->SetText(message);
    _sequence.Kill();
    _view->SetOpacity(0);
    engine::Sequence show;
    show.Insert(0, core::DOFadeDbg(_view.Get(), "PopUpMessagePanel::Show", 1, 0.5f));
    show.Insert(4, core::DOFadeDbg(_view.Get(), "PopUpMessagePanel::Show", 0, 0.5f));
    _sequence = show;
}

void PopUpMessagePanel::ClearOnDestroy() {
    _sequence.Kill();
    Panel::ClearOnDestroy();
}

}  // namespace ui

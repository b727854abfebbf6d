/*
 * Ties a panel to the toggle that opens and closes it: changes of the toggle's state show or
 * disable the panel, and both animations lock the toggle until they have run to their end. Prepare
 * has to come first, because the listeners and the animations all use the toggle.
 */
#include "ui/components/SubPanel.h"

#include "core/tween/GuardedTweens.h"
#include "engine/scene/Fields.h"

namespace ui {

COMPONENT_FIELDS(SubPanel, Panel, Optional(_openCloseBtn))

static constexpr float FADE_DURATION = 0.1f;

void SubPanel::Prepare(IconToggleButton& showBtn) {
    // Kept before Load, so that whatever is loaded can already reach the toggle.
    _showBtn = &showBtn;
    Load();
}

void SubPanel::AttachListeners() {
    listeners += _showBtn->OnStateChanged.Add([this](bool newState) { OnStateChanged(newState); });
    if (_openCloseBtn) listeners += _openCloseBtn->OnClick.Add([this](BaseButton& button) { Interact(button); });
}

void SubPanel::Interact(BaseButton&) {
    _showBtn->ChangeState(true, true);
    Disable();
}

void SubPanel::OnStateChanged(bool newState) {
    const bool isShown = State() == PanelState::Showing || State() == PanelState::Shown;
    // A panel that is already shown, or on its way in, isn't shown a second time.
    if (newState != isShown) newState ? Show() : Disable();
}

void SubPanel::PlayShowAnimation(core::Action onDone) {
    // Set at the start of the slide, so the panel counts as seen while it still comes in.
    _seen = this;
    _showBtn->Lock();
    Moving().SetAnchoredPosition(Aside());
    engine::Sequence show;
    show.Insert(0, core::DOAnchorPosDbg(&Moving(), "SubPanel::Show", Place(), _showDuration));
    show.Insert(0, core::DOFadeDbg(&Group(), "SubPanel::Show", 1, FADE_DURATION));
    show.AppendCall([this] {
        _showBtn->Unlock();
        PlayShowChildren();
    });
    Play(show, std::move(onDone));
}

void SubPanel::PlayHideAnimation(core::Action onDone) {
    _showBtn->Lock();
    PlayHideChildren();
    engine::Sequence hide;
    hide.Insert(0, core::DOAnchorPosDbg(&Moving(), "SubPanel::Hide", Aside(), _hideDuration));
    // The fade takes the last 0.1 seconds of the slide: with a _hideDuration of 0.3 it begins at
    // 0.2.
    hide.Insert(_hideDuration - FADE_DURATION, core::DOFadeDbg(&Group(), "SubPanel::Hide", 0, FADE_DURATION));
    hide.AppendCall([this] {
        _showBtn->Unlock();
        if (_seen == this) _seen = nullptr;  // else another one has come meanwhile
    });
    Play(hide, std::move(onDone));
}

}  // namespace ui

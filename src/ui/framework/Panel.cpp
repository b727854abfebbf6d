/*
 * Moves and fades a panel between its place and a point aside. Both animations go through Play,
 * which keeps the running one so that it can be brought to its end early. Children begin to show
 * after the panel has arrived, but begin to hide together with it.
 */
#include "ui/framework/Panel.h"

#include "core/tween/GuardedTweens.h"
#include "engine/scene/Fields.h"

namespace ui {

using engine::Ease;

COMPONENT_FIELDS(Panel, BasePanel, Optional(_showFrom))

void Panel::Created() {
    BasePanel::Created();
    _initialPosition = Moving().AnchoredPosition();
    if (auto* safeArea = object.Get<SafeArea>()) safeArea->SetMoveHandler(*this);
    PrepareContent();
}

engine::Vec2 Panel::Aside() const {
    // The position of _showFrom is used as a distance: a panel at (10, 20) with (0, -300) there
    // comes from (10, -280). Without it the panel starts from its initial position.
    return _initialPosition + (_showFrom ? _showFrom->AnchoredPosition() : engine::Vec2());
}

void Panel::Play(engine::Tween animation, core::Action onDone) {
    _currentAnimation = animation.SetOwner(this).OnComplete(std::move(onDone));
}

// The member is emptied first, because the handler at the end may start another animation, which
// must stay in it.
void Panel::ForceCurrentAnimationComplete() { std::exchange(_currentAnimation, {}).Complete(); }

void Panel::PlayShowAnimation(core::Action onDone) {
    Moving().SetAnchoredPosition(Aside());
    Group().SetOpacity(0);
    engine::Sequence show;
    show.Insert(0, core::DOAnchorPosDbg(&Moving(), "Panel::Show", Place(), _showDuration).SetEase(Ease::OutBack));
    show.Insert(0, core::DOFadeDbg(&Group(), "Panel::Show", 1, _showDuration));
    AppendChildren(show);
    Play(show, std::move(onDone));
}

void Panel::AppendChildren(engine::Sequence& show) {
    // Appended behind the move and the fade, so it runs when both are over.
    show.AppendCall([this] { PlayShowChildren(); });
}

void Panel::PlayHideAnimation(core::Action onDone) {
    PlayHideChildren();
    engine::Sequence hide;
    hide.Insert(0, core::DOAnchorPosDbg(&Moving(), "Panel::Hide", Aside(), _hideDuration).SetEase(Ease::OutBack));
    hide.Insert(0, core::DOFadeDbg(&Group(), "Panel::Hide", 0, _hideDuration));
    Play(hide, std::move(onDone));
}

void Panel::SetOffset(engine::Vec2 offset) {
    _safeAreaOffset = offset;
    if (State() != PanelState::Showing && State() != PanelState::Shown) return;
    // The running animation still aims at the place before this offset, and would pull the panel
    // back there if it went on. In other states the offset is just kept for the next show.
    ForceCurrentAnimationComplete();
    Moving().SetAnchoredPosition(Place());
}

void PanelVerticalGroup::PlayHideAnimation(core::Action onDone) {
    Panel::PlayHideAnimation(std::move(onDone));
    object.SetActive(false);
}

}  // namespace ui

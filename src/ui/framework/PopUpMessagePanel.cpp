/*
 * Fades a line of text in and out, either in the panel's own place or rising from a given one.
 * Both ways build on the same two fades and keep the running sequence in one field, so a new
 * message first completes the last one, and destruction kills what still runs.
 */
#include "ui/framework/PopUpMessagePanel.h"

#include "core/tween/GuardedTweens.h"
#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(PopUpMessagePanel, Panel, _message, _view)

void PopUpMessagePanel::Load() {
    _view->SetOpacity(0);
    LockInteraction();
}

engine::Sequence PopUpMessagePanel::ComeAndGo(const std::string& message) {
    _sequence.Complete();  // the one before puts back what it has changed
    _message->SetText(message);
    engine::Sequence show;
    show.Insert(0, core::DOFadeDbg(_view.Get(), "PopUpMessagePanel::Show", 1, 0.5f));
    // The text stands fully visible from 0.5 s to 4 s and is gone at 4.5 s, so a rise of 2.25 s
    // ends well before it fades.
    show.Insert(4, core::DOFadeDbg(_view.Get(), "PopUpMessagePanel::Show", 0, 0.5f));
    return show;
}

void PopUpMessagePanel::Show(const std::string& message) { _sequence = ComeAndGo(message); }

// Also while the panel itself is hidden.
void PopUpMessagePanel::Show(engine::Vec3 position, const std::string& message) {
    // This has to come before the reads below: it completes the last message, whose end restores
    // place, opacity and active state. Read earlier, they would be values from the middle of that
    // message, and would later be restored as the panel's own.
    engine::Sequence show = ComeAndGo(message);
    engine::Rectangle& view = _view->rectangle;
    const engine::Vec2 place = view.AnchoredPosition();
    const float opacity = Group().Opacity(), rise = engine::Rectangle::Of(object)->Parent()->Size().y / 8;
    const bool wasActive = object.ActiveSelf();
    object.SetActive(true);
    Group().SetOpacity(1);
    view.object.transform.SetWorldPosition(position);
    // The height is read again after the move, so the rise starts from the given position; under a
    // parent 1600 high it is 200 units.
    show.Insert(0, core::DOAnchorPosYDbg(&view, "PopUpMessagePanel::Show", view.AnchoredPosition().y + rise, 2.25f));
    _sequence = show.OnComplete(While(this, [this, &view, place, opacity, wasActive] {
        view.SetAnchoredPosition(place);
        Group().SetOpacity(opacity);
        object.SetActive(wasActive);
    }));
}

void PopUpMessagePanel::ClearOnDestroy() {
    _sequence.Kill();
    Panel::ClearOnDestroy();
}

}  // namespace ui

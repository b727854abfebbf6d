/*
 * Shows a single reusable text that rises from a point and fades. ShowTextPopup fetches it from
 * the canvas's upper layer, where it is made on first use; Show then finds a start and an end that
 * lie on the screen and runs the sequence, which switches the object off when it completes.
 */
#include "ui/framework/TextPopup.h"

#include "core/tween/GuardedTweens.h"
#include "engine/scene/Fields.h"
#include "game/library/LocaleLibrary.h"
#include "ui/framework/UiCanvas.h"

namespace ui {

COMPONENT(TextPopup, Component, _rect, _text)

void TextPopup::Show(engine::Vec3 position, const std::string& text) {
    object.SetActive(true);
    object.BringToFront();
    _text->SetText(text);
    const UiCanvas& canvas = *UiCanvas::Instance();
    engine::Transform& place = _rect->object.transform;
    place.SetWorldPosition(position);
    canvas.KeepOnScreen(_rect->rectangle);
    const engine::Vec3 start = place.Position();
    // Moves the text to its end on trial. On a layer 1600 high that is 200 units up; if
    // KeepOnScreen pushes it back by 120, it will rise just 80. Only the height is taken from
    // there, then the text returns to its start.
    place.SetPosition(start + engine::Vec3{0, canvas.UiUpperLayer().Get<engine::Rectangle>()->Size().y / 8, 0});
    canvas.KeepOnScreen(_rect->rectangle);
    const float endPointY = place.Position().y;
    place.SetPosition(start);
    _rect->SetOpacity(0);

    // An earlier run works on the same opacity and position, and its end would switch off the text
    // that has just been shown.
    _sequence.Kill();
    engine::Sequence rise;
    rise.Insert(0, core::DOFadeDbg(_rect.Get(), "TextPopup::Show", 1, 0.5f));
    rise.Insert(0, MoveYTo(_rect->object, endPointY, 2.25f));
    // The fade begins before the rise ends at 2.25 s, so the text is still moving as it goes, and
    // is gone at 2.7 s.
    rise.Insert(1.7f, core::DOFadeDbg(_rect.Get(), "TextPopup::Show", 0, 1));
    _sequence = rise.SetOwner(this).OnComplete([this] { object.SetActive(false); });
}

void ShowTextPopup(engine::Vec3 position, const std::string& text) {
    UiCanvas::Instance()->UpperPart("TextPopup").Get<TextPopup>()->Show(position, text);
}

void PopupAt(const engine::Component& place, const std::string& text) {
    ShowTextPopup(place.object.transform.WorldPosition(), text);
}

const std::string& NoInternet() { return game::library::LocaleLibrary::Instance()->Locale()->popus.noInternet; }

}  // namespace ui

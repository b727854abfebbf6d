/*
 * Shows a short text in a bubble beside a point once the pointer has rested on an object.
 * HintOnPointer runs the waiting time and then calls ShowHintPopup, which gets the HintPopup from
 * the canvas and lets it place and animate itself. Since hints share that bubble, Show first has
 * to stop what the last one left running.
 */
#include "ui/framework/HintPopup.h"

#include "core/tween/GuardedTweens.h"
#include "engine/scene/Fields.h"
#include "ui/framework/UiCanvas.h"

namespace ui {

COMPONENT(HintPopup, Component, _body, _text)
COMPONENT(HintOnPointer, Component, Optional(_hintPoint), _showSide, _hintText)

// ---- The bubble

static engine::Vec2 PivotOf(ShowSide side) {
    // Sides are bits: Left and Top together are 5 and give the pivot (0, 1), the bubble's upper
    // left corner. An axis without a side stays at 0.5.
    auto has = [side](ShowSide one) { return (static_cast<int>(side) & static_cast<int>(one)) != 0; };
    return {has(ShowSide::Left)    ? 0
            : has(ShowSide::Right) ? 1
                                   : 0.5f,
            has(ShowSide::Top)      ? 1
            : has(ShowSide::Bottom) ? 0
                                    : 0.5f};
}

void HintPopup::Show(engine::Vec3 position, ShowSide side, const std::string& text, float hideDelay) {
    object.SetActive(true);
    object.BringToFront();
    _text->SetText(text);
    _body->rectangle.SetPivot(PivotOf(side));
    _body->object.transform.SetScale({1, 1, 1});
    _body->object.transform.SetWorldPosition(position);
    // This needs the bubble at full scale, with its text and pivot set; once it is shrunk below,
    // there is no size left to keep on the screen.
    UiCanvas::Instance()->KeepOnScreen(_body->rectangle);

    _body->object.transform.SetScale({0, 0, 1});
    _body->SetOpacity(0);
    // The timer of an earlier hint would otherwise hide this one too soon, just as a hide still
    // under way would switch the object off at its end.
    _hideRoutine.Kill();
    if (hideDelay > 0) _hideRoutine = engine::DelayedCall(hideDelay, [this] { Hide(); }).SetOwner(this);
    _sequence.Kill();
    engine::Sequence show;
    show.Insert(0, ScaleTo(_body->object, 1, 0.25f).SetEase(engine::Ease::OutBack, 2));
    show.Insert(0, core::DOFadeDbg(_body.Get(), "HintPopup::Show", 1, 0.25f));
    _sequence = show;
}

void HintPopup::Hide() {
    _hideRoutine.Kill();
    _sequence.Kill();
    engine::Sequence hide;
    hide.Insert(0, ScaleTo(_body->object, 0, 0.2f));
    hide.Insert(0, core::DOFadeDbg(_body.Get(), "HintPopup::Hide", 0, 0.15f));
    _sequence = hide.SetOwner(this).OnComplete([this] { object.SetActive(false); });
}

void ShowHintPopup(engine::Vec3 position, ShowSide side, const std::string& text, float hideDelay) {
    UiCanvas::Instance()->UpperPart("HintPopup").Get<HintPopup>()->Show(position, side, text, hideDelay);
}

void HideHintPopup() {
    if (auto* popup = UiCanvas::Instance()->UiUpperLayer().GetInChildren<HintPopup>()) popup->Hide();
}

// ---- What it explains

void HintOnPointer::OnPointerEnter(const engine::PointerEvent&) {
    if (_hintText.empty()) return;
    _isTouched = true;
    _showDelay.Kill();
    _showDelay = engine::DelayedCall(DELAY_TIME, [this] {
                     const engine::Object& point = _hintPoint ? *_hintPoint : object;
                     ShowHintPopup(point.transform.WorldPosition(), _showSide, _hintText);
                     OnShow();
                 }).SetOwner(this);
    _showDelay.SetUnscaled();
}

void HintOnPointer::Hide() {
    // Exit, release and switching off all come here, and only the first after an enter passes.
    // Without this check an object whose hint was never due would close the bubble of another.
    if (!std::exchange(_isTouched, false)) return;
    _showDelay.Kill();
    HideHintPopup();
    OnHide();
}

}  // namespace ui

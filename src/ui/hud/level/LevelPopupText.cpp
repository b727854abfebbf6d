/*
 * Shows one word at a time: it pops up, stays for the given time, shrinks and switches its object
 * off. Praise takes 0.2 + 0.35 + 0.15 = 0.7 seconds.
 */
#include "ui/hud/level/LevelPopupText.h"

#include "engine/scene/Fields.h"

namespace ui {

using engine::Ease;

COMPONENT(LevelPopupText, Component, _text)

void LevelPopupText::Show(const std::string& text, float seconds) {
    _text->SetText(text);
    object.SetActive(true);
    object.transform.SetScale({0.3f, 0.3f, 1});
    engine::Sequence show;
    show.Append(ScaleTo(object, 1, 0.2f).SetEase(Ease::OutBack));
    show.AppendInterval(seconds);
    show.Append(ScaleTo(object, 0, 0.15f).SetEase(Ease::InQuad));
    // The earlier animation must end first, or its completion would switch the object off under
    // the new word.
    _animation.Kill();
    _animation = show.SetOwner(this).OnComplete([this] { object.SetActive(false); });
}

void LevelPopupText::HideAll() {
    _animation.Kill();
    object.SetActive(false);
}

}  // namespace ui

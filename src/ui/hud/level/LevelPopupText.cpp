#include "ui/hud/level/LevelPopupText.h"

#include "engine/scene/Fields.h"

namespace ui {

using engine::Ease;

COMPONENT(LevelPopupText, Component, _text)

void LevelPopupText::ShowPraise(const std::string& text) {
    _text->SetText(text);
    object.SetActive(true);
    object.transform.SetScale({0.3f, 0.3f, 1});
    engine::Sequence praise;
    praise.Append(ScaleTo(object, 1, 0.2f).SetEase(Ease::OutBack));
    praise.AppendInterval(0.35f);
    praise.Append(ScaleTo(object, 0, 0.15f).SetEase(Ease::InQuad));
    _animation.Kill();
    _animation = praise.SetOwner(this).OnComplete([this] { object.SetActive(false); });
}

void LevelPopupText::HideAll() {
    _animation.Kill();
    object.SetActive(false);
}

}  // namespace ui

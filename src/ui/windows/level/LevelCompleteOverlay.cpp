#include "ui/windows/level/LevelCompleteOverlay.h"

#include "engine/scene/Fields.h"
#include "game/library/LocaleLibrary.h"
#include "ui/framework/UiCanvas.h"

namespace ui {

COMPONENT(LevelCompleteOverlay, Overlay, _animator, _topTextLine, _bottomTextLine)

void LevelCompleteOverlay::Created() {
    Overlay::Created();
    Hider().ChangeTargetColor({0, 0, 0, 78 / 255.f});
    listening += _animator->OnEvent.Add([this](const std::string&) { OnAnimateHideDone(); });
}

void LevelCompleteOverlay::Load(core::Action closeCallback) {
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    const auto& texts = locale->overlays.levelComplete;
    _topTextLine->SetText(texts.top);
    _bottomTextLine->SetText(texts.bottom);
    _closeCallback = std::move(closeCallback);
}

void LevelCompleteOverlay::AnimateShowChildren() {
    constexpr float SHOWN_FOR = 1.5f;
    _animator->Play("on");
    engine::Sequence waiting;
    waiting.AppendInterval(SHOWN_FOR);
    _autoHideTween.Kill();
    _autoHideTween = waiting.SetOwner(this).OnComplete([this] { Hide(); });
    OnAnimateShowDone();
}

void LevelCompleteOverlay::AnimateHideChildren() {
    _autoHideTween.Kill();
    _animator->Play("off");
}

LevelCompleteOverlay& ShowLevelCompleteOverlay(core::Action onDone) {
    auto& overlay = *UiCanvas::Instance()->UpperPart("LevelCompleteOverlay").Get<LevelCompleteOverlay>();
    overlay.Load(std::move(onDone));
    overlay.Show();
    return overlay;
}

}  // namespace ui

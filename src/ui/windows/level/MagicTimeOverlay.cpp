#include "ui/windows/level/MagicTimeOverlay.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/OverlayTexts.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/framework/UiCanvas.h"

namespace ui {

COMPONENT(MagicTimeOverlay, Overlay, _text, _tapDescription, _sideTapDescription)

void MagicTimeOverlay::Created() {
    Overlay::Created();
    Hider().ChangeTargetColor({0, 0, 0, 0});  // it only hears the taps
}

void MagicTimeOverlay::Load(core::Action onSkip) {
    _onSkip = std::move(onSkip);
    for (const auto& description : {_tapDescription, _sideTapDescription})
        description->SetText(game::library::Texts<game::library::OverlayTexts>()->tap.tapSkip);
    _text->SetActive(true);
    _text->transform.SetScale({0.3f, 0.3f, 1});
    ScaleTo(*_text, 1, 0.3f).SetEase(engine::Ease::OutBack);
}

void MagicTimeOverlay::AttachListeners() {
    listeners += Hider().OnHiderClick.Add([this] { _onSkip(); });
    listeners += ScreenWatcher::Instance()->OnOrientationChanged.Add([this](auto) { ShowFittingDescription(); });
    ShowFittingDescription();
}

void MagicTimeOverlay::ShowFittingDescription() {
    const bool isVertical = ScreenWatcher::Instance()->IsVertical();
    _tapDescription->object.SetActive(isVertical);
    _sideTapDescription->object.SetActive(!isVertical);
}

MagicTimeOverlay& ShowMagicTimeOverlay(core::Action onSkip) {
    auto& overlay = *UiCanvas::Instance()->UpperPart("MagicTimeOverlay").Get<MagicTimeOverlay>();
    overlay.Load(std::move(onSkip));
    overlay.Show();
    return overlay;
}

}  // namespace ui

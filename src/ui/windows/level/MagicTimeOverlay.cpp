#include "ui/windows/level/MagicTimeOverlay.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/OverlayTexts.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/framework/UiCanvas.h"

namespace ui {

COMPONENT(MagicTimeOverlay, Overlay, _animator, _magicTimeGlows, _tapDescription, _sideTapDescription)

void MagicTimeOverlay::Created() {
    Overlay::Created();
    Hider().ChangeTargetColor({0, 0, 0, 0});  // it only hears the taps
}

void MagicTimeOverlay::Load(core::Action onSkip) {
    _onSkip = std::move(onSkip);
    for (const auto& description : {_tapDescription, _sideTapDescription})
        description->SetText(game::library::Texts<game::library::OverlayTexts>()->tap.tapSkip);
    _animator->object.SetActive(true);
    _animator->Play("On");
}

void MagicTimeOverlay::AttachListeners() {
    listeners += Hider().OnHiderClick.Add([this] { _onSkip(); });
    listeners += ScreenWatcher::Instance()->OnOrientationChanged.Add([this](auto) { FitToScreen(); });
    FitToScreen();
}

void MagicTimeOverlay::FitToScreen() {
    const bool isVertical = ScreenWatcher::Instance()->IsVertical();
    _tapDescription->object.SetActive(isVertical);
    _sideTapDescription->object.SetActive(!isVertical);
    const float glow = isVertical ? 0.15f : 0.3f;
    for (const auto& object : _magicTimeGlows) object->transform.SetScale({glow, glow, 1});
}

MagicTimeOverlay& ShowMagicTimeOverlay(core::Action onSkip) {
    auto& overlay = *UiCanvas::Instance()->UpperPart("MagicTimeOverlay").Get<MagicTimeOverlay>();
    overlay.Load(std::move(onSkip));
    overlay.Show();
    return overlay;
}

}  // namespace ui

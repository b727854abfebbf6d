/*
 * Counts an advert's time down by the unscaled clock and reports through onEnd whether it was
 * skipped, failed or watched.
 */
#include "app/session/AdvertPanel.h"

#include <cmath>

#include "engine/Clock.h"
#include "engine/scene/Fields.h"

namespace app {

COMPONENT(AdvertPanel, Component, _time, _close, _fail)

void AdvertPanel::Created() {
    listening += _close->OnClick.Add([this] { onEnd(AdvertEnd::Skipped); });
    listening += _fail->OnClick.Add([this] { onEnd(AdvertEnd::Failed); });
}

void AdvertPanel::Update() {
    _left -= engine::Clock::Instance().UnscaledDelta();
    // Rounded up, so 4.2 seconds left show as 5.
    _time->SetText(std::to_string(static_cast<int>(std::ceil(std::max(0.f, _left)))));
    if (_left <= 0) onEnd(AdvertEnd::Watched);
}

}  // namespace app

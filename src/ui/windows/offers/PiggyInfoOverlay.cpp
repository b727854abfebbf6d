/*
 * Shows the explanation of the piggy offer in two layouts, one for each orientation of the screen.
 * ShowPiggyInfoOverlay finds the overlay, hands it the callback and shows it. Load fills both
 * panels, and from then on ShowFitting only switches between them, at loading and at each turn of
 * the screen.
 */
#include "ui/windows/offers/PiggyInfoOverlay.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/OverlayTexts.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/framework/UiCanvas.h"

namespace ui {

COMPONENT(PiggyInfolOverlayPanel, Component, _title, _description, _firstInfo, _secondInfo, _thirdInfo, _closeBtn)
COMPONENT(PiggyInfoOverlay, Overlay, _verticalPanel, _horizontalPanel)

void PiggyInfolOverlayPanel::Load() {
    const auto all = game::library::Texts<game::library::OverlayTexts>();
    // A reference into what all holds, so all has to stay in scope while the labels are filled.
    const auto& texts = all->piggyInfo;
    _title->SetText(texts.title);
    _description->SetText(texts.description);
    _firstInfo->SetText(texts.firstInfo);
    _secondInfo->SetText(texts.secondInfo);
    _thirdInfo->SetText(texts.thirdInfo);
    _closeBtn->SetText(texts.closeBtn);
}

void PiggyInfoOverlay::Created() {
    Overlay::Created();
    _turns = ScreenWatcher::Instance()->OnOrientationChanged.Add([this](auto) { ShowFitting(); });
}

void PiggyInfoOverlay::Load(core::Action onClose) {
    _closeCallback = std::move(onClose);
    // The hidden panel is filled as well, since a turn of the screen shows it without loading
    // anything.
    for (const auto& panel : {_verticalPanel, _horizontalPanel}) panel->Load();
    ShowFitting();
}

void PiggyInfoOverlay::ShowFitting() {
    const bool isVertical = ScreenWatcher::Instance()->IsVertical();
    _verticalPanel->object.SetActive(isVertical);
    _horizontalPanel->object.SetActive(!isVertical);
}

void PiggyInfoOverlay::AttachListeners() {
    // Both buttons get the listener once, so a turn needs no new subscription.
    for (const auto& panel : {_verticalPanel, _horizontalPanel})
        listeners += panel->CloseButton().OnClick.Add([this](auto&) { Hide(); });
}

void ShowPiggyInfoOverlay(core::Action onDone) {
    auto& overlay = *UiCanvas::Instance()->UpperPart("PiggySpecialOfferInfoOverlay").Get<PiggyInfoOverlay>();
    overlay.Load(std::move(onDone));
    overlay.Show();
}

}  // namespace ui

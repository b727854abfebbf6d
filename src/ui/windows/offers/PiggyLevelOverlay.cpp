/*
 * Puts the number of bows collected in the piggy offer on an overlay and shows it, keeping the
 * caller's callback for its closing.
 */
#include "ui/windows/offers/PiggyLevelOverlay.h"

#include "engine/scene/Fields.h"
#include "game/meta/offers/PiggySpecialOfferController.h"
#include "game/meta/offers/SpecialOffersController.h"
#include "ui/framework/UiCanvas.h"

namespace ui {

COMPONENT(PiggyLevelOverlay, ScrollOverlay, _bows)

void PiggyLevelOverlay::Load(core::Action onDone) {
    _closeCallback = std::move(onDone);
    using namespace game::meta;
    // The offer may be gone by now: jar is null then, and the label shows 0.
    const auto* jar = SpecialOffersController::Instance()->GetOffer<PiggySpecialOfferController>();
    _bows->SetText(std::to_string(jar ? jar->CollectedBowCount() : 0));
}

void ShowPiggyLevelOverlay(core::Action onDone) {
    auto& overlay = *UiCanvas::Instance()->UpperPart("PiggyLevelOverlay").Get<PiggyLevelOverlay>();
    overlay.Load(std::move(onDone));
    overlay.Show();
}

}  // namespace ui

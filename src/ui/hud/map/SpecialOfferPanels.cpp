/*
 * Runs the offer buttons on one shared base: a subclass hands it a Kind with the offer's type, its
 * timer style and the window to open. Load starts a handler that calls Refresh by the frame;
 * Refresh looks the offer up anew, updates icon and time, and tells the side panel whether it is
 * wanted.
 */
#include "ui/hud/map/SpecialOfferPanels.h"

#include "engine/device/OnlineStatus.h"
#include "engine/scene/Fields.h"
#include "game/library/texts/HudTexts.h"
#include "game/meta/offers/SpecialOffersController.h"
#include "ui/windows/alerts/InternetAlertWindow.h"
#include "ui/windows/offers/FirstPaySpecialOfferWindow.h"
#include "ui/windows/offers/PiggySpecialOfferWindow.h"
#include "ui/windows/offers/SingleSpecialOfferWindow.h"
#include "ui/windows/offers/WithImageBankActionWindow.h"

namespace ui {

using game::shared::BankType;

COMPONENT_FIELDS(SpecialOfferPanel, SidePanel, _specialOfferButton, _icon, Optional(_timerText))
COMPONENT(PiggySpecialOfferPanel, SpecialOfferPanel, _hint)
COMPONENT(SingleSpecialOfferPanel)
COMPONENT(WithImageSpecialOfferPanel)
COMPONENT(FirstPaySpecialOfferPanel)

PiggySpecialOfferPanel::PiggySpecialOfferPanel()
    : SpecialOfferPanel({BankType::Piggy, false, [] { OpenPiggySpecialOfferWindow(); }}) {}
SingleSpecialOfferPanel::SingleSpecialOfferPanel()
    : SpecialOfferPanel({BankType::Single, true, [] { OpenSingleSpecialOfferWindow(); }}) {}
WithImageSpecialOfferPanel::WithImageSpecialOfferPanel()
    : SpecialOfferPanel({BankType::WithImage, true, [] { OpenWithImageBankActionWindowWindow(); }}) {}
// The last false is needsNetwork: a tap opens this window offline too.
FirstPaySpecialOfferPanel::FirstPaySpecialOfferPanel()
    : SpecialOfferPanel({BankType::Conversion, true, [] { OpenFirstPaySpecialOfferWindow(); }, false}) {}

// By the frame, so that it goes with the offer: a tick of the scheduler may be a second away.
void SpecialOfferPanel::Load() {
    _frames = core::Juggler::AddUpdateHandler([this] { Refresh(); });
    // Not left to the first frame, so the state is right as soon as Load ends.
    Refresh();
}

void PiggySpecialOfferPanel::Load() {
    _hint->SetText(game::library::Texts<game::library::HudTexts>()->piggy.hint);
    // The base adds the frame handler; without this call the panel wouldn't follow its offer.
    SpecialOfferPanel::Load();
}

void SpecialOfferPanel::AttachListeners() {
    listeners += _specialOfferButton->OnClick.Add([this](auto&) {
        if (_kind.needsNetwork && !engine::OnlineStatus::Instance()->IsOnline()) return (void)OpenInternetAlertWindow();
        _kind.open();
    });
}

void SpecialOfferPanel::Refresh() {
    const auto* offer = game::meta::SpecialOffersController::Instance()->GetOffer(_kind.offerType);
    const bool isReady = offer && offer->IsReadyToShow();
    if (isReady) {
        const int item = offer->CurrentMainBankItem()->id;
        // The picture is looked up only when the pack changes: with _iconOf 0 and item 7, exchange
        // returns 0 and the factory is asked; on the next frame it returns 7 and the lookup is
        // left out.
        const auto pictures = std::exchange(_iconOf, item) == item ? nullptr : offer->Factory();
        if (const auto icon = pictures ? pictures->GetSprite("icon", true) : nullptr) _icon->SetSprite(icon);
        if (_timerText) _time.Show(*_timerText, offer->GetLeftTime(), _kind.needShowSeconds);
    }
    SetWanted(isReady);
}

}  // namespace ui

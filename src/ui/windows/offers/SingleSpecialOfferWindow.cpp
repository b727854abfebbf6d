/*
 * Shows the single bank item of a timed offer with its picture, price and reward, and sells it
 * through the root window. Load fills everything once, and the update handler then renews only the
 * time.
 */
#include "ui/windows/offers/SingleSpecialOfferWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/OfferTexts.h"
#include "game/meta/purchases/Purchases.h"

namespace ui {

COMPONENT(SingleSpecialOfferWindow, Window, _title, _description, _timerDescription, _picture, _buyButton, _dropPlace)

void SingleSpecialOfferWindow::Load(const IWindowArgs&) {
    const auto& offer = *OfferOf(Root()).Offer();
    const auto item = offer.CurrentMainBankItem();
    _title->SetText(item->title);
    _description->SetText(item->description);
    _buyButton->SetText(game::meta::Purchases::Instance()->PriceOf(*item));
    // Without a factory or an icon in it the picture stays as the template has it.
    if (const auto pictures = offer.Factory())
        if (const auto icon = pictures->GetSprite("icon", true)) _picture->SetSprite(icon);
    _dropPlace->Load(game::player::Drops(item->drop));
    // Built once, as ShowTime needs it at every update; it must be set before the first call
    // below.
    _ahead = Texts<game::library::OfferTexts>().singleSpecialOffer.timerDescription + " ";
    ShowTime();
}

void SingleSpecialOfferWindow::AttachListeners() {
    listeners += _buyButton->OnClick.Add([this](auto&) { OfferOf(Root()).Buy(); });
    listeners += core::Juggler::AddUpdateHandler([this] { ShowTime(); });
}

void SingleSpecialOfferWindow::ShowTime() { _time.Show(*_timerDescription, OfferOf(Root()).LeftTime(), true, _ahead); }

void OpenSingleSpecialOfferWindow(core::Action onDone, bool useQueue) {
    SpecialOfferBaseWindow::Open("SingleSpecialOfferWindow", game::shared::BankType::Single, std::move(onDone),
                                 useQueue);
}

}  // namespace ui

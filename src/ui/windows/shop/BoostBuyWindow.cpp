/*
 * Sells a pack of one boost for keys that the player already has. Load looks up the pack by the
 * boost's id and keeps its price and count, so that what the labels show is also what Buy gives,
 * takes and records. With too few keys Buy leads to the bank and leaves this window as it is,
 * ready for another tap.
 */
#include "ui/windows/shop/BoostBuyWindow.h"

#include "engine/scene/Fields.h"
#include "game/player/Player.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/resources/MoneyController.h"
#include "game/player/rewards/Drops.h"
#include "game/player/rewards/Price.h"
#include "services/analytics/BoostRecords.h"
#include "ui/windows/shop/BankWindow.h"

namespace ui {

COMPONENT(BoostBuyWindow, Window, _title, _description, _boostCount, _boostImage, _buyButton)

void BoostBuyWindow::Load(const IWindowArgs& args) {
    const auto& sale = dynamic_cast<const BoostBuyWindowArgs&>(args);
    _boost = sale.Boost;
    _placeTag = sale.PlaceTag;
    const auto pack = game::library::MarketLibrary::Instance()->GetItemWithBoostDrop(_boost->id);
    // A boost that no pack contains can't be offered here, so callers must pass one that the
    // market sells.
    if (!pack) throw std::invalid_argument("nothing sells boost " + std::to_string(_boost->id));
    _price = game::player::Price(pack->price).GetHard();
    _count = 0;
    // The boost may be spread over several parts of the pack: parts with 3 and 2 of it give a
    // count of 5, shown as "x5".
    for (const auto& part : pack->drop) _count += part.GetBoostCount(_boost->id);  // whatever else the pack has
    _title->SetText(_boost->title);
    _description->SetText(_boost->description);
    _boostCount->SetText("x" + std::to_string(_count));
    _boostImage->SetSprite(
        game::player::BoostDropItem(_boost->id, _count).GetPreview(game::player::DropItem::PreviewSize::Normal));
    _buyButton->SetText(std::to_string(_price));
}

void BoostBuyWindow::AttachListeners() {
    listeners += _buyButton->OnClick.Add([this](auto&) { Buy(); });
}

void BoostBuyWindow::Buy() {
    // Nothing has been given or taken yet when this returns, so a refused tap needs no undoing.
    if (!MayTakeKeys(_price, [this] { OpenBankWindow(_placeTag, {}, false); })) return;
    auto& player = *game::player::Player::Instance();
    player.Boosts()->ChangeBoostData(_boost->id, _count, true);
    player.Money()->ChangeHardCount(-_price);
    // Only two places are told apart in this record: whatever isn't Inside counts as Start.
    const bool isInside = _placeTag == services::LevelTradePlace::Inside;
    services::LogBoostBought(isInside ? services::LevelTradePlace::Inside : services::LevelTradePlace::Start,
                             _boost->id, _count, _price);
    Close();
}

BoostBuyWindow& OpenBoostBuyWindow(const game::library::Row<game::library::BoostLibItem>& boost,
                                   const std::string& placeTag, bool useQueue, engine::Object* opener,
                                   core::Action closeCallback) {
    BoostBuyWindow::BoostBuyWindowArgs args;
    args.Boost = boost;
    args.PlaceTag = placeTag;
    args.CloseCallback = std::move(closeCallback);
    return GameWindowManager::OpenWindow<BoostBuyWindow>("BoostBuyWindow", args, useQueue, opener);
}

}  // namespace ui

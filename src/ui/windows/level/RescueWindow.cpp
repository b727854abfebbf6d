/*
 * Handles the sale in a window that can save a round: shows goals, pack and price, takes the
 * payment and leaves the rest to the derived class. A tap goes to Buy, which either charges and
 * calls OnBought, or ends up in FindMore when keys are lacking. LoadRescue has to come first, as
 * it sets the price and the two flags that the other methods go by.
 */
#include "ui/windows/level/RescueWindow.h"

#include "engine/scene/Fields.h"
#include "game/meta/purchases/Purchases.h"
#include "game/player/Player.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"
#include "ui/windows/gifts/RewardGetOverlay.h"
#include "ui/windows/shop/BankWindow.h"

namespace ui {

COMPONENT(PackItem, Component, _image, _count)
COMPONENT_FIELDS(RescueWindow, Window, _title, _descriptionLabel, _conditionsLabel, _buyButton, _goals, _dropItem,
                 _dropsLayoutTransform)

void PackItem::Load(const game::player::DropItem& item, const std::string& count) {
    _image->SetSprite(item.GetPreview(game::player::DropItem::PreviewSize::Normal));
    _count->SetText(count);
}

void RescueWindow::LoadRescue(const RescueWindowArgs& args, const game::player::Drops& pack, int price) {
    _isReplay = args.IsReplay;
    if (_isReplay) Root().SetClosedByHiderClick(false);
    _isFree = args.DebugMode;
    _buyPrice = price;
    _buyButton->SetText(_isFree ? "free" : std::to_string(price));
    _goals->Load(args.Goals);
    for (const auto& item : pack.boosts)
        _dropItem->Instantiate(*_dropsLayoutTransform).Get<PackItem>()->Load(item, CountOf(item));
}

void RescueWindow::AttachListeners() {
    listeners += _buyButton->OnClick.Add([this](auto&) { Buy(); });
}

void RescueWindow::OnCloseClick() {
    // In a replay the cross does nothing, as the recorded answer decides.
    if (!_isReplay) OnGiveUp();
}

bool RescueWindow::TakesLife() const { return !_isFree && game::player::Player::Instance()->Lives()->IsLifeAtStake(); }

void RescueWindow::OnTooFewKeys() { OpenBankWindow("fail_level", {}, false); }

// It may be paid already, and the store took its time.
void RescueWindow::FindMore() {
    // A late purchase goes before a new sale, so that nobody is sent to the bank while paid goods
    // are waiting. Entries without a reward are passed over by calling again, until one has a
    // reward or none is left.
    const auto late = game::meta::Purchases::Instance()->TakeLate();
    if (!late) return OnTooFewKeys();
    if (late->reward.IsEmpty()) return FindMore();  // it has been noted
    ShowRewardGetOverlay(late->reward, late->transaction,
                         While(this, [this, reward = late->reward] { OnPaidLate(reward); }));
}

void RescueWindow::Buy() {
    // A free start asks for 0 keys. If there are too few, FindMore takes over and nothing is
    // charged or locked, so the player can tap again.
    if (_isReplay || !MayTakeKeys(_isFree ? 0 : _buyPrice, [this] { FindMore(); })) return;
    if (!_isFree) game::player::Player::Instance()->Money()->ChangeHardCount(-_buyPrice);
    // The lock comes before OnBought, so a second tap can't pay twice while the round takes the
    // answer.
    Answered();
    OnBought();
}

}  // namespace ui

#pragma once
#include "engine/canvas/Label.h"
#include "engine/motion/Animator.h"
#include "game/meta/offers/WithImageSpecialOfferController.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/rewards/DropGroup.h"
#include "ui/components/rewards/RewardsLayout.h"

namespace ui {

// A card that turns into its part of the offer's picture once it is bought.
class WithImageBankActionItem : public engine::Component {
public:
    Event<> OnBuyClick;

    void SetBuying(bool showAnim);  // shows that the card was bought
    void Fields(engine::FieldList& list) override;

protected:
    using Offer = game::meta::WithImageSpecialOfferController;
    using SubItem = Offer::OfferSubItemType;

    void Created() override;
    void LoadState(const Offer& offer, SubItem type, int id, int part);

    engine::Ref<SimpleTextButton> _buyButton;

private:
    engine::Ref<engine::Object> _buyContent;
    engine::Ref<engine::Picture> _image;
    engine::Ref<engine::Animator> _anim;  // plays "action_card_on_art"
    bool _isVertical = false;             // whether the picture is cut into rows; if not, into columns
    Subscription _click;
};

// A card that is sold for keys.
class WithImageBankActionMarketItem final : public WithImageBankActionItem {
public:
    void Load(const Offer& offer);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _title;
    engine::Ref<DropGroup> _dropItem;
};

// A card that is sold for money.
class WithImageBankActionBankItem final : public WithImageBankActionItem {
public:
    void Load(const Offer& offer, size_t index);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Object> _sale;
    engine::Ref<engine::Label> _saleCountLabel, _saleLabel;
    engine::Ref<DropGroup> _moneyDropItem;
    engine::Ref<RewardsLayout> _dropPlace;  // the place of all that isn't a currency
};

}  // namespace ui

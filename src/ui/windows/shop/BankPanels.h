#pragma once
#include "engine/scene/Template.h"
#include "ui/components/DummyButton.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/rewards/PriceGroup.h"

// Parts that a shop may be put together from.
namespace ui {

// The card behind the last offer: there are more.
class MoreOffersBankItem final : public engine::Component {
public:
    Event<> OnExpandClick;
    void SetTitle(std::string title) { _titleLabel->SetText(std::move(title)); }
    void Fields(engine::FieldList& list) override;

private:
    void Created() override;

    engine::Ref<engine::Label> _titleLabel;
    engine::Ref<DummyButton> _expandButton;
    Subscription _click;
};

// Something for keys: its picture, what it brings, and its price. Whoever shows it fills it in.
class BankWindowActionPanel final : public engine::Component {
public:
    Event<> OnBuyClick;
    void SetTitle(const std::string& title);  // shows the title, in capitals
    void Fields(engine::FieldList& list) override;

    engine::Picture& Preview() const { return *_preview; }
    PriceGroup& Price() const { return *_price; }
    engine::Object& DropPlace() const { return *_dropPlace; }
    const engine::Template& DropItem() const { return *_dropItem; }

private:
    void Created() override;

    engine::Ref<engine::Label> _title;
    engine::Ref<PriceGroup> _price;
    engine::Ref<engine::Picture> _preview;
    engine::Ref<engine::Object> _dropPlace;
    std::shared_ptr<const engine::Template> _dropItem;
    engine::Ref<SimpleTextButton> _buyButton;
    Subscription _click;
};

}  // namespace ui

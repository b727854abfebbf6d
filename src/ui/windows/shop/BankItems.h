#pragma once
#include "core/Juggler.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Picture.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Template.h"
#include "game/library/shop/BankLibrary.h"
#include "game/player/rewards/Drops.h"
#include "ui/components/SimpleTextButton.h"

namespace ui {

// Plays the clip "shine" of its object now and then, each for itself.
class ShineLoop final : public engine::Component {
    void Enabled() override;
    void Disabled() override;
    engine::Routine Shine();
    core::Juggler::Coroutine _loop;
};

// One booster of a pack.
class BankBoostItem final : public engine::Component {
public:
    void Load(const game::player::DropItem& boost, size_t borderIndex);
    void Fields(engine::FieldList& list) override;

private:
    std::vector<engine::SpritePtr> _border;
    engine::Ref<engine::Picture> _background, _boostIco;
    engine::Ref<engine::Label> _count;
};

// The card of a product that is a heap of keys. `index` is its place among its kind, which chooses the picture.
class BankSingleItem : public engine::Component {
public:
    using BankLibItem = game::library::BankLibItem;
    Event<const game::library::Row<BankLibItem>&> OnBuyClick;

    virtual void SetInfo(const game::library::Row<BankLibItem>& bankItem, size_t index);
    void Fields(engine::FieldList& list) override;

private:
    void Created() override;

    std::vector<engine::SpritePtr> _designSetIcons;
    engine::Ref<engine::Picture> _setImage;
    engine::Ref<engine::Label> _currencyLabel;
    engine::Ref<SimpleTextButton> _buyButton;
    game::library::Row<BankLibItem> _bankItem;
    Subscription _click;
};

// The card of a pack: keys with boosters. The first one stands out.
class BankSetItem : public BankSingleItem {
public:
    void SetInfo(const game::library::Row<BankLibItem>& bankItem, size_t index) override;
    void SetTitle(const std::string& title) { _setTitle->SetText(title); }
    void Fields(engine::FieldList& list) override;

private:
    // Backgrounds of the first pack, and of the others; empty: as in the template.
    std::vector<engine::SpritePtr> _designBg;
    engine::Ref<engine::Picture> _bgImage;
    engine::Ref<engine::Label> _setTitle, _stampText, _stampCount;
    engine::Ref<engine::Object> _discount, _boostsContent;
    std::shared_ptr<const engine::Template> _boostItem;
    int _boostBorder = 0;
};

// The same for those who have never bought anything.
class BankNewbieItem final : public BankSetItem {
public:
    void SetInfo(const game::library::Row<BankLibItem>& bankItem, size_t index) override;
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _ribbonText;
};

// Keys for an advert.
class BankAdsItem final : public engine::Component {
public:
    Event<> OnAdsClick;  // told when the advert was watched

    void SetInfo();
    void Fields(engine::FieldList& list) override;

private:
    void Created() override;
    void Watch();

    engine::Ref<engine::Label> _currencyLabel;
    engine::Ref<SimpleTextButton> _watchButton;
    game::player::Drops _advDrop;
    Subscription _click;
};

}  // namespace ui

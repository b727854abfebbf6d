#pragma once
#include "engine/canvas/Label.h"
#include "engine/canvas/Picture.h"
#include "game/library/shop/BankLibrary.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/rewards/DropGroup.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// Sells a pack around a start boost that keys don't buy.
class BoostBuyBankWindow final : public Window {
public:
    struct BoostBuyBankWindowArgs final : IWindowArgs {
        game::library::Row<game::library::BankLibItem> Item;
        int MainBoostID = 0;
        // Called when the player is back; the shop may take this over.
        std::shared_ptr<core::Action> OnLeft = std::make_shared<core::Action>();
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void LoadDrop();
    void Buy();
    void GoToBank();

    engine::Ref<engine::Label> _title, _description, _currencyDropCount;
    engine::Ref<SimpleTextButton> _buyButton, _bankButton;
    engine::Ref<DropGroup> _mainIcon, _firstIcon, _secondIcon;
    engine::Ref<engine::Picture> _catImage, _chestImage;
    engine::SpritePtr _catCoinImage, _catBombImage, _chesCoinImage, _chesBombImage;
    game::library::Row<game::library::BankLibItem> _item;
    int _mainBoostID = 0;
    std::shared_ptr<core::Action> _onLeft;
};

// `callback` is called once, when the player is back: from the shop, if that is where he went.
void OpenBoostBuyBankWindow(const game::library::Row<game::library::BankLibItem>& bankItem, core::Action callback,
                            int mainBoostID, bool useQueue = true);

}  // namespace ui

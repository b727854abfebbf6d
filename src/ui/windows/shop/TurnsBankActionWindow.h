#pragma once
#include "engine/canvas/Label.h"
#include "engine/scene/Template.h"
#include "game/library/shop/BankLibrary.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// Sells a pack with more turns to whoever is out of them, and has too few keys.
class TurnsBankActionWindow final : public Window {
public:
    struct TurnsBankActionWindowArgs final : IWindowArgs {
        std::function<void(int turns)> InternalCloseCallback;
        game::library::Row<game::library::BankLibItem> Item;
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void LoadDrop();
    void Buy();

    engine::Ref<engine::Label> _title, _additionalTurns, _turnsAddCount;
    engine::Ref<SimpleTextButton> _buyButton, _bankButton;
    std::shared_ptr<const engine::Template> _dropItem;
    engine::Ref<engine::Object> _dropPlace;
    game::library::Row<game::library::BankLibItem> _item;
    std::function<void(int)> _onTurnsBuy;
    int _turns = 0;
};

// `callback` gets the turns that were bought; it isn't called if none were.
void OpenTurnsBankActionWindow(const game::library::Row<game::library::BankLibItem>& bankItem,
                               std::function<void(int turns)> callback, bool useQueue = true);

}  // namespace ui

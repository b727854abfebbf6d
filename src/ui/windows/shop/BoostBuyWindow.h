#pragma once
#include "engine/canvas/Label.h"
#include "engine/canvas/Picture.h"
#include "game/library/shop/BoostLibrary.h"
#include "game/library/shop/MarketLibrary.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// Sells a pack of one booster for keys.
class BoostBuyWindow final : public Window {
public:
    struct BoostBuyWindowArgs final : IWindowArgs {
        game::library::Row<game::library::BoostLibItem> Boost;
        // Where the window is opened, for analytics: "start_level", "fail_level" or "inside_level".
        std::string PlaceTag;
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void Buy();

    engine::Ref<engine::Label> _title, _description, _boostCount;
    engine::Ref<engine::Picture> _boostImage;
    engine::Ref<SimpleTextButton> _buyButton;
    game::library::Row<game::library::BoostLibItem> _boost;
    int _count = 0, _price = 0;
    std::string _placeTag;
};

// Of what the shop for keys has. `closeCallback` is called once the window has gone, whether something was bought or
// not.
BoostBuyWindow& OpenBoostBuyWindow(const game::library::Row<game::library::BoostLibItem>& boost,
                                   const std::string& placeTag = {}, bool useQueue = true,
                                   engine::Object* opener = nullptr, core::Action closeCallback = {});

}  // namespace ui

#pragma once
#include <vector>

#include "engine/canvas/Label.h"
#include "game/library/shop/BankLibrary.h"
#include "game/library/shop/MarketLibrary.h"
#include "game/library/social/AvatarsLibrary.h"
#include "game/library/social/FramesLibrary.h"
#include "ui/components/IconButton.h"
#include "ui/framework/HintPopup.h"

namespace ui {

// A card of the chooser: a picture that the player may wear, or what it takes to have it. Once it is chosen, the
// chooser closes.
class FaceItem : public engine::Component {
public:
    void Fields(engine::FieldList& list) override;

protected:
    void Created() override;
    virtual void Choose() = 0;
    virtual void Buy() = 0;

    void ShowPicture(const engine::SpritePtr& picture);
    void ShowChosen(const std::string& status);
    void ShowOwned(const std::string& status);
    void ShowPrice(const std::string& price, bool inKeys);
    void ShowLocked(const std::string& status, const std::string& hint);
    // Pays for a card in keys; with too few it leads to the shop.
    bool PayInKeys(const game::library::MarketLibItem& market, const char* what);
    void CloseChooser();

private:
    void ShowState(const std::string& status, bool canChoose, bool isChosen, bool isSold, bool isLocked);

    engine::Ref<engine::Picture> _ico, _currencyIco;
    engine::Ref<IconButton> _chooseBtn, _buyBtn;
    engine::Ref<HintOnPointer> _hintOnPointer;
    engine::Ref<engine::Object> _precheck, _priceBlock;
    engine::Ref<engine::Label> _ownLable, _priceLabel;
};

class AvatarItem final : public FaceItem {
public:
    static constexpr const char* SOCIAL_PICTURE = "ava_fb";
    void Load(const game::library::Row<game::library::AvatarsLibItem>& avatar);

private:
    void ShowStatus();
    void Choose() override;
    void Buy() override;

    Subscription _ownFace;  // the player's own picture, on its way as long as this card shows it
    game::library::Row<game::library::AvatarsLibItem> _avatarsLibItem;
    // The row by which the picture is sold for keys; null: it isn't sold.
    game::library::Row<game::library::MarketLibItem> _marketLibItem;
};

class FrameItem final : public FaceItem {
public:
    void Load(const game::library::Row<game::library::FramesLibItem>& frame);

private:
    void ShowStatus();
    void Choose() override;
    void Buy() override;

    game::library::Row<game::library::FramesLibItem> _frameLibItem;
    // The row by which the frame is sold for keys; null: it isn't.
    game::library::Row<game::library::MarketLibItem> _marketLibItem;
    // The row by which it is sold for real money; null: it isn't.
    game::library::Row<game::library::BankLibItem> _bankLibItem;
};

// Three cards beside each other; those behind the last one are hidden.
template <class Item, class Rows>
void LoadFaceRow(const std::vector<engine::Ref<Item>>& cards, const Rows& all, int row) {
    for (size_t i = 0; i < cards.size(); ++i) {
        const size_t at = static_cast<size_t>(row) * cards.size() + i;
        cards[i]->object.SetActive(at < all.size());
        if (at < all.size()) cards[i]->Load(all[at]);
    }
}

class AvatarWindowItem final : public engine::Component {
public:
    void Load(const game::library::AvatarsLibrary::Items& all, int row) { LoadFaceRow(_avatars, all, row); }
    void Fields(engine::FieldList& list) override;

private:
    std::vector<engine::Ref<AvatarItem>> _avatars;
};

class FrameWindowItem final : public engine::Component {
public:
    void Load(const game::library::FramesLibrary::Items& all, int row) { LoadFaceRow(_frames, all, row); }
    void Fields(engine::FieldList& list) override;

private:
    std::vector<engine::Ref<FrameItem>> _frames;
};

}  // namespace ui

#pragma once
#include "engine/canvas/ScrollView.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/windows/shop/BankItems.h"

namespace ui {

// The shop, where keys and packs are sold for real money. It begins with a few offers; behind "More" are all of them.
class BankWindow final : public Window {
public:
    struct BankWindowArgs final : IWindowArgs {
        std::string BankPlaceTag;
        std::shared_ptr<bool> ShowsAll = std::make_shared<bool>(false);  // whether all offers are shown, in both twins
    };
    // The shop has the screen to itself, wherever it was opened from: told true as it comes, false at its end.
    static inline Event<bool> OnCoversScreen;
    // Told when the player has taken what a purchase brought. Since a bank may take its time, this can be another shop
    // than the one that sold it.
    static inline Event<> OnRewardTaken;

    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    using Item = game::library::Row<game::library::BankLibItem>;
    // The offers in their rows, from the first to the last.
    struct Rows {
        engine::Ref<engine::Object> root, newbie, sets, singles;
        std::vector<engine::Ref<engine::Object>> cards;
        RECORD_FIELDS(root, newbie, sets, singles)
    };

    void AttachListeners() override;
    void OnCloseClick() override { HideItems(); }
    void BeginShow() override;
    void AnimateShow(core::Action onDone) override;
    void ClearOnDestroy() override;

    void LoadItems(float opacity);
    void LoadShortItems();
    void LoadAllItems();
    void TryReloadItems();
    bool HasNewbieItems() const;
    bool StaysAdvert() const;
    void AddPacks(Rows& rows, size_t newbies, size_t sets, bool skipsWithoutNewbies);
    void AddSingle(Rows& rows, const Item& item, size_t index);
    void AddAdvert(Rows& rows);
    engine::Object& PlaceForSingle(Rows& rows);
    template <class Card>
    void AddCard(Rows& rows, const engine::Template& card, engine::Object& row, const Item& item, size_t index);

    Rows& Shown() { return *_showsAll ? _full : _short; }
    void ShowAll();
    void ShowItems(core::Action onDone);
    void HideItems();

    engine::Ref<engine::Label> _title, _moreOffersLabel;
    engine::Ref<SimpleTextButton> _moreOffersBtn;
    engine::Ref<engine::Object> _moreOffers;  // the tile "More" behind the last offer
    engine::Ref<engine::ScrollView> _fullLayoutScroll;
    std::shared_ptr<const engine::Template> _newbieItem, _setItem, _singleItem, _adsItem, _column;
    int _singlesInColumn = 1;
    Rows _short, _full;

    std::vector<Item> _newbieLibItems, _setLibItems, _singleLibItems;
    std::string _bankPlaceTag;
    std::shared_ptr<bool> _showsAll;
    bool _hasAdvert = false, _isClosing = false;
    engine::Tween _sequence;
    Subscriptions _cardEvents;
};

// The shop that sells keys. `bankPlaceTag` says for analytics where it is opened, `from` by which button. Without a
// network, or a store, there is an alert instead.
void OpenBankWindow(const std::string& bankPlaceTag = {}, const std::string& from = {}, bool useQueue = true,
                    engine::Object* opener = nullptr, core::Action closeCallback = {});

// Whether one tap may take so many keys, which is up to the caller. A tap that may be meant for what stood there before
// the window does nothing; where keys are missing, `onTooFew` says what comes. What is free costs 0.
bool MayTakeKeys(int price, const core::Action& onTooFew);

}  // namespace ui

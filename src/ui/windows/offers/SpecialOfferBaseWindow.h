#pragma once
#include "game/meta/offers/SpecialOffersController.h"
#include "game/player/rewards/Drops.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// The root of a window that sells what a special offer has. Both twins ask it for the offer, and it asks anew each
// time: offers are made again with each document of the player. It closes once there is nothing left to sell, also
// while it still waits for other windows.
class SpecialOfferBaseWindow : public OrientableWindow {
public:
    using Controller = game::meta::SpecialOfferController;
    using BankItem = game::library::Row<game::library::BankLibItem>;
    struct SpecialOfferWindowArgs : IWindowArgs {
        explicit SpecialOfferWindowArgs(game::shared::BankType type) : OfferType(type) {}
        game::shared::BankType OfferType;
    };

    template <class Kind = Controller>
    Kind* Offer() const {  // the offer; null: it isn't there any more
        return dynamic_cast<Kind*>(game::meta::SpecialOffersController::Instance()->GetOffer(_offerType));
    }
    int64_t LeftTime() const { return Offer() ? Offer()->GetLeftTime() : 0; }
    bool IsBuying() const { return _isBuying; }
    // Buys the offer's pack, then the window closes; an empty reward: what its kind gives.
    void Buy(const game::player::Drops& reward = {});

    void Load(const IWindowArgs& args) override;
    void Close() override;
    void Fields(engine::FieldList& list) override;

    static bool IsOnSale(game::shared::BankType type);
    // If there is nothing to sell, only the callback is called.
    static void Open(const std::string& templateName, game::shared::BankType type, core::Action onDone, bool useQueue);

protected:
    // One purchase at a time, whichever twin is seen by the end of it.
    void Buy(const BankItem& item, const game::player::Drops& reward, std::function<void(bool isBought)> onDone);
    virtual bool IsOver() const;

private:
    void SetBuying(bool isBuying);

    std::vector<engine::Ref<SimpleTextButton>> _buyButtons;  // the buttons to buy for money, of both twins
    game::shared::BankType _offerType{};
    int _bankItemId = 0, _beginTime = 0;  // the pack that it sells, and when that one's time began
    bool _closesAtEnd = false;  // whether the window closes when the time is up; if not, the player may look on
    bool _isBuying = false;
    Subscription _frames, _end;
};

// How the twins of these windows reach it.
inline SpecialOfferBaseWindow& OfferOf(BaseWindow& root) { return static_cast<SpecialOfferBaseWindow&>(root); }

}  // namespace ui

#pragma once
#include <array>

#include "ui/components/Countdown.h"
#include "ui/windows/offers/SpecialOfferBaseWindow.h"
#include "ui/windows/offers/WithImageCards.h"

namespace ui {

class WithImageBankActionWindow;

// Three cards over a picture: one for keys, two for money. What is bought becomes a part of it; the last one completes
// it.
class WithImageBankActionBaseWindow final : public SpecialOfferBaseWindow {
public:
    void OnTryMarketItemBuy();
    void OnBuyBankOfferClick(size_t index);
    void Load(const IWindowArgs& args) override;

private:
    static constexpr size_t MARKET_CARD = 0, FIRST_BANK_CARD = 1;

    bool IsOver() const override { return !_showComplete && SpecialOfferBaseWindow::IsOver(); }
    void ClearOnDestroy() override;
    void TurnCard(size_t card);
    void ShowAllCompleteAnim();
    // Both twins, and of each whether it is seen.
    std::array<std::pair<WithImageBankActionWindow*, bool>, 2> Twins() const;

    std::array<bool, 3> _isSold{};  // cards that were sold in this window: a tap on one that still turns buys nothing
    bool _showComplete = false;
    Subscription _purchases;
    engine::Tween _showTween;
};

class WithImageBankActionWindow final : public Window {
public:
    void SetCardBuying(size_t card, bool showAnim);
    void BuyingFullContent(bool showAnim);

    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;
    void ShowTime();
    WithImageBankActionBaseWindow& Base() { return static_cast<WithImageBankActionBaseWindow&>(Root()); }

    engine::Ref<engine::Label> _title, _timerLabel;
    engine::Ref<WithImageBankActionMarketItem> _firstItem;
    engine::Ref<WithImageBankActionBankItem> _secondItem, _thirdItem;
    engine::Ref<engine::Picture> _fullImage;
    engine::Ref<engine::Object> _timer;
    engine::Ref<engine::Animator> itemsAnim;  // plays "action_card_art_all"
    Countdown _time;
};

void OpenWithImageBankActionWindowWindow(core::Action onDone = {}, bool useQueue = true);

}  // namespace ui

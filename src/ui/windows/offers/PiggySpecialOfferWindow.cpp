/*
 * Draws the state of the piggy offer and sells what has been collected in it. Load reads the
 * collected count and the limits of the bank item once, and turns them into positions along the
 * bar, a number of visible keys and texts. After that only the time is refreshed, by the update
 * handler. The purchase itself runs in the root window, which both orientations share.
 */
#include "ui/windows/offers/PiggySpecialOfferWindow.h"

#include <algorithm>

#include "engine/scene/Fields.h"
#include "game/library/texts/OfferTexts.h"
#include "game/meta/offers/PiggySpecialOfferController.h"
#include "game/meta/purchases/Purchases.h"
#include "ui/windows/offers/PiggyInfoOverlay.h"

namespace ui {

COMPONENT(PiggySpecialOfferWindow, Window, _title, _timerLabel, _buyButton, _infoBtn, _keys, _notCompleteContent,
          _completeContent, _notCompleteDescriprion, _zeroBowsCount, _minToClampBowsCount, _maxBowsCount,
          _currentBowsCount, _progressBar, _minMark, _infoContent, _maxProgressWidth, _completeDescription,
          _completeBowsCount)

static game::meta::PiggySpecialOfferController& Jar(BaseWindow& root) {
    return *OfferOf(root).Offer<game::meta::PiggySpecialOfferController>();
}

void PiggySpecialOfferWindow::Load(const IWindowArgs&) {
    LoadContent();
    LoadText();
    ShowTime();
}

void PiggySpecialOfferWindow::AttachListeners() {
    // The reward is what the jar holds at the tap, so it is passed along instead of the empty
    // default.
    listeners += _buyButton->OnClick.Add([this](auto&) { OfferOf(Root()).Buy(Jar(Root()).GetDrop()); });
    listeners += _infoBtn->OnClick.Add([](auto&) { ShowPiggyInfoOverlay({}); });
    listeners += core::Juggler::AddUpdateHandler([this] { ShowTime(); });
}

void PiggySpecialOfferWindow::ShowTime() { _time.Show(*_timerLabel, OfferOf(Root()).LeftTime(), true); }

void PiggySpecialOfferWindow::LoadContent() {
    const auto& jar = Jar(Root());
    const auto item = jar.CurrentMainBankItem();
    // Below the minimum the window can be looked at, but nothing can be bought.
    if (!jar.MinBowsCountCollected()) _buyButton->Lock();
    _notCompleteContent->SetActive(!jar.MaxBowsCountCollected());
    _completeContent->SetActive(jar.MaxBowsCountCollected());

    // The part of the bar that a count fills, at most 1: with a maximum of 200, 50 gives 0.25 and
    // 300 gives 1. A maximum of 0 is taken as 1, so there is no division by zero.
    const auto share = [&](int keys) {
        return std::min(1.f, static_cast<float>(keys) / static_cast<float>(std::max(item->maxCurrency, 1)));
    };
    const float filled = share(jar.CollectedBowCount());
    _progressBar->object.SetActive(filled > 0);
    _progressBar->SetValue(filled);
    const float halfOfIt = _infoContent->Size().x / 2;  // which doesn't begin before the bar
    // With a bar of 600, a text 200 wide and a tenth filled, 60 is raised to 100, half the text's
    // width.
    _infoContent->SetAnchoredPosition(
        {std::max(_maxProgressWidth * filled, halfOfIt), _infoContent->AnchoredPosition().y});
    _minMark->SetAnchoredPosition({_maxProgressWidth * share(item->minCurrency), _minMark->AnchoredPosition().y});
    // A key that is begun counts as whole: with 5 keys and half the bar filled the limit is 2.5,
    // so keys 0, 1 and 2 are seen. An empty jar shows none.
    for (size_t i = 0; i < _keys.size(); ++i)
        _keys[i]->SetActive(static_cast<float>(i) < filled * static_cast<float>(_keys.size()));
}

void PiggySpecialOfferWindow::LoadText() {
    const auto& jar = Jar(Root());
    const auto item = jar.CurrentMainBankItem();
    const auto& texts = Texts<game::library::OfferTexts>().piggy;
    const std::string collected = std::to_string(jar.CollectedBowCount());
    _title->SetText(item->title);
    _buyButton->SetText(game::meta::Purchases::Instance()->PriceOf(*item));
    // The count goes into both contents, though LoadContent shows just one of them.
    _completeBowsCount->SetText(collected);
    _completeDescription->SetText(texts.completeDescription);
    _currentBowsCount->SetText(collected);
    _notCompleteDescriprion->SetText(texts.notCompleteDescription);
    _zeroBowsCount->SetText("0");
    _minToClampBowsCount->SetText(std::to_string(item->minCurrency));
    _maxBowsCount->SetText(std::to_string(item->maxCurrency));
}

void OpenPiggySpecialOfferWindow(bool useQueue) {
    SpecialOfferBaseWindow::Open("PiggySpecialOfferWindow", game::shared::BankType::Piggy, {}, useQueue);
}

}  // namespace ui

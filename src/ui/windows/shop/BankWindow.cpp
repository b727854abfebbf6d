/*
 * Builds the shop window, with a short view of a few offers and a full view of them all. Load
 * sorts the goods on sale into three lists, LoadItems turns them into the cards of the view that
 * is chosen, and ShowItems and HideItems move those cards one after another. Shown().cards is what
 * ties these steps together: whatever is added to a view has to be listed there to be faded and
 * scaled. A purchase or a watched advert leads to TryReloadItems, which rebuilds the view only if
 * a card has to go. OpenBankWindow is the way in and turns to other windows when the shop cannot
 * be used.
 */
#include "ui/windows/shop/BankWindow.h"

#include "core/tween/GuardedTweens.h"
#include "engine/device/OnlineStatus.h"
#include "engine/scene/Fields.h"
#include "game/library/texts/ShopTexts.h"
#include "game/meta/ads/GameAdsController.h"
#include "game/player/Player.h"
#include "game/player/resources/MoneyController.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/windows/alerts/InternetAlertWindow.h"
#include "ui/windows/shop/BuyInStore.h"
#include "ui/windows/shop/WatchAdvert.h"

namespace ui {

using game::library::BankLibrary;
using game::meta::Purchases;
using game::shared::BankType;
using game::shared::EAdsPlace;

COMPONENT(BankWindow, Window, _title, _moreOffersLabel, _moreOffersBtn, _moreOffers, _fullLayoutScroll, _newbieItem,
          _setItem, _singleItem, _adsItem, Optional(_column), _singlesInColumn, _short, _full)

// What the first view shows at most.
static constexpr size_t BankNewbieItemsCount = 1, BankSetItemsCount = 2, BankSingleItemsCount = 3;

static const game::meta::GameAdsController& Adverts() { return *game::meta::GameAdsController::Instance(); }

void BankWindow::Load(const IWindowArgs& args) {
    // Any other kind of arguments throws std::bad_cast here.
    const auto& bank = dynamic_cast<const BankWindowArgs&>(args);
    _bankPlaceTag = bank.BankPlaceTag;
    _showsAll = bank.ShowsAll;
    Root().SetClosedByHiderClick(false);
    for (auto& item : BankLibrary::Instance()->EnumerateItems()) {
        // Products without goods in Purchases get no card, and neither do types other than the
        // three below.
        if (!Purchases::Instance()->HasGoods({.item = item})) continue;
        if (item->type == BankType::Newbie) _newbieLibItems.push_back(item);
        if (item->type == BankType::Bundle) _setLibItems.push_back(item);
        if (item->type == BankType::Simple) _singleLibItems.push_back(item);
    }
    const auto& texts = Texts<game::library::ShopTexts>().bank;
    _title->SetText(texts.title);
    _moreOffersLabel->SetText(texts.moreOffers);
    _moreOffersBtn->SetText(texts.moreOffersBtn);
}

void BankWindow::BeginShow() {
    Window::BeginShow();
    // The cards are made transparent, because AnimateShow fades them in later.
    LoadItems(0);
    OnCoversScreen(true);
}

void BankWindow::AttachListeners() {
    listeners += _moreOffersBtn->OnClick.Add([this](auto&) { ShowAll(); });
    listeners += Root().OnOpened.Add([this](auto&) {
        if (_hasAdvert) RecordOfferedAdvert(EAdsPlace::Bank);
    });
    listeners += OnRewardTaken.Add([this] { TryReloadItems(); });
}

// ---- The offers

// Those of the view that is seen.
void BankWindow::LoadItems(float opacity) {
    _sequence.Complete();  // what it moves goes
    // StaysAdvert still reads the answer of the previous load, so a card once shown outlasts the
    // time in which no advert is ready. Only the limit of shows removes it.
    _hasAdvert = StaysAdvert() || Adverts().CanShowAds(EAdsPlace::Bank);
    _cardEvents.clear();
    // The card for more offers is used again and stands among the singles of the short view. It is
    // taken out first, or it would be destroyed with them.
    _moreOffers->SetParent(*_short.root);
    for (Rows* rows : {&_short, &_full}) {
        rows->cards.clear();
        // The children are copied into a vector, so that destroying them cannot disturb the list
        // being walked.
        for (auto* row : {&rows->newbie, &rows->sets, &rows->singles})
            for (engine::Object* child : std::vector((*row)->Children())) Destroy(child);
    }
    _short.root->SetActive(!*_showsAll);
    _full.root->SetActive(*_showsAll);
    *_showsAll ? LoadAllItems() : LoadShortItems();
    // 0 is for cards that ShowItems will fade in, 1 for a reload in the open window, which is not
    // animated.
    for (auto& card : Shown().cards) card->Get<engine::OpacityGroup>()->SetOpacity(opacity);
}

bool BankWindow::HasNewbieItems() const { return !game::player::Player::Instance()->IsPayer(); }

// What newcomers are offered takes the place of the first pack.
void BankWindow::AddPacks(Rows& rows, size_t newbies, size_t sets, bool skipsWithoutNewbies) {
    // The index runs on from newcomers' packs to ordinary ones, so only the very first card gets
    // the first picture. In the short view a payer sees packs 0 and 1. A newcomer with one pack of
    // their own sees that at index 0, then pack 1 at index 1. If there is no such pack, the short
    // view still begins with pack 0, while the full view leaves it out because skipsWithoutNewbies
    // is set.
    size_t index = 0;
    bool skips = HasNewbieItems() && skipsWithoutNewbies;
    if (HasNewbieItems())
        for (size_t i = 0; i < std::min(newbies, _newbieLibItems.size()); ++i, skips = true)
            AddCard<BankNewbieItem>(rows, *_newbieItem, *rows.newbie, _newbieLibItems[i], index++);
    for (size_t i = skips ? 1 : 0; i < std::min(sets, _setLibItems.size()); ++i)
        AddCard<BankSetItem>(rows, *_setItem, *rows.sets, _setLibItems[i], index++);
    // A row without cards is switched off.
    for (auto* row : {&rows.newbie, &rows.sets}) (*row)->SetActive(!(*row)->Children().empty());
}

void BankWindow::LoadShortItems() {
    AddPacks(_short, BankNewbieItemsCount, BankSetItemsCount, false);
    if (_hasAdvert) AddAdvert(_short);
    // Orders[n] is the order in which n singles are placed. An advert takes one of the three
    // places: with five singles and an advert n is 2, giving 1, 0; without it n is 3, giving 0, 2,
    // 1. Raising BankSingleItemsCount needs another entry here.
    static const std::vector<size_t> Orders[] = {{}, {0}, {1, 0}, {0, 2, 1}};
    for (size_t i : Orders[std::min(_singleLibItems.size(), BankSingleItemsCount - _hasAdvert)])
        AddSingle(_short, _singleLibItems[i], i);
    // Placed last, behind the singles, and listed with the cards so that it is animated like them.
    _moreOffers->SetParent(PlaceForSingle(_short));
    _short.cards.push_back(_moreOffers);
}

void BankWindow::LoadAllItems() {
    // The sizes of the lists serve as limits, so nothing is cut off.
    AddPacks(_full, _newbieLibItems.size(), _setLibItems.size(), true);
    for (size_t i = 0; i < _singleLibItems.size(); ++i) AddSingle(_full, _singleLibItems[i], i);
    if (_hasAdvert) AddAdvert(_full);
    _fullLayoutScroll->SetPosition({0, 1});
}

// On a screen that lies they stand above each other.
engine::Object& BankWindow::PlaceForSingle(Rows& rows) {
    // Without a column template the cards stand directly in the row.
    if (!_column) return *rows.singles;
    // The last column is filled before a new one is made: with two to a column, the third card
    // opens the second column.
    const auto& columns = rows.singles->Children();
    if (!columns.empty() && columns.back()->Children().size() < static_cast<size_t>(_singlesInColumn))
        return *columns.back();
    return _column->Instantiate(*rows.singles);
}

template <class Card>
void BankWindow::AddCard(Rows& rows, const engine::Template& card, engine::Object& row, const Item& item,
                         size_t index) {
    auto& made = *card.Instantiate(row).Get<Card>();
    made.SetInfo(item, index);
    // LoadItems clears these subscriptions before it destroys the cards they belong to.
    _cardEvents += made.OnBuyClick.Add([this](const Item& wanted) {
        // The answer does not hold the window, which may be gone when the store replies. An open
        // one hears of it through OnRewardTaken.
        BuyInStore({.item = wanted, .place = _bankPlaceTag}, [](bool isBought) {
            if (isBought) OnRewardTaken();
        });
    });
    rows.cards.emplace_back(&made.object);
}

void BankWindow::AddSingle(Rows& rows, const Item& item, size_t index) {
    AddCard<BankSingleItem>(rows, *_singleItem, PlaceForSingle(rows), item, index);
}

void BankWindow::AddAdvert(Rows& rows) {
    auto& card = *_adsItem->Instantiate(PlaceForSingle(rows)).Get<BankAdsItem>();
    card.SetInfo();
    _cardEvents += card.OnAdsClick.Add([this] { TryReloadItems(); });
    rows.cards.emplace_back(&card.object);
}

// Also while the next one loads.
bool BankWindow::StaysAdvert() const { return _hasAdvert && !Adverts().IsMaxShowsReached(EAdsPlace::Bank); }

// The first purchase takes the newcomers' packs away, the day's last advert its card.
void BankWindow::TryReloadItems() {
    const bool hasNewbieCards = !Shown().newbie->Children().empty();
    // While closing, the cards belong to the sequence that ends in Close, and a reload would take
    // them from it.
    if (_isClosing) return;
    // Nothing is rebuilt just because something was bought: newcomers' cards must be there and no
    // longer due, or the advert must have reached its limit.
    if ((hasNewbieCards && !HasNewbieItems()) || (_hasAdvert && !StaysAdvert())) LoadItems(1);
}

// ---- How they come and go

void BankWindow::ShowAll() {
    if (_isClosing) return;
    *_showsAll = true;
    // The flag is set before LoadItems, which reads it to choose the view, and later reloads stay
    // with the full one.
    services::GameAnalyticsController::LogEvent(services::BankWindowMetaData());
    LoadItems(0);
    ShowItems({});
}

void BankWindow::AnimateShow(core::Action onDone) {
    // The cards wait for the window's own animation, and onDone waits for the last card.
    Window::AnimateShow([this, onDone = std::move(onDone)] { ShowItems(onDone); });
}

static constexpr float Step = 0.05f, Half = 0.15f, Quarter = 0.075f;

void BankWindow::ShowItems(core::Action onDone) {
    engine::Sequence all;
    // Cards overlap: the first starts at 0.05 s, reaches 1.05 of its size at 0.2 s and settles at
    // 0.275 s, while the second has started at 0.1 s.
    float start = Step;
    for (auto& card : Shown().cards) {
        card->transform.SetScale({0.7f, 0.7f, 1});
        all.Insert(start, ScaleTo(*card, 1.05f, Half));
        all.Insert(start, core::DOFadeDbg(card->Get<engine::OpacityGroup>(), "BankWindow::ShowItems", 1, Half));
        all.Insert(start + Half, ScaleTo(*card, 1, Quarter));
        start += Step;
    }
    _sequence.Kill();
    _sequence = all.SetOwner(this).OnComplete(std::move(onDone));
}

void BankWindow::HideItems() {
    // The first call wins; later ones leave the running sequence alone, and ShowAll and
    // TryReloadItems do nothing from here on.
    if (std::exchange(_isClosing, true)) return;
    engine::Sequence all;
    // The first card swells from 0.1 s to 0.175 s, then fades and shrinks until 0.325 s; each
    // further one follows 0.05 s later.
    float start = 2 * Step;
    for (auto& card : Shown().cards) {
        all.Insert(start, ScaleTo(*card, 1.05f, Quarter));
        all.Insert(start + Quarter,
                   core::DOFadeDbg(card->Get<engine::OpacityGroup>(), "BankWindow::HideItems", 0, Half));
        all.Insert(start + Quarter, ScaleTo(*card, 0.7f, Half));
        start += Step;
    }
    _sequence.Kill();
    // The window itself closes only when the last card has gone.
    _sequence = all.SetOwner(this).OnComplete([this] { Close(); });
}

void BankWindow::ClearOnDestroy() {
    // Stopped before the base class clears up, so that the sequence moves no card after that.
    _sequence.Kill();
    Window::ClearOnDestroy();
}

void OpenBankWindow(const std::string& bankPlaceTag, const std::string& from, bool useQueue, engine::Object* opener,
                    core::Action closeCallback) {
    using services::GameAnalyticsController;
    // Both ways out hand closeCallback on, so the caller hears of the end there too.
    if (!engine::OnlineStatus::Instance()->IsOnline())
        return (void)OpenInternetAlertWindow(std::move(closeCallback), true, {}, useQueue);
    if (!Purchases::Instance()->IsReady()) return TellShopIsClosed(std::move(closeCallback), useQueue);
    BankWindow::BankWindowArgs args;
    args.BankPlaceTag = bankPlaceTag;
    // Whether to record is worked out now, since from is a reference that may be gone when the
    // window closes. An empty from means that neither opening nor closing is recorded.
    args.CloseCallback = [isRecorded = !from.empty(), closeCallback = std::move(closeCallback)] {
        if (isRecorded) GameAnalyticsController::LogEvent(services::CloseWindowMetaData("bantik"));
        // Takes back what BeginShow announced, before the caller's callback runs.
        BankWindow::OnCoversScreen(false);
        if (closeCallback) closeCallback();
    };
    if (!from.empty()) GameAnalyticsController::LogEvent(services::OpenWindowMetaData(from.c_str()));
    GameWindowManager::OpenWindow<BankWindow>("BankWindow", args, useQueue, opener);
}

// Only asks and takes nothing. A false without onTooFew means that the top window was not ready
// for it; a price of 0 or less passes without a look at the money.
bool MayTakeKeys(int price, const core::Action& onTooFew) {
    if (!WindowManager::Instance()->IsTopNoticed()) return false;
    const auto& money = *game::player::Player::Instance()->Money();
    if (price <= 0 || money.HasEnough(game::shared::HardCurrency, price)) return true;
    onTooFew();
    return false;
}

}  // namespace ui

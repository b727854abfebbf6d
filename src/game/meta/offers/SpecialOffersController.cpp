/*
 * Makes one controller per kind of offer, keeps those that stand in an ordered list, and moves
 * offers in and out of it. Init waits for the server's clock, builds and sorts the offers, then
 * attaches Update, which lets Tick run on one frame in sixty. A Tick ends at most one offer and
 * then looks for others that may begin. The list _active holds bare pointers into _offers, so the
 * two are emptied together. Payments come in through handlers given to Purchases, whether or not
 * offers exist yet.
 */
#include "game/meta/offers/SpecialOffersController.h"

#include <algorithm>

#include "core/Juggler.h"
#include "engine/device/OnlineStatus.h"
#include "game/meta/offers/PiggySpecialOfferController.h"
#include "game/meta/offers/SpecialOfferControllerFactory.h"
#include "game/meta/purchases/Purchases.h"
#include "game/player/Player.h"

namespace game::meta {

using player::Player;

// Also while the player is set up, when nobody listens to his areas yet.
void SpecialOffersController::SaveState() { Player::Instance()->SaveData(); }

SpecialOfferController* SpecialOffersController::GetOffer(BankType offerType) const {
    const auto found = std::ranges::find(_offers, offerType, [](auto& offer) { return offer->Type(); });
    return found == _offers.end() ? nullptr : found->get();
}

// ---- Its life

void SpecialOffersController::Clear() {
    // The frame handler goes first, then the bare pointers, and last the offers they point to.
    _updates.reset();
    _active.clear();
    _offers.clear();
}

void SpecialOffersController::Init() {
    TellWhatIsSold();
    const shared::ServerClock& clock = Player::Instance()->Clock();
    if (!clock.IsSet()) {  // they are made as soon as the server has told its time
        // This handler only polls for the clock. The second run of Init gets past the check and
        // puts the regular handler in its place. No offers were made before the return, so none
        // are doubled.
        _updates = core::Juggler::AddUpdateHandler([this] {
            if (Player::Instance()->Clock().IsSet()) Init();
        });
        return;
    }
    const int64_t time = clock.GetTimeStamp();
    for (BankType type : _types) _offers.push_back(SpecialOfferControllerFactory::CreateSpecialOfferController(type));
    for (auto& offer : _offers) offer->Init(time);
    SortOffers(time);
    for (auto* offer : _active)
        Player::Instance()->CheckAndAddNewLevelRangeDataForOldOffer(*offer->CurrentMainBankItem());
    // From 0 the decrement in Update gives -1, so the first Tick runs at once. After that 59
    // frames are skipped between two Ticks.
    _framesToSkip = 0;
    Update();
    _updates = core::Juggler::AddUpdateHandler([this] { Update(); });
}

void SpecialOffersController::SetUpAgain(Types types) {
    _types = std::move(types);
    Clear();
    Init();
}

// What is paid in a run without offers is handed over all the same.
void SpecialOffersController::TellWhatIsSold() {
    auto* purchases = Purchases::Instance();
    if (!purchases) return;
    for (BankType type : _types)
        purchases->Tell(type, {.reward = PiggySpecialOfferController::GetDropForPendingPurchase,
                               .note = [this](const auto& bankItem, bool isLate) { OnSold(bankItem, isLate); }});
}

// Turns that were bought in their level are spent there, and nobody rests from them.
void SpecialOffersController::OnSold(const library::BankLibItem& bankItem, bool isLate) {
    // While the clock isn't set there are no offers, so this gives null and the payment leaves no
    // mark on an offer.
    auto* offer = GetOffer(bankItem.type);
    if (offer && (isLate || bankItem.type != BankType::TurnsAction)) offer->AutoBuyBankItemForPendingPurchase(bankItem);
}

// Of two that exclude each other the one that comes first stays.
void SpecialOffersController::SortOffers(int64_t time) {
    for (auto& offer : _offers)
        if (offer->IsActive(time))
            _active.push_back(offer.get());
        else
            offer->CheckMissedOffer();
    std::ranges::stable_sort(_active, SpecialOfferController::CompareByActiveOrder);
    const auto drop = [&](size_t place) {
        // Has to come before the erase, after which this place belongs to the next offer or to
        // none.
        _active[place]->ForceDeactivation(time);
        _active.erase(_active.begin() + static_cast<long>(place));
    };
    // Runs from the back, so that an erase doesn't move the places still to be visited. If the
    // offers at 0 and 1 list each other, 1 is tested first and dropped, and 0 then finds nobody in
    // its way.
    for (size_t i = _active.size(); i-- > 0;)
        if (!TestOfferActivityAllowed(*_active[i])) drop(i);
    while (_active.size() > MAX_ACTIVE_OFFER_COUNT) drop(_active.size() - 1);
}

bool SpecialOffersController::TestOfferActivityAllowed(const SpecialOfferController& offer) const {
    // Looks only into the tested offer's own list, so two kinds keep each other out only if both
    // lists say so. A kind without a type item is never allowed.
    const auto kind = offer.TypeItem();
    return kind && std::ranges::none_of(_active, [&](const SpecialOfferController* active) {
               return std::ranges::count(kind->incompatibility, active->Type()) > 0;
           });
}

// ---- Its work

void SpecialOffersController::Update() {
    if (--_framesToSkip >= 0) return;
    _framesToSkip = UPDATE_SKIP_FRAME_COUNT;
    Tick();
}

void SpecialOffersController::Tick() {
    const int64_t time = Player::Instance()->Clock().GetTimeStamp();
    Deactivate(time);
    // Ending an offer needs neither a free place nor a connection; beginning one needs both.
    if (_active.size() < MAX_ACTIVE_OFFER_COUNT && engine::OnlineStatus::Instance()->IsOnline())
        TryActivateNewOffers(time);
    for (auto* offer : _active) offer->StartCurrentBundlePreloading();
}

// One at a time: the next one leaves a second later.
void SpecialOffersController::Deactivate(int64_t time) {
    // Only the pointer is taken out. The offer itself stays in _offers and may become ready again
    // later.
    const auto ended = std::ranges::find_if(_active, [&](auto* offer) { return !offer->IsActive(time); });
    if (ended != _active.end()) _active.erase(ended);
}

bool SpecialOffersController::IsListed(const SpecialOfferController& offer) const {
    return std::ranges::count(_active, &offer) > 0;
}

// One that begins may keep out those behind it.
void SpecialOffersController::TryActivateNewOffers(int64_t time) {
    std::vector<SpecialOfferController*> ready;
    // Nothing joins _active in this loop, so two offers that exclude each other may both end up in
    // the ready list.
    for (auto& offer : _offers)
        if (!IsListed(*offer) && TestOfferActivityAllowed(*offer) && offer->TryPrepareForActivation(time))
            ready.push_back(offer.get());
    if (ready.empty()) return;
    std::ranges::stable_sort(ready, SpecialOfferController::CompareByActivationReadiness);
    for (auto* offer : ready) {
        // Asked again because each activation changes _active. With three offers standing and two
        // ready, the first takes the fourth place and the second is left for a later Tick.
        if (_active.size() == MAX_ACTIVE_OFFER_COUNT || !TestOfferActivityAllowed(*offer)) continue;
        offer->ActivatePrepared(time);
        _active.push_back(offer);
        // Listeners find the offer already in _active, but at its end: sorting and saving come
        // after the loop.
        OfferReactivatedEvent(*offer);
    }
    std::ranges::stable_sort(_active, SpecialOfferController::CompareByActiveOrder);
    SaveState();
}

// ---- For developers

std::vector<int> SpecialOffersController::ActiveOfferIds() const {
    std::vector<int> ids;
    for (auto* offer : _active) ids.push_back(offer->Data().bankId);
    return ids;
}

SpecialOffersController::Types SpecialOffersController::ActiveOfferTypes() const {
    Types types;
    for (auto* offer : _active) types.push_back(offer->Type());
    return types;
}

std::vector<int> SpecialOffersController::InactiveOffersIds() {
    std::vector<int> ids;
    // Standing offers are passed over, and so are those that have no next pack to name.
    for (auto& offer : _offers)
        if (const auto next = IsListed(*offer) ? nullptr : offer->GetCurrentMainBankItemIfInactive())
            ids.push_back(next->id);
    return ids;
}

}  // namespace game::meta

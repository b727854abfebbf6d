#pragma once
#include "base/InstanceOf.h"
#include "game/meta/offers/SpecialOfferController.h"
#include "game/player/PlayerSubcontroller.h"

namespace game::meta {

// Has the offers of all kinds, and looks about once a second which of them end, and which begin. Kinds that exclude
// each other wait for each other's end. There are none until the server has told its time.
class SpecialOffersController final : public player::PlayerSubcontroller {
public:
    using BankType = shared::BankType;
    using Types = std::vector<BankType>;
    static constexpr size_t MAX_ACTIVE_OFFER_COUNT = 4;

    static SpecialOffersController* Instance() { return InstanceOf<SpecialOffersController>::Current(); }
    static Types SupportedOfferTypes() {
        return {BankType::WithImage, BankType::TurnsAction, BankType::Single, BankType::Piggy};
    }

    Event<SpecialOfferController&> OfferReactivatedEvent;
    Event<SpecialOfferController&> OfferBoughtEvent;  // told when all of an offer was bought, which has just ended it

    // Null: there is none of that kind. Don't keep it: another document of the player brings others.
    SpecialOfferController* GetOffer(BankType offerType) const;
    template <class Offer>  // GetOffer<PiggySpecialOfferController>()
    Offer* GetOffer() const {
        return static_cast<Offer*>(GetOffer(Offer::TYPE));
    }

    std::vector<int> ActiveOfferIds() const;  // ids of the packs that offers sell now, by the packs' order
    Types ActiveOfferTypes() const;
    // Ids of the packs that would come next, see GetCurrentMainBankItemIfInactive.
    std::vector<int> InactiveOffersIds();
    const std::vector<SpecialOfferController*>& ActiveOffers() const { return _active; }
    bool TestOfferActivityAllowed(const SpecialOfferController& offer) const;

    void OnSold(const library::BankLibItem& bankItem, bool isLate);  // a pack was paid; late: no window waited for it
    static void SaveState();
    void Update();  // called in each frame

    void ReloadData(player::PlayerData&) override {}
    void Clear() override;
    void Init() override;
    void Dispose() override { Clear(); }
    void SetUpAgain(Types types);  // begins anew with these kinds of offers: for samples, tests and developers

private:
    static constexpr int UPDATE_SKIP_FRAME_COUNT = 59;

    void TellWhatIsSold();
    void SortOffers(int64_t time);
    void Tick();
    void Deactivate(int64_t time);
    void TryActivateNewOffers(int64_t time);
    bool IsListed(const SpecialOfferController& offer) const;

    InstanceOf<SpecialOffersController> _instance{this};
    Types _types = SupportedOfferTypes();
    std::vector<std::unique_ptr<SpecialOfferController>> _offers;
    std::vector<SpecialOfferController*> _active;  // the offers that stand, by their packs' order
    int _framesToSkip = 0;
    Subscription _updates;
};

}  // namespace game::meta

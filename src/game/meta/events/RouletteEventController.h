#pragma once
#include "game/library/rewards/SpinLibrary.h"
#include "game/meta/events/EventController.h"

namespace game::meta {

// The lucky wheel: each run begins with a free spin of one reel; then up to four can be bought, each with one reel
// more. The last one ends the run.
class RouletteEventController final : public EventController {
public:
    static constexpr int PAID_SPINS = 4;

    // What a spin brings: it is drawn before the reels turn, and they stop there.
    struct Spin {
        std::vector<library::PickedDrop> reels;  // what each reel shows; with the index -1 the reel's last reward
        std::vector<shared::DropData> reward;    // what all reels bring together
        bool isFree = false;
        bool isBought = false;  // the others are free, too, if the tutorial gives them
        int iteration = 0;      // the run of the event to which the spin belongs
    };

    RouletteEventController() : EventController(EventType::Roulette) {}

    bool IsFreeSpinAvailable() const { return _derivedSaveItem->isFreeSpinAvailable; }
    // The paid spin that can be bought next, from 1.
    int PaidSpinIndex() const { return _derivedSaveItem->paidSpinIndex; }
    bool IsFirstOpenWindowExist() const { return _derivedSaveItem->isFirstOpenWindowExist; }
    void SetFirstOpenWindowIsExist();
    bool OpenSlotsFromTutorial = false;  // the next window is the tutorial's

    library::Row<library::BaseSpinLibItem> TableOf(
        int reel) const;  // the table of a reel's rewards: 0 is the free spin's, the others are those of the paid ones
    // The paid spins, those with fewer reels first.
    std::vector<library::Row<library::PaidSpinLibItem>> GetPaidSpinItems() const;

    Spin DrawSpin(bool forTutorial) const;  // draws what the next spin brings
    void PickupBonus(const Spin& spin);     // marks the spin as done, once its reward has been given
    std::vector<shared::DropData> GetDropForPendingPurchase(const library::BankLibItem& bankItem) const;

    bool IsReadyToShow() const override;  // whether the event runs and each reel has something on it
    int Cooldown() const override;
    bool HasIteration() const override;
    void ResetSaveData() override;

    void ReloadData(player::PlayerData& newData) override;
    void Clear() override;
    void Init() override;

private:
    bool TurnOnEvent() override;
    void TurnOffEvent() override;
    library::Row<library::FreeSpinLibItem> GetFreeSpinItem() const;
    library::PickedDrop DrawReel(int reel) const;
    bool HasReels() const;  // whether each reel has rewards, and only such as this version knows

    player::RouletteEventItem* _derivedSaveItem = nullptr;
};

}  // namespace game::meta

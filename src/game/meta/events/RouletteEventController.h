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
        std::vector<library::PickedDrop> reels;  // index -1: the reel's last reward
        std::vector<shared::DropData> reward;    // all of it
        bool isFree = false;
        int iteration = 0;  // the run that it belongs to
    };

    RouletteEventController() : EventController(EventType::Roulette) {}

    bool IsFreeSpinAvailable() const { return _derivedSaveItem->isFreeSpinAvailable; }
    int PaidSpinIndex() const { return _derivedSaveItem->paidSpinIndex; }  // the one to be bought next, from 1
    bool IsFirstOpenWindowExist() const { return _derivedSaveItem->isFirstOpenWindowExist; }
    void SetFirstOpenWindowIsExist();
    bool OpenSlotsFromTutorial = false;  // the next window is the tutorial's

    library::Row<library::BaseSpinLibItem> TableOf(
        int reel) const;  // that of the free spin, then those of the paid ones
    std::vector<library::Row<library::PaidSpinLibItem>> GetPaidSpinItems() const;  // by the reels that they turn

    Spin DrawSpin(bool forTutorial) const;  // the next one
    void PickupBonus(const Spin& spin);     // it has been given
    std::vector<shared::DropData> GetDropForPendingPurchase(const library::BankLibItem& bankItem) const;

    bool IsReadyToShow() const override;  // and each reel has something on it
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
    bool HasReels() const;  // with something on each, and nothing that this version doesn't know

    player::RouletteEventItem* _derivedSaveItem = nullptr;
};

}  // namespace game::meta

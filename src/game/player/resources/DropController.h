#pragma once
#include "game/player/PlayerSubcontroller.h"
#include "game/player/resources/Transactions.h"
#include "game/player/rewards/Drops.h"

namespace game::player {

// Gives rewards: at once, or with parts that fly to where they are counted. Either way all of it is the player's from
// the first moment on; only what is shown climbs part by part.
class DropController final : public PlayerSubcontroller {
public:
    void ApplyInstantDrop(const Drops& drops);
    int ApplyAnimatedDrop(const Drops& drops);  // gives the reward, and returns the number that its flying parts carry
    void ApplyDropPart(const DropItem& partItem, int transactionId);
    bool IsFlying() const { return !_transactions.AreDone(); }

    void ReloadData(PlayerData&) override {}
    void Clear() override { _transactions.Clear(); }
    void Init() override {}
    void Dispose() override { Clear(); }

private:
    static void ApplyRealDrops(const Drops& drops);
    static void ApplyDropItem(const DropItem& item);  // lets the screen show one part of a reward

    Transactions _transactions;
};

}  // namespace game::player

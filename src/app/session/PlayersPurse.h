#pragma once
#include "ui/components/Purse.h"

namespace app {

// What is shown and sold is the player's.
class PlayersPurse final : public ui::Purse {
public:
    PlayersPurse();
    int Keys() const override;
    int ShownKeys() const override;
    void Pay(int keys) override;
    int BoostCount(int boostId) const override;
    void AddBoosts(int boostId, int count) override;
    LivesState Lives() const override;
    void OfferLives() override;

private:
    Subscriptions _changes;
};

}  // namespace app

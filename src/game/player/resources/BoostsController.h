#pragma once
#include "game/player/PlayerSubcontroller.h"
#include "game/player/document/ResourceData.h"

namespace game::player {

// The boosters that the player has in stock.
class BoostsController final : public PlayerSubcontroller {
public:
    Event<int> OnCountChanged;  // told a booster's id when its number has changed

    void ChangeBoostData(int boostID, int delta, bool sendAction);
    int GetBoostCount(int boostID) const;
    const std::vector<BoostItem>& GetBoosts() const { return _boostData->boosts; }
    int GetTotalBoostsCount() const;

    void ReloadData(PlayerData& newData) override;
    void Clear() override { _boostData = nullptr; }
    void Init() override { ConvertShovelsToMauls(); }
    void Dispose() override { Clear(); }

private:
    BoostItem* Find(int boostID) const;
    void ConvertShovelsToMauls();  // makes mauls of the shovels of old documents: there are no shovels any more

    BoostData* _boostData = nullptr;
};

}  // namespace game::player

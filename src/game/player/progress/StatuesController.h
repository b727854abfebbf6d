#pragma once
#include "game/library/map/StatueLibrary.h"
#include "game/player/PlayerSubcontroller.h"
#include "game/player/document/ProgressData.h"

namespace game::player {

// The statues of the map: each is earned by its levels, gives its reward once, and one of them is advertised.
class StatuesController final : public PlayerSubcontroller {
public:
    using StatueLibItem = library::StatueLibItem;

    Event<> OnCollected, OnDropGot;
    Event<bool> OnStatuePanelStateChanged;  // told whether a statue is advertised

    void Collect(int id);    // one of the statue's levels was won
    void ApplyDrop(int id);  // marks the statue's reward as taken; whoever shows the reward gives it
    bool IsCollected(int id) const;
    bool IsDropGot(int id) const;
    bool CheckAvailableStatue(const StatueLibItem& libItem) const;
    void UpdateStatuePanelState();
    library::Row<StatueLibItem> GetStatueLibItemForPanel() const { return _availableNonCollectedItem; }

    void ReloadData(PlayerData& newData) override;
    void Clear() override { _listeners.clear(); }
    void Init() override;
    void Dispose() override {}

private:
    const StatueItem* Find(int id) const;
    StatueItem& ItemOf(int id);
    bool IsPending(int id) const { return !IsCollected(id) || !IsDropGot(id); }

    StatuesData* _statuesData = nullptr;
    library::Row<StatueLibItem> _availableNonCollectedItem;
    Subscriptions _listeners;
};

}  // namespace game::player

#pragma once
#include <memory>
#include <vector>

#include "base/Event.h"

namespace game::player {

struct PlayerData;

// Owner of one area of the player: of its rules, and of its records in the document, which it changes in place. Made
// and set up by the player, which saves after each change.
class PlayerSubcontroller {
public:
    virtual ~PlayerSubcontroller() = default;

    virtual void ReloadData(PlayerData& newData) = 0;  // takes its records from the document, which outlives it
    virtual void Clear() = 0;                          // lets go of them: another ReloadData and Init may follow
    virtual void Init() = 0;
    virtual void Dispose() = 0;

    Event<> OnInternalDataChanged;  // the document has changed
    void DispatchInternalDataChanged() { OnInternalDataChanged(); }
};

using Areas = std::vector<std::unique_ptr<PlayerSubcontroller>>;

}  // namespace game::player

#pragma once
#include <memory>

#include "base/Ordered.h"
#include "match3/core/M3CountRelation.h"
#include "match3/core/Roles.h"
#include "match3/core/Tile.h"

namespace match3 {

struct CountRelationStateData : MechState {
    int currentCount = 0, totalCount = 0;
};

// The whole board at one moment. It holds no living tile, so it can be restored as often as one likes.
class MechApiStateData final : public InSpareMemory,
                               public ISaveStateHelper,
                               public ILoadStateHelper,
                               public IClearStateHelper {
public:
    List<int> unfixedTileIds;

    int SaveTileRef(Tile* tile) override;
    CountRelationStateData SaveCountRelation(const M3CountRelation& countRelationToSave) override;
    void WriteMechData(int mechId, std::unique_ptr<MechState> state) { _stateDatasByMechId[mechId] = std::move(state); }

    MechState& ReadMechData(int mechId) { return *_stateDatasByMechId.at(mechId); }
    const MechState& ReadMechData(int mechId) const { return *_stateDatasByMechId.at(mechId); }

    // The steps of a restore.
    void PrepareForReading(MechApi* api);  // makes the saved tiles anew
    void ClearTileRef(Tile* tile) override;
    void FinalizeClearing();  // releases the tiles that were on the board before the restore
    Tile* LoadTileRef(int tileId) override;
    void LoadCountRelation(M3CountRelation& countRelationToLoad, const CountRelationStateData& saved) override;
    void CleanupAfterReading();

private:
    struct TileInfo {
        ITileProvideMech* parentMech = nullptr;
        std::unique_ptr<TileStateData> stateData;
        Tile* tile = nullptr;  // the tile made anew, only during a restore
    };
    OrderedMap<int, std::unique_ptr<MechState>, SpareMemory> _stateDatasByMechId;
    // By the ids that the tiles had when the state was saved.
    OrderedMap<int, TileInfo, SpareMemory> _tileInfosByTileId;
    OrderedSet<Tile*, SpareMemory> _tilesToRelease;
};

}  // namespace match3

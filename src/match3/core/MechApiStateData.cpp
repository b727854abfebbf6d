/*
 * Turns a board's tiles and counters into plain data and back. While saving, a tile's state is
 * stored once under its id, and references to it become ints. A restore needs PrepareForReading
 * before LoadTileRef can give tiles, and CleanupAfterReading at its end.
 */
#include "match3/core/MechApiStateData.h"

#include "match3/core/BaseMech.h"

namespace match3 {

int MechApiStateData::SaveTileRef(Tile* tile) {
    // Id 0 stands for no tile; LoadTileRef turns it back into null.
    if (!tile) return 0;
    if (!_tileInfosByTileId.contains(tile->Id)) {
        TileInfo& info = _tileInfosByTileId[tile->Id];
        info.parentMech = tile->ParentMech->tileProvider;
        info.stateData = info.parentMech->SaveTileState(tile);
    }
    return tile->Id;
}

CountRelationStateData MechApiStateData::SaveCountRelation(const M3CountRelation& countRelationToSave) {
    CountRelationStateData saved;
    saved.currentCount = countRelationToSave.CurrentCount();
    saved.totalCount = countRelationToSave.TotalCount();
    return saved;
}

void MechApiStateData::PrepareForReading(MechApi* api) {
    for (auto& [id, info] : _tileInfosByTileId) {
        info.tile = info.parentMech->CreateTileFromState(*info.stateData);
        info.stateData->WriteToTile(info.tile, api);
    }
}

void MechApiStateData::ClearTileRef(Tile* tile) {
    // Collected in a set, so a tile that is handed in twice is still released once.
    if (tile) _tilesToRelease.insert(tile);
}

void MechApiStateData::FinalizeClearing() {
    for (Tile* tile : _tilesToRelease) tile->Release();
    _tilesToRelease.clear();
}

Tile* MechApiStateData::LoadTileRef(int tileId) { return tileId == 0 ? nullptr : _tileInfosByTileId.at(tileId).tile; }

void MechApiStateData::LoadCountRelation(M3CountRelation& countRelationToLoad, const CountRelationStateData& saved) {
    // Load takes the total first; both are ints, so swapped arguments would compile.
    countRelationToLoad.Load(saved.totalCount, saved.currentCount, false);
}

void MechApiStateData::CleanupAfterReading() {
    // Only the pointers are dropped: the tiles stay alive, and the saved data stays for the next
    // restore.
    for (auto& [id, info] : _tileInfosByTileId) info.tile = nullptr;
}

}  // namespace match3

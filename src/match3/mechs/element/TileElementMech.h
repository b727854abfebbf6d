#pragma once
#include <memory>

#include "match3/core/BaseMech.h"
#include "match3/core/BoardCell.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"
#include "match3/core/M3CountRelation.h"
#include "match3/core/MechApiStateData.h"
#include "match3/core/Roles.h"
#include "match3/core/Tile.h"
#include "match3/mechs/generator/TileGenerationSource.h"

namespace match3 {

// An element that is a tile: generators may give more of them, as long as there aren't too many on the board, and no
// snitch takes their place.
class TileElementMech : public BaseMech,
                        public ITileGenerationSourceProvideMech,
                        public ISnitchSpawnAffectMech,
                        public IBoardTileListListenMech,
                        public ITileProvideMech,
                        public IStateRecoverableMech {
public:
    TileGenerationSource* GetTileGenerationSource(int) override { return &_tileGenerationSource; }
    bool AllowsSnitchSpawn(BoardCell* toCell) override { return !HoldsOwnTile(toCell); }
    void OnBoardTileAdded(Tile* addedTile) override { _onBoardTileCountBalance.Increment(IsOwn(addedTile)); }
    void OnBoardTileRemoved(Tile* removedTile) override { _onBoardTileCountBalance.Decrement(IsOwn(removedTile)); }
    std::unique_ptr<TileStateData> SaveTileState(Tile* tile) override { return std::make_unique<TileStateData>(*tile); }

protected:
    bool IsOwn(const Tile* tile) const { return tile && tile->ParentMech == this; }
    bool HoldsOwnTile(const BoardCell* cell) const { return IsOwn(cell->fixedTile); }

    virtual bool IsGenerationEnabled() const = 0;  // whether generators may give a tile of this element now
    virtual Tile* GenerateTile() = 0;

    M3CountRelation _onBoardTileCountBalance;

private:
    class Source final : public TileGenerationSource {
    public:
        explicit Source(TileElementMech* mech) : _mech(mech) {}
        bool IsEnabled() const override {
            return _mech->IsGenerationEnabled() && _mech->_onBoardTileCountBalance.NormalRatio() < 1;
        }
        Tile* GetTile() override { return _mech->GenerateTile(); }

    private:
        TileElementMech* _mech;
    };
    Source _tileGenerationSource{this};
};

}  // namespace match3

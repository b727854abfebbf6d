/*
 * Declares the level data for runes and the mech that answers the board's questions about them. A
 * rune on a receiver counts as caught: it may not be moved away, and the events of settling and of
 * a changed hold lead to TryMoveOutRune. Wherever they stand, runes keep their cells out of paw
 * swaps and shuffles.
 */
#pragma once
#include <vector>

#include "match3/core/CellList.h"
#include "match3/mechs/element/ElementGoal.h"
#include "match3/mechs/element/TileElementMech.h"
#include "match3/mechs/element/TileSupply.h"

namespace match3 {

class RuneLevelMech : public BaseLevelMech {
public:
    bool IsClassic = false;  // runes also come in a rhythm of their own
    std::vector<GridCell> RunePoses;
    std::vector<GridCell> ReceiverPoses;
    int MaxRunesOnBoard = 0;  // below 1: no limit
};
std::vector<BlockVersion> RuneBlocks();

// Runes have no colour and take no hits: they fall, and are collected where they come to rest in a receiver.
class RuneMech : public TileElementMech,
                 public ITileFixStateReactMech,
                 public ILegacyTileGenerateMech,
                 public ITurnReactMech,
                 public IGoalProvideMech,
                 public IPawBoostAffectMech,
                 public IShuffleAffectMech,
                 public ITileMovingAffectMech,
                 public IUnfixTileFromCellPossibilityReactMech {
public:
    const CellList& ReceiverCells() const { return _receiverCells; }

    void Load(BaseLevel* level) override;
    int TryPostLoad(BaseLevel* level) override;
    void Start() override;
    // Called with whatever tile has settled; TryMoveOutRune itself sorts out foreign tiles and
    // cells that are no receivers.
    void OnTileFixedInCell(Tile*, BoardCell* fixedCell) override { TryMoveOutRune(fixedCell); }
    void OnTileUnfixedFromCell(Tile*, BoardCell*) override {}
    void OnBoardTileRemoved(Tile* removedTile) override;
    int LegacyModeGenerationOrder() override { return 2; }
    Tile* TryGenerateTileInLegacyMode() override;
    void ReactOnTurn() override { _rhythm.ReactOnTurn(); }
    std::optional<float> GetRoundGoalProgress(int subId) override { return _goal.Progress(subId); }
    bool AllowsPawSwapWithCell(BoardCell* cell) override { return !HoldsOwnTile(cell); }
    // Goes past GenerateTile, so a rune that undo restores is not counted as a new one; LoadState
    // brings the counts back.
    Tile* CreateTileFromState(const TileStateData&) override { return CreateTile(); }
    bool AllowsShuffleWithCell(BoardCell* cell) override { return !HoldsOwnTile(cell); }
    // Only the cell that the tile leaves matters here, so a rune may still move into a receiver.
    bool AllowsTileMoving(Tile* tile, BoardCell* fromCell, BoardCell*) override { return !IsCaught(tile, fromCell); }
    bool TestCellIsGoodForTileMovingOut(Tile* tile, BoardCell* fromCell) override { return !IsCaught(tile, fromCell); }
    void ReactOnUnfixTileFromCellAffected(BoardCell* fromCell) override { TryMoveOutRune(fromCell); }
    std::unique_ptr<MechState> SaveState(ISaveStateHelper& helper) override;
    // Nothing needs clearing, since LoadState overwrites each value that SaveState keeps.
    void ClearState(IClearStateHelper&) override {}
    void LoadState(const MechState& state, ILoadStateHelper& helper) override;

private:
    struct StateData;
    Tile* CreateTile();
    // Ends once the total has been made: 4 runes of 5 give 0.8 and generation goes on, 5 of 5 give
    // 1 and it stops.
    bool IsGenerationEnabled() const override { return _tileCreationProgress.NormalRatio() < 1; }
    Tile* GenerateTile() override;
    bool IsReceiver(const BoardCell* cell) const;
    bool IsCaught(const Tile* tile, const BoardCell* cell) const { return IsOwn(tile) && IsReceiver(cell); }
    void TryMoveOutRune(BoardCell* receiverCell);

    // Filled by Load and unchanged from then on, so it is not part of the undo state.
    CellList _receiverCells;
    M3CountRelation _tileCreationProgress;  // runes made so far, of those that the round may have
    GenerationRhythm _rhythm;
    ElementGoal<RuneMech> _goal{this};
};

}  // namespace match3

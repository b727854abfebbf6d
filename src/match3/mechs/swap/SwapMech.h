#pragma once
#include <functional>
#include <vector>

#include "base/Event.h"
#include "match3/core/BaseMech.h"
#include "match3/core/Roles.h"

namespace match3 {

struct SwapProcess;

class ISwapMechListener {
public:
    virtual ~ISwapMechListener() = default;
    virtual void OnSwapProcessStarted(const SwapProcess& proc, bool isBackSwap) = 0;
    // Called before the tiles are fixed in their new cells.
    virtual void OnSwapProcessFinished(const SwapProcess& proc) = 0;
};

// Two tiles that change places. Either is null if it has died meanwhile.
struct SwapProcess {
    using Handler = std::function<void(const SwapProcess&)>;
    BoardCell* fromCell = nullptr;
    BoardCell* toCell = nullptr;
    Tile* fromTile = nullptr;  // the tile that goes from fromCell to toCell
    Tile* toTile = nullptr;
    Handler onDoneHandler;
    bool isDone = false;
};

// Swaps two tiles. The swap stays, and is a turn, if one of them then matches; else they go back.
class SwapMech : public BaseMech,
                 public ITileMovingAffectMech,
                 public INearbyPosActionReactMech,
                 public ITurnAffectMech,
                 public IFixTilesInCellAffectMech,
                 public ITileKillListenMech {
public:
    ISwapMechListener* listener = nullptr;

    void Load(BaseLevel* level) override;
    void Dispose() override;

    const List<SwapProcess*>& processes() const { return _processes; }  // the swaps that are going on, oldest first
    bool IsStable() const { return _processes.empty(); }

    // Only the animation and its locks; the handler fixes the tiles.
    void StartProcessWithFixedTiles(BoardCell* fromCell, BoardCell* toCell, SwapProcess::Handler onDone);

    Event<BoardCell*, BoardCell*>& TurnAffectActionSucceeded() override { return _turnAffectActionSucceeded; }
    int NearbyPosActionReactPriority() override { return 0; }
    bool WillPerformNearbyPosActionWithGuaranteedTurnRegardlessTileColors(BoardCell*, BoardCell*) override {
        return false;
    }
    bool TryPerformNearbyPosAction(BoardCell* fromCell, BoardCell* toCell) override;
    bool AllowsTileMoving(Tile* tileToMove, BoardCell* fromCell, BoardCell* toCell) override;
    bool TestCellIsGoodForTileMovingOut(Tile* tileToMove, BoardCell* fromCell) override;
    bool AllowsFixTilesInCell(BoardCell* targetCell) override;
    void OnBeforeTileKill(Tile* tileToKill, bool isSilent) override;

private:
    void StartProcess(SwapProcess swap, bool isBackSwap);
    void OnProcessFinished(SwapProcess* proc);
    void OnPosActionSwapDone(const SwapProcess& proc);
    void OnBackSwapDone(const SwapProcess& proc);
    ISwapResultAffectMech* FindResultAffector(Tile* tile, BoardCell* hypotheticalCell);
    bool IsSwapping(const BoardCell* cell) const;

    Event<BoardCell*, BoardCell*> _turnAffectActionSucceeded;
    List<SwapProcess*> _processes;
    std::vector<ISwapResultAffectMech*> _resultAffectMechs;
};

}  // namespace match3

/*
 * Lets tiles fall along the links that the route manager keeps. The TryStart methods choose a
 * link, and StartMoveProcess reserves the target cell and puts a pooled process into the list that
 * Update walks. On arrival a move is either prolonged to a further cell or finished, which fixes
 * the tile. Fixing, unfixing and killing tiles set off further tries, so cells fill up in chains.
 * Each move adds one instability when it starts and takes it back once when it ends, whichever way
 * it ends.
 */
#include "match3/mechs/gravity/GravityMech.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/M3Pool.h"
#include "match3/core/MechApi.h"
#include "match3/core/Tile.h"
#include "match3/mechs/gravity/GravityMoveProcess.h"

namespace match3 {

static constexpr int FREE_CELL_TIMEOUT = 10;

static M3Pool<GravityMoveProcess>& MoveProcessPool() {
    // Shared by all instances and made on first use. It outlives each mech, so Dispose has to hand
    // its processes back.
    static M3Pool<GravityMoveProcess> pool(80);
    return pool;
}

struct GravityMech::StateData : MechState {
    List<GravityCellState> cells;
    List<RouteLink> links;
};

// ---- Life cycle

void GravityMech::Load(BaseLevel*) {
    _mouseMech = api->FindMech<IMouseMech>();
    for (BoardCell* cell : api->BoardCells()) _cells.emplace_back(cell);
    // A loop of its own, so that the pointers are taken only once all cells are in place and
    // adding more can't move them.
    for (GravityCell& cell : _cells) cell.boardCell->gravityCell = &cell;
    _routeManager.OnLoad();
}

int GravityMech::TryPostLoad(BaseLevel*) {
    _routeManager.OnPostLoad();
    return 0;
}

void GravityMech::Start() {
    _routeManager.OnStart();
    // Needs the routes from OnStart: an enabled cell without a way on is where tiles come to rest.
    for (GravityCell& cell : _cells)
        if (cell.boardCell->IsEnabled() && !cell.HasAnyDest()) _stoppers.TrySet(&cell);
    // Goes by index and reads the size anew each time, since starting a move calls out to other
    // mechs while the loop runs.
    for (size_t i = 0; i < api->BoardTiles().size(); ++i)
        if (BoardCell* cell = api->BoardTiles()[i]->fixedCell) TryStartMoveProcessFromCell(cell->gravityCell);
}

void GravityMech::Dispose() {
    for (GravityMoveProcess* process : _moveProcesses) MoveProcessPool().ReleaseItem(process);
    _moveProcesses.clear();
    _routeManager.Clear();
}

// ---- Where a tile goes next

// Where two diagonals stand to choose from, a draw is made before anything says whether either is open.
std::array<RouteLink*, 2> GravityMech::InDrawnOrder(const SecondaryLinks& links) {
    if (links.empty()) return {};
    // The second place stays null, so callers have to check for null. No draw is made for a single
    // link.
    if (links.size() == 1) return {links[0]};
    if (api->Random().GetBool(0.5f)) return {links[0], links[1]};
    return {links[1], links[0]};
}

// Tries straight down first. The diagonals get a turn only if there is no straight way or its cell
// is a stopper; a straight cell that is merely busy keeps the tile waiting, so it doesn't slip
// aside.
void GravityMech::TryStartMoveProcessFromCell(GravityCell* from) {
    GravityCell* straight = from->PrimaryDestCell();
    if (TryStartMoveProcess(from, straight)) return;
    if (straight && !straight->isStopper) return;  // it waits for the straight way
    for (const RouteLink* link : InDrawnOrder(from->secondaryDestLinks))
        if (link && TryStartMoveProcess(from, link->destCell)) return;
}

// The same choice seen from the empty cell: the tile straight above has the first claim, then
// those on the diagonals.
void GravityMech::TryStartMoveProcessToCell(GravityCell* to) {
    if (TryStartMoveProcess(to->PrimarySourceCell(), to)) return;
    for (const RouteLink* link : InDrawnOrder(to->secondarySourceLinks)) {
        // The links fill the places from the front, so a null ends the list.
        if (!link) return;
        const GravityCell* straight = link->sourceCell->PrimaryDestCell();
        // That tile still has a straight way to wait for, so it isn't pulled aside. This must
        // agree with the rule in TryStartMoveProcessFromCell.
        if (straight && !straight->isStopper) continue;
        if (TryStartMoveProcess(link->sourceCell, to)) return;
    }
}

// Chooses as TryStartMoveProcessFromCell does, but for a tile that is already falling and isn't
// fixed in the cell it has reached. On false the caller ends the move there.
bool GravityMech::TryProlongMoveProcess(GravityMoveProcess* process) {
    GravityCell* reached = process->destCell;
    if (GravityCell* straight = reached->PrimaryDestCell()) {
        if (TryProlongMoveProcessToCell(process, straight)) return true;
        if (!straight->isStopper) return false;
    }
    for (const RouteLink* link : InDrawnOrder(reached->secondaryDestLinks))
        if (link && TryProlongMoveProcessToCell(process, link->destCell)) return true;
    return false;
}

void GravityMech::OnRouteToCellFound(GravityCell* cell) {
    // Pulls a tile in if the cell is empty, then sends on the tile that it holds. For a full cell
    // the first call does nothing, and the refill follows when its tile is unfixed.
    TryStartMoveProcessToCell(cell);
    TryStartMoveProcessFromCell(cell);
}

// ---- Moves

bool GravityMech::TestMoveProcessAllowed(Tile* tile, const GravityCell* from, const GravityCell* to) {
    // The cell must be enabled and empty before the other mechs are asked. Another tile on its way
    // there is caught by AllowsTileMoving, not here.
    return to->boardCell->IsEnabled() && !to->boardCell->fixedTile &&
           api->AllowsTileMoving(tile, from->boardCell, to->boardCell);
}

bool GravityMech::TryStartMoveProcess(GravityCell* from, GravityCell* to) {
    // Takes null for either cell, so callers can pass on a missing link unchecked.
    if (!from || !to || !from->boardCell->fixedTile) return false;
    if (!TestMoveProcessAllowed(from->boardCell->fixedTile, from, to)) return false;
    StartMoveProcess(from->boardCell->fixedTile, from, to);
    return true;
}

void GravityMech::StartOuterMoveProcess(Tile* tileToMove, BoardCell* toBoardCell) {
    // The tile comes from outside the board's cells, so there is none to lock or unfix. The caller
    // must have checked that the target can take it.
    StartMoveProcess(tileToMove, nullptr, toBoardCell->gravityCell);
}

void GravityMech::StartMoveProcess(Tile* tile, GravityCell* from, GravityCell* to) {
    api->AddInstability();  // until the move ends
    if (from) api->AddTemporaryCellLockWithInstability(from->boardCell, FREE_CELL_TIMEOUT);
    GravityMoveProcess* process = MoveProcessPool().GetItem();
    process->Load(this, tile, from, to);
    _moveProcesses.push_back(process);
    // The process is listed and the cell reserved before the tile is unfixed, because unfixing
    // makes other cells look for moves, and they must find this tile and this cell taken.
    to->isDestForMoveProcess = true;
    if (from) {
        // Lets OnTileUnfixedFromCell tell the route manager that the tile leaves by falling and
        // not for another reason.
        _isStartingMoveProcess = true;
        api->UnfixTileFromCell(tile, false);
        _isStartingMoveProcess = false;
    }
    _routeManager.OnMoveProcessChanged(from, to);
    if (listener) listener->OnGravityMoveProcessStarted(process);
}

// A move started in this walk joins it. One whose tile was killed in it stays in the list until the walk finds it.
void GravityMech::Update(int passedTime) {
    // While this is set, OnBeforeTileKill leaves the list alone, since removing an entry would
    // shift the places under this walk.
    _isUpdating = true;
    for (size_t i = 0; i < _moveProcesses.size();) {
        GravityMoveProcess* process = _moveProcesses[i];
        // Read before the update, during which the tile may be killed and its object used again. A
        // finished process may have no tile left to ask.
        const int tileId = process->isFinished ? 0 : process->tile->Id;
        if (!process->isFinished) process->Update(passedTime);
        if (!process->isFinished) {
            ++i;
            continue;
        }
        // The index stays put, as the next process slides into its place: when a in [a, b, c] ends
        // at 0, b is next at 0.
        _moveProcesses.erase(_moveProcesses.begin() + static_cast<ptrdiff_t>(i));
        // Without a tile the move was ended by OnBeforeTileKill, which has already told the others
        // and taken back the instability.
        if (process->tile) OnMoveProcessDone(*process, tileId);
        MoveProcessPool().ReleaseItem(process);
    }
    _isUpdating = false;
}

// The tile may have been killed where it was fixed, and may already be another one.
void GravityMech::OnMoveProcessDone(const GravityMoveProcess& process, int tileId) {
    if (process.tile->Id == tileId) api->OnTileMovingAffected(process.tile);
    api->OnMovingToCellAffected(process.destCell->boardCell);
    // Comes last, so that moves started by the two calls above add their own instability before
    // this one goes.
    api->RemoveInstability();
}

void GravityMech::OnProcessReachedDestCell(GravityMoveProcess* process) {
    GravityCell* from = process->fromCell;
    _routeManager.OnMoveProcessChanged(from, process->destCell);
    // A process that is already marked finished, as OnBeforeTileKill does, must be neither
    // prolonged nor finished again.
    if (!process->isFinished && !TryProlongMoveProcess(process)) FinishMoveProcess(process);
    if (from && _mouseMech) _mouseMech->CheckCell(from->boardCell);
}

bool GravityMech::TryProlongMoveProcessToCell(GravityMoveProcess* process, GravityCell* to) {
    GravityCell* reached = process->destCell;
    // The falling tile has a running process of its own, and without this flag AllowsTileMoving
    // would refuse it for that very reason.
    _isTestingForProlong = true;
    const bool isAllowed = TestMoveProcessAllowed(process->tile, reached, to);
    _isTestingForProlong = false;
    if (!isAllowed) return false;
    to->isDestForMoveProcess = true;
    // Frees the reached cell. The calls below then let the next tile start towards it, so they
    // must come after the process has its new target.
    reached->isDestForMoveProcess = false;
    process->ProlongToCell(to);
    _routeManager.UpdateRoutesAtCell(reached, true);
    api->OnFixTilesInCellAffected(reached->boardCell);
    api->OnMovingToCellAffected(reached->boardCell);
    return true;
}

void GravityMech::FinishMoveProcess(GravityMoveProcess* process) {
    process->destCell->isDestForMoveProcess = false;
    // Must be set before the tile is fixed: OnTileFixedInCell may start a new move for the same
    // tile, and FindMoveProcess would otherwise still find this one and forbid it.
    process->isFinished = true;
    if (listener) listener->OnGravityMoveProcessFinished(process);
    api->FixTileInCell(process->tile, process->destCell->boardCell, false);
}

void GravityMech::OnBeforeTileKill(Tile* tileToKill, bool) {
    GravityMoveProcess* process = FindMoveProcess(tileToKill);
    if (!process) return;
    // Marked first, so that the calls below no longer take this move for a running one. The cell
    // it was heading for is freed and offered to other tiles.
    process->isFinished = true;
    GravityCell* dest = process->destCell;
    dest->isDestForMoveProcess = false;
    _routeManager.OnMoveProcessChanged(process->fromCell, dest);
    api->OnFixTilesInCellAffected(dest->boardCell);
    api->OnMovingToCellAffected(dest->boardCell);
    if (listener) listener->OnGravityMoveProcessFinished(process);
    // Tells Update that this move has been fully dealt with.
    process->tile = nullptr;
    // Within Update the walk removes and releases the process; outside it nothing else would, so
    // that happens here.
    if (!_isUpdating) {
        std::erase(_moveProcesses, process);
        MoveProcessPool().ReleaseItem(process);
    }
    api->RemoveInstability();
}

GravityMoveProcess* GravityMech::FindMoveProcess(const Tile* tile) const {
    auto process = std::find_if(_moveProcesses.begin(), _moveProcesses.end(), [tile](const GravityMoveProcess* other) {
        // Finished moves are passed over, as they may stay in the list until Update reaches them.
        return other->tile == tile && !other->isFinished;
    });
    return process == _moveProcesses.end() ? nullptr : *process;
}

// ---- What happens on the board

void GravityMech::OnTileFixedInCell(Tile*, BoardCell* fixedCell) {
    GravityCell* cell = fixedCell->gravityCell;
    // The stopper mark and the routes are brought up to date before the tile is sent on, because
    // the choice of its way reads both.
    _stoppers.TrySet(cell);
    _routeManager.OnTileFixedToCell(cell);
    TryStartMoveProcessFromCell(cell);
}

void GravityMech::OnTileUnfixedFromCell(Tile*, BoardCell* unfixedCell) {
    // A tile that wasn't fixed in a cell leaves nothing to clear or refill.
    if (!unfixedCell) return;
    GravityCell* cell = unfixedCell->gravityCell;
    _stoppers.Clear(cell);
    _routeManager.OnTileUnfixedFromCell(cell, _isStartingMoveProcess);
    // The emptied cell asks for a tile at once, which is how a gap travels upwards through a
    // column.
    TryStartMoveProcessToCell(cell);
}

void GravityMech::ReactOnTileMovingAffected(Tile* tile) {
    if (tile->fixedCell) TryStartMoveProcessFromCell(tile->fixedCell->gravityCell);
}

void GravityMech::ReactOnMovingFromCellAffected(BoardCell* fromCell) {
    TryStartMoveProcessFromCell(fromCell->gravityCell);
}

void GravityMech::ReactOnMovingToCellAffected(BoardCell* toCell) { TryStartMoveProcessToCell(toCell->gravityCell); }

void GravityMech::ReactOnFixTilesInCellAffected(BoardCell* targetCell) {
    TryStartMoveProcessToCell(targetCell->gravityCell);
}

// A route may be found only after the cell that it leads to has opened, and then nothing else asks the tile to go on.
void GravityMech::ReactOnStability() {
    for (GravityCell& cell : _cells)
        if (CanFall(cell)) TryStartMoveProcessFromCell(&cell);
}

// Draws nothing, unlike the choice of the way.
bool GravityMech::CanFall(const GravityCell& from) {
    Tile* tile = from.boardCell->fixedTile;
    if (!tile) return false;
    const GravityCell* straight = from.PrimaryDestCell();
    if (straight && TestMoveProcessAllowed(tile, &from, straight)) return true;
    // Must match the rule in TryStartMoveProcessFromCell: diagonals count only without a straight
    // way or above a stopper.
    return (!straight || straight->isStopper) &&
           std::any_of(from.secondaryDestLinks.begin(), from.secondaryDestLinks.end(),
                       [&](const RouteLink* link) { return TestMoveProcessAllowed(tile, &from, link->destCell); });
}

// ---- What others may do meanwhile

bool GravityMech::AllowsTileMoving(Tile* tileToMove, BoardCell*, BoardCell* toCell) {
    // A cell takes one falling tile at a time, whoever asks.
    if (toCell->gravityCell->isDestForMoveProcess) return false;
    return _isTestingForProlong || !FindMoveProcess(tileToMove);
}

bool GravityMech::TestCellIsGoodForTileMovingOut(Tile* tileToMove, BoardCell*) {
    return _isTestingForProlong || !FindMoveProcess(tileToMove);
}

bool GravityMech::AllowsFixTilesInCell(BoardCell* targetCell) { return !targetCell->gravityCell->isDestForMoveProcess; }

bool GravityMech::AllowsMouseMoving(BoardCell* toCell) {
    return std::none_of(_moveProcesses.begin(), _moveProcesses.end(), [toCell](const GravityMoveProcess* process) {
        // Refuses a cell that a tile is still leaving. Tiles from generators have no such cell,
        // hence the check for null.
        return !process->isFinished && process->fromCell && process->fromCell->boardCell == toCell;
    });
}

void GravityMech::AddCellPassThroughAbility(BoardCell* cell) { ++cell->gravityCell->passThroughCount; }

void GravityMech::RemoveCellPassThroughAbility(BoardCell* cell) {
    // Several elements may share a cell, and only the last to go changes anything for the routes:
    // from 2 to 1 nothing is told, from 1 to 0 the route manager is.
    if (--cell->gravityCell->passThroughCount == 0) _routeManager.OnCellPassThroughAbilityRemoved(cell->gravityCell);
}

// ---- Undo

std::unique_ptr<MechState> GravityMech::SaveState(ISaveStateHelper&) {
    auto state = std::make_unique<StateData>();
    // Copies only the GravityCellState part of each cell; links and reservations for falling tiles
    // aren't in it.
    state->cells.assign(_cells.begin(), _cells.end());
    // Links are saved by value, since ClearState breaks the live ones. Their cell pointers still
    // hold afterwards, as the cells are created only in Load.
    for (const RouteLink* link : _routeManager.ActiveLinks()) state->links.push_back(*link);
    return state;
}

void GravityMech::ClearState(IClearStateHelper&) {
    // The cast limits the reset to the saved part, so boardCell and the link pointers aren't
    // touched here; the links are undone by BreakAllLinks.
    for (GravityCell& cell : _cells) static_cast<GravityCellState&>(cell) = {};
    _routeManager.BreakAllLinks();
}

void GravityMech::LoadState(const MechState& state, ILoadStateHelper&) {
    const auto& saved = static_cast<const StateData&>(state);
    // Pairs saved and current cells by index. The links follow once all cells have their state
    // back.
    for (size_t i = 0; i < _cells.size(); ++i) static_cast<GravityCellState&>(_cells[i]) = saved.cells[i];
    for (const RouteLink& link : saved.links) _routeManager.RestoreLink(link);
}

}  // namespace match3

/*
 * Walks mice along their row, cell by cell, towards the nearest receiver on their right. A changed
 * cell comes into CheckCell, where a mouse first extends its reserved span over free cells and
 * then, if at rest, starts into the next one. Each step runs on a timer and ends in another step
 * or in Stop; at the receiver the goal is counted and the mouse leaves the board a little later.
 * Tiles are refused in reserved cells, and instability is held from the start of a walk to its
 * stop.
 */
#include "match3/mechs/mouse/MouseMech.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/LevelImporter.h"

namespace match3 {

namespace {

struct MouseBlock {
    std::vector<int> mice, receivers;
    FIELDS(mice, receivers)
    void Import(MouseLevelMech& data, const BlockArea& area) const {
        data.MousePoses = area.Cells(mice);
        data.ReceiverPoses = area.Cells(receivers);
    }
};

// Version 1 also holds a goal choice, and the number of mice goes into the goals made from it.
struct MouseBlockV1 : MouseBlock {
    LegacyGoalChoice goal;
    FIELDS_AFTER(MouseBlock, goal)
    std::vector<LegacyGoal> LegacyGoals() const { return goal.Goals(mice.size()); }
};

}  // namespace

std::vector<BlockVersion> MouseBlocks() {
    return {{1, BlockImporterOf<MouseBlockV1, MouseLevelMech>::Create},
            {6, BlockImporterOf<MouseBlock, MouseLevelMech>::Create}};
}

// The span is one stretch of a row, both ends included. AddMouse sets both ends to the mouse's own
// cell, so it starts with one cell.
bool Mouse::HasReserved(const BoardCell* cell) const {
    const GridCell left = _leftmostReservedCell->Pos(), right = _rightmostReservedCell->Pos(), pos = cell->Pos();
    return pos.row == left.row && pos.col >= left.col && pos.col <= right.col;
}

void MouseMech::Load(BaseLevel* level) {
    const auto* data = level->GetMech<MouseLevelMech>();
    for (const GridCell& pos : data->MousePoses) AddMouse(api->GetBoardCell(pos));
    // The mice have to be there first. A mouse in column 2 with receivers in 7 and then 4 takes 7
    // and changes to 4, so the order of the receivers doesn't matter.
    for (const GridCell& pos : data->ReceiverPoses) {
        BoardCell* receiver = api->GetBoardCell(pos);
        _receiverCells.push_back(receiver);
        for (auto& mouse : _mouses) {
            const GridCell stay = mouse->stayCell->Pos();
            if (stay.row == pos.row && stay.col < pos.col &&
                (!mouse->receiverCell || mouse->receiverCell->Pos().col > pos.col))
                mouse->receiverCell = receiver;  // the nearest on its right
        }
    }
    _mouseMoveAffectMechs = api->GetMechsOfType<IMouseMoveAffectMech>();
}

Mouse& MouseMech::AddMouse(BoardCell* cell) {
    Mouse& mouse = *_mouses.emplace_back(std::make_shared<Mouse>());
    mouse.stayCell = mouse._leftmostReservedCell = mouse._rightmostReservedCell = cell;
    return mouse;
}

// ---- Answers

bool MouseMech::IsReserved(const BoardCell* cell) const {
    return std::any_of(_mouses.begin(), _mouses.end(), [cell](auto& mouse) { return mouse->HasReserved(cell); });
}

bool MouseMech::AllowsSimpleTileSpawnAtStart(BoardCell* spawnCell) {
    return std::none_of(_mouses.begin(), _mouses.end(), [=](auto& mouse) { return mouse->stayCell == spawnCell; });
}

// While a mouse walks, its stayCell is still the cell in which it started, so that cell no longer
// bars the way.
bool MouseMech::TestAllowsGravityRoute(BoardCell*, BoardCell* toCell) {
    return std::none_of(_mouses.begin(), _mouses.end(),
                        [=](auto& mouse) { return mouse->stayCell == toCell && !mouse->isMoving; });
}

bool MouseMech::AllowsMouseMoving(BoardCell* cell) const {
    return std::all_of(_mouseMoveAffectMechs.begin(), _mouseMoveAffectMechs.end(),
                       [cell](auto* mech) { return mech->AllowsMouseMoving(cell); });
}

bool MouseMech::TestCellIsGoodForMoving(BoardCell* cell) {
    // The flag lifts the reservations of all mice, so both callers first make sure that this mouse
    // holds the cell.
    _ignoreReservedCells = true;
    const bool allows = api->AllowsFixTilesInCell(cell);
    _ignoreReservedCells = false;
    return allows && AllowsMouseMoving(cell);
}

// ---- Walking

void MouseMech::CheckCell(BoardCell* targetCell) {
    const auto mouses = _mouses;  // what a start sets off may come back here
    for (auto& mouse : mouses) {
        TryReserveCellAndOthers(*mouse, targetCell);
        TryStartMovingToCell(mouse, targetCell);
    }
}

void MouseMech::TryReserveCellAndOthers(Mouse& mouse, BoardCell* affectedCell) {
    // The span grows without gaps, from the cell next to it. With the mouse in column 2, its
    // receiver in 5 and cells 3 to 5 free, a change in 3 takes all three and ends at the receiver.
    // With no receiver, only a closed cell or the board's edge ends it.
    while (affectedCell && mouse._rightmostReservedCell != mouse.receiverCell &&
           affectedCell == mouse._rightmostReservedCell->RightCell && api->AllowsFixTilesInCell(affectedCell, true) &&
           AllowsMouseMoving(affectedCell)) {
        mouse._rightmostReservedCell = affectedCell;
        affectedCell = affectedCell->RightCell;
    }
}

void MouseMech::TryStartMovingToCell(const std::shared_ptr<Mouse>& mouse, BoardCell* toCell) {
    if (mouse->isMoving || toCell != mouse->stayCell->RightCell || !mouse->HasReserved(toCell) ||
        !TestCellIsGoodForMoving(toCell))
        return;
    api->AddInstability();  // for the whole walk
    // Set before the ways are opened, since TestAllowsGravityRoute reads it.
    mouse->isMoving = true;
    mouse->_movingDestCell = toCell;
    mouse->movingStartTime = api->LevelRoundPassedTime();
    OpenWays({mouse->stayCell, mouse->stayCell->DownCell});
    if (mouse->listener) mouse->listener->OnMouseStartedMoving(mouse->movingStartTime);
    ScheduleStep(mouse);
}

void MouseMech::ScheduleStep(std::shared_ptr<Mouse> mouse) {
    api->ScheduleAction(Mouse::MOVING_TIME_PER_CELL, [this, mouse = std::move(mouse)] { OnMouseMoveStepDone(mouse); });
}

void MouseMech::OnMouseMoveStepDone(const std::shared_ptr<Mouse>& mouse) {
    BoardCell* reached = mouse->_movingDestCell;
    // Gives up the cell behind before the calls below, so that it no longer counts as reserved
    // when they ask.
    mouse->_leftmostReservedCell = reached;
    api->OnMovingToCellAffected(reached->LeftCell);
    api->OnFixTilesInCellAffected(reached->LeftCell);
    BoardCell* next = reached->RightCell;
    // A reserved cell may have been closed since. The mouse then stops but keeps the rest of its
    // span, and CheckCell can start it again.
    if (next && mouse->HasReserved(next) && TestCellIsGoodForMoving(next)) {
        mouse->_movingDestCell = next;
        return ScheduleStep(mouse);
    }
    Stop(mouse);
}

void MouseMech::Stop(const std::shared_ptr<Mouse>& mouse) {
    constexpr int LeaveTime = 600;
    BoardCell* cell = mouse->_movingDestCell;
    mouse->isMoving = false;
    mouse->stayCell = cell;
    OpenWays({cell, cell->DownCell, cell->UpCell});
    if (cell->UpCell) api->OnMovingFromCellAffected(cell->UpCell);
    if (mouse->listener) mouse->listener->OnMouseStopped(cell);
    if (cell == mouse->receiverCell) {
        OnMouseReachedReceiver(*mouse);
        // Scheduled before the instability of the walk is removed, so that the board doesn't count
        // as stable in between.
        api->ScheduleActionWithInstability(LeaveTime, [this, mouse] { LeaveBoard(mouse); });
        if (mouse->listener) mouse->listener->OnMouseReachedReceiver();
    }
    api->RemoveInstability();
}

void MouseMech::OnMouseReachedReceiver(const Mouse& mouse) {
    _goal.CountForScore();
    // The listener hears of the goal before this mouse is counted, as the count may close it.
    if (listener && _goal.IsOpen()) listener->TrySetToGoal(*_goal.Find());
    _goal.Count();
    // The mouse itself is still in _mouses and has to be left out; the receiver stays as long as
    // another mouse is bound for it.
    const bool needHideReceiver = std::none_of(_mouses.begin(), _mouses.end(), [&](auto& other) {
        return other.get() != &mouse && other->receiverCell == mouse.receiverCell;
    });
    if (needHideReceiver) std::erase(_receiverCells, mouse.receiverCell);
    if (listener) listener->OnMouseMoveToReceiver(mouse.receiverCell, needHideReceiver);
}

void MouseMech::LeaveBoard(const std::shared_ptr<Mouse>& mouse) {
    // Removed before the calls below, since the answers about reserved cells and routes look
    // through _mouses.
    std::erase(_mouses, mouse);
    OpenWays({mouse->stayCell, mouse->stayCell->DownCell});
    api->OnMovingToCellAffected(mouse->stayCell);
    api->OnFixTilesInCellAffected(mouse->stayCell);
}

void MouseMech::OpenWays(std::initializer_list<BoardCell*> cells) {
    for (BoardCell* cell : cells)
        if (cell) _cellGravityRouteAllowed(cell);
}

// ---- Undo: taken at rest, so no mouse is walking

struct MouseMech::StateData : MechState {
    List<std::pair<BoardCell*, BoardCell*>> stayAndReceiverCells;
    CellList receiverCells;
};

std::unique_ptr<MechState> MouseMech::SaveState(ISaveStateHelper&) {
    auto state = std::make_unique<StateData>();
    for (auto& mouse : _mouses) state->stayAndReceiverCells.emplace_back(mouse->stayCell, mouse->receiverCell);
    state->receiverCells = _receiverCells;
    return state;
}

void MouseMech::ClearState(IClearStateHelper&) {
    _mouses.clear();
    _receiverCells.clear();
}

// ClearState has to come first, as this only adds mice. They are new objects at rest, each with
// just its own cell reserved.
void MouseMech::LoadState(const MechState& state, ILoadStateHelper&) {
    const auto& saved = static_cast<const StateData&>(state);
    for (auto& [stayCell, receiverCell] : saved.stayAndReceiverCells) AddMouse(stayCell).receiverCell = receiverCell;
    _receiverCells = saved.receiverCells;
}

}  // namespace match3

/*
 * Keeps at most one pooled animation for a cell, at its centre. Putting another there releases the
 * first, taking one hands it over, and clearing releases what is left.
 */
#include "game/match3scene/board/CellElements.h"

#include <utility>

#include "game/match3scene/board/BoardView.h"

namespace game::match3scene {

M3GfxAnimation& CellElements::Put(const match3::BoardCell* cell, M3GfxAnimation& element) {
    if (Contains(cell)) Remove(cell);
    element.MoveTo(BoardView::GetCenterPosition(cell->Pos()));
    _elements[cell] = &element;
    return element;
}

M3GfxAnimation& CellElements::Take(const match3::BoardCell* cell) {
    M3GfxAnimation& element = At(cell);
    _elements.erase(cell);
    return element;
}

void CellElements::Clear() {
    // The map is emptied before the first release, so nothing here points to an element that has
    // gone back.
    for (auto& [cell, element] : std::exchange(_elements, {})) element->Release();
}

void PlayEffect(const match3::GridCell& cell, M3GfxAnimation& effect) {
    effect.MoveTo(BoardView::GetCenterPosition(cell));
    effect.PlayOnceAndRelease();
}

}  // namespace game::match3scene

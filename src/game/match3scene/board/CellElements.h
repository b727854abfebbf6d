#pragma once
#include "base/Ordered.h"
#include "game/match3scene/gfx/M3GfxObject.h"
#include "match3/core/BoardCell.h"

namespace game::match3scene {

// Something in each of some cells, in the middle: what is put into a cell takes the place of what was there. All of it
// goes back to its pools at the latest when this is cleared.
class CellElements {
public:
    M3GfxAnimation& Put(const match3::BoardCell* cell, M3GfxAnimation& element);
    bool Contains(const match3::BoardCell* cell) const { return _elements.contains(cell); }
    M3GfxAnimation& At(const match3::BoardCell* cell) const { return *_elements.at(cell); }
    // Gives the cell's element to the caller, who has to release it.
    M3GfxAnimation& Take(const match3::BoardCell* cell);
    void Remove(const match3::BoardCell* cell) { Take(cell).Release(); }
    void Clear();

private:
    OrderedMap<const match3::BoardCell*, M3GfxAnimation*> _elements;
};

// Plays once in the middle of a cell, and goes.
void PlayEffect(const match3::GridCell& cell, M3GfxAnimation& effect);

}  // namespace game::match3scene

#include "match3/mechs/colorbomb/ColorBombTrails.h"

#include <array>

#include "match3/core/BoardCell.h"
#include "match3/core/M3Randomizer.h"

namespace match3 {

static constexpr size_t FEW_TRAILS = 5, MANY_TRAILS = 29, GROUP_FLY_COUNT = 5;

int ColorBombTrailPace::GetFlyTime(size_t targetCount) const {
    if (targetCount > MANY_TRAILS) return minFlyTime;
    if (targetCount < FEW_TRAILS) return flyTime;
    return flyTime - static_cast<int>(targetCount) * flyTimeKoef / GROUP_FLY_COUNT;
}

// Top left, top right, bottom left, bottom right. Of the origin's own row and column the cells to the left and above
// count as top left, the others as bottom right.
static size_t GetQuadrant(const GridVector& fromOrigin) {
    const int row = fromOrigin.deltaRow, col = fromOrigin.deltaCol;
    if (row <= 0 && col <= 0) return 0;
    if (row < 0) return 1;
    return col < 0 ? 2 : 3;
}

void MakeColorBombTrails(const BoardCell* originCell, const CellList& targetCells, const ColorBombTrailPace& pace,
                         M3Randomizer& random, List<ColorBombTrailStruct>& trails) {
    std::array<CellList, 4> quadrants;
    for (BoardCell* cell : targetCells) quadrants[GetQuadrant(cell->Pos() - originCell->Pos())].push_back(cell);

    const int flyTime = pace.GetFlyTime(targetCells.size());
    trails.clear();
    for (int quadrant = random.GetInt(1, 4) - 1; trails.size() < targetCells.size(); quadrant = (quadrant + 1) % 4) {
        CellList& cells = quadrants[quadrant];
        if (cells.empty()) continue;
        const auto picked = cells.begin() + random.GetInt(static_cast<int>(cells.size()));
        const int delay = pace.flyTime + static_cast<int>(trails.size()) * (flyTime / 3);
        trails.push_back({*picked, static_cast<float>(flyTime), static_cast<float>(delay)});
        cells.erase(picked);
    }
}

}  // namespace match3

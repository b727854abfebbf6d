#pragma once
#include <vector>

#include "match3/core/BaseMech.h"
#include "match3/core/Grid.h"
#include "match3/core/List.h"

namespace match3 {

class Tile;

// Colours, at the end of loading, the tiles that the level makes without a colour: again and again until the board
// holds no match and offers a move.
class PainterMech : public BaseMech {
public:
    int TryPostLoad(BaseLevel* level) override;
    void Dispose() override;

    void OnTileCreated(Tile* tile);

private:
    // Tiles that are painted out of one list of colours.
    struct PaintJob {
        const BaseMech* ownerMech;  // the mech that gives the colours; null: the level's own colours
        std::vector<int> allowedColorIds;
        List<Tile*> tilesToPaint;
    };
    // Marked tiles that had one colour in the level file and share one now.
    struct ColorGroupInfo {
        int colorId;
        List<Tile*> tilesToPaint;
    };

    int Paint(BaseLevel* level);
    void MakePaintJobs(const std::vector<int>& levelColorIds);
    void MakeColorGroups(const std::vector<GridCell>& markedCells);
    void PaintOnce(const std::vector<int>& levelColorIds);

    List<Tile*> _tilesToPaint;
    std::vector<PaintJob> _paintJobs;  // the tiles to paint: first those that get the level's own colours
    std::vector<ColorGroupInfo> _colorGroupInfos;
};

}  // namespace match3

#pragma once

namespace match3 {

class Tile;

// One kind of tile that a generator may give.
class TileGenerationSource {
public:
    virtual ~TileGenerationSource() = default;
    virtual bool IsEnabled() const = 0;  // whether it may be chosen now
    virtual Tile* GetTile() = 0;         // a new one, not yet on the board
};

}  // namespace match3

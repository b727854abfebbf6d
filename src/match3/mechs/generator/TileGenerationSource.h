#pragma once

namespace match3 {

class Tile;

// One kind of tile that a generator may give.
class TileGenerationSource {
public:
    virtual ~TileGenerationSource() = default;
    virtual bool IsEnabled() const = 0;  // whether this kind of tile may be chosen now
    virtual Tile* GetTile() = 0;         // makes a new tile, which isn't on the board yet
};

}  // namespace match3

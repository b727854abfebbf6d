#pragma once
#include <vector>

#include "match3/core/List.h"

namespace match3 {

class GeneratorMech;
class Tile;
class TileGenerationSource;

// Chooses what comes out at one cell: its fixed first tiles, then whatever another mech wants out, and otherwise one of
// its variants by weight.
class Generator {
public:
    explicit Generator(GeneratorMech* mech) : _mech(mech) {}

    // A source that may be chosen by its weight; one with a weight of 0 or less is left out.
    void AddVariant(TileGenerationSource* tileSource, float weight);
    void ClearVariants() { _variants.clear(); }
    void SetStartTiles(std::vector<TileGenerationSource*> sources) { _startTileSources = std::move(sources); }

    Tile* GenerateTile();

    size_t nextStartTileIndex = 0;

private:
    struct Variant {
        TileGenerationSource* tileSource;
        float weight;
    };
    TileGenerationSource* SelectByWeight() const;

    GeneratorMech* _mech;
    List<Variant> _variants;
    std::vector<TileGenerationSource*> _startTileSources;
};

}  // namespace match3

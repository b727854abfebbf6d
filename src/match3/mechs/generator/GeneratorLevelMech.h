#pragma once
#include <utility>
#include <vector>

#include "match3/core/Grid.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"
#include "match3/core/Tile.h"

namespace match3 {

class GeneratorLevelMech : public BaseLevelMech {
public:
    struct GenerationVariant {
        match3::TileVariant TileVariant;
        float UsualWeight;
    };
    struct CustomGenerator {
        GridCell Pos;
        std::vector<TileVariant> StartTiles;  // tiles that the generator gives before all others, in this order
        std::vector<std::pair<TileVariant, float>>
            CustomWeights;  // weights for this generator in place of the usual ones; the last one of a kind counts
        float GetWeight(const GenerationVariant& variant) const;
    };
    std::vector<int> GeneratableColorIds;  // the colours of tiles that generators give
    std::vector<GenerationVariant> GenerationVariants;
    std::vector<GridCell> UsualGeneratorPoses;
    std::vector<CustomGenerator> CustomGenerators;
};

std::vector<BlockVersion> GeneratorBlocks();

}  // namespace match3

/*
 * Turns the generator block of a level file into the plain data that GeneratorMech loads. The
 * entry structs mirror the block's short field names, and Import copies them over, resolving cell
 * numbers through the area. Usual and custom generators share one list of variants; a custom one
 * adds its first tiles and its own weights.
 */
#include "match3/mechs/generator/GeneratorLevelMech.h"

#include "match3/core/LevelImporter.h"

namespace match3 {

namespace {

struct VariantEntry {
    int m = 0, t = 0;
    FIELDS(m, t)
    TileVariant Variant() const { return {m, t}; }
};

struct WeightEntry {
    VariantEntry tile;
    float w = 0;
    FIELDS(tile, w)
};

struct GeneratorBlock {
    struct Custom {
        int pos = 0;
        std::vector<WeightEntry> variants;
        std::vector<VariantEntry> startTiles;
        FIELDS(pos, variants, startTiles)
    };
    std::vector<int> colors;
    std::vector<WeightEntry> variants;
    std::vector<int> usuals;
    std::vector<Custom> customs;
    FIELDS(colors, variants, usuals, customs)

    void Import(GeneratorLevelMech& data, const BlockArea& area) const {
        for (int color : colors)
            if (!M3::FindColorById(color)) area.Refuse(fmt::format("there is no colour {}", color));
        data.GeneratableColorIds = colors;
        for (const WeightEntry& entry : variants) data.GenerationVariants.push_back({entry.tile.Variant(), entry.w});
        data.UsualGeneratorPoses = area.Cells(usuals);
        for (const Custom& custom : customs) {
            auto& generator = data.CustomGenerators.emplace_back();
            generator.Pos = area.Cell(custom.pos);
            for (const VariantEntry& tile : custom.startTiles) generator.StartTiles.push_back(tile.Variant());
            for (const WeightEntry& entry : custom.variants)
                generator.CustomWeights.emplace_back(entry.tile.Variant(), entry.w);
        }
    }
};

}  // namespace

// A custom weight replaces the usual one and isn't combined with it: with a usual weight of 2 and
// custom entries of 5 and then 0 for the same tile, the result is 0. Custom weights for a tile
// that isn't among the level's variants have no effect, because GeneratorMech asks only for listed
// variants.
float GeneratorLevelMech::CustomGenerator::GetWeight(const GenerationVariant& variant) const {
    float weight = variant.UsualWeight;
    for (auto& [tile, custom] : CustomWeights)
        if (tile == variant.TileVariant) weight = custom;
    return weight;
}

std::vector<BlockVersion> GeneratorBlocks() {
    return {{1, BlockImporterOf<GeneratorBlock, GeneratorLevelMech>::Create}};
}

}  // namespace match3

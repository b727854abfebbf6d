/*
 * Gives the next tile from the start sources in their order, then from the legacy mode if that
 * yields one, and otherwise by a weighted draw among the enabled variants.
 */
#include "match3/mechs/generator/Generator.h"

#include <stdexcept>

#include "match3/core/MechApi.h"
#include "match3/mechs/generator/GeneratorMech.h"
#include "match3/mechs/generator/TileGenerationSource.h"

namespace match3 {

void Generator::AddVariant(TileGenerationSource* tileSource, float weight) {
    // Variants with next to no weight are left out, so they can't become the fallback in
    // SelectByWeight either.
    if (weight >= 0.000001f) _variants.push_back({tileSource, weight});
}

Tile* Generator::GenerateTile() {
    if (nextStartTileIndex < _startTileSources.size()) return _startTileSources[nextStartTileIndex++]->GetTile();
    if (Tile* tile = _mech->TryGenerateTileInLegacyMode()) return tile;
    return SelectByWeight()->GetTile();
}

TileGenerationSource* Generator::SelectByWeight() const {
    float total = 0;
    for (const Variant& variant : _variants)
        if (variant.tileSource->IsEnabled()) total += variant.weight;
    // With weights 1 and 3, a draw of 0.5 picks the first; 2.5 is reduced to 1.5 and picks the
    // second.
    float rest = _mech->api->Random().GetFloat(0, total);
    TileGenerationSource* last = nullptr;  // rounding may leave a rest that no weight covers
    for (const Variant& variant : _variants) {
        if (!variant.tileSource->IsEnabled()) continue;
        if (rest < variant.weight) return variant.tileSource;
        rest -= variant.weight;
        last = variant.tileSource;
    }
    // Null only if no variant was enabled.
    if (!last) throw std::runtime_error("Selection by weight failed!");
    return last;
}

}  // namespace match3

/*
 * Builds the generators of a level and feeds the tiles they make to gravity. Load fills the map
 * and the cell lists through CreateGenerator, so it must run before Start, which gives each active
 * generator its first try. Later tries come from the reaction to cells that may have become able
 * to take a tile.
 */
#include "match3/mechs/generator/GeneratorMech.h"

#include <fmt/core.h>
#include <algorithm>

#include <stdexcept>

#include "match3/core/BoardCell.h"
#include "match3/core/M3.h"
#include "match3/core/MechApi.h"
#include "match3/core/Tile.h"
#include "match3/mechs/generator/GeneratorLevelMech.h"
#include "match3/mechs/gravity/GravityMech.h"
#include "match3/mechs/simpletile/SimpleTileMech.h"

namespace match3 {

void GeneratorMech::Load(BaseLevel* level) {
    _legacyTileGenerateMechs = api->GetMechsOfType<ILegacyTileGenerateMech>();
    // Stable, so mechs with an equal order keep the order in which the api gave them.
    std::stable_sort(_legacyTileGenerateMechs.begin(), _legacyTileGenerateMechs.end(), [](auto* left, auto* right) {
        return left->LegacyModeGenerationOrder() < right->LegacyModeGenerationOrder();
    });
    const auto* data = level->GetMech<GeneratorLevelMech>();
    generatableColorIds = data->GeneratableColorIds;
    // Runs parallel to GenerationVariants: sources[i] belongs to variant i, and both loops below
    // pair them by index.
    std::vector<TileGenerationSource*> sources;
    for (auto& variant : data->GenerationVariants) sources.push_back(FindSource(variant.TileVariant));
    for (const GridCell& pos : data->UsualGeneratorPoses) {
        Generator& generator = CreateGenerator(pos);
        for (size_t i = 0; i < sources.size(); ++i)
            generator.AddVariant(sources[i], data->GenerationVariants[i].UsualWeight);
    }
    // Custom generators come after the usual ones, so a cell in both lists ends up with the custom
    // one.
    for (auto& custom : data->CustomGenerators) {
        Generator& generator = CreateGenerator(custom.Pos);
        for (size_t i = 0; i < sources.size(); ++i)
            generator.AddVariant(sources[i], custom.GetWeight(data->GenerationVariants[i]));
        std::vector<TileGenerationSource*> startTiles;
        for (const TileVariant& tile : custom.StartTiles) startTiles.push_back(FindSource(tile));
        generator.SetStartTiles(std::move(startTiles));
    }
}

// The parent mech's id picks the provider and the sub id picks its kind of tile. An id without a
// provider throws, which ends Load.
TileGenerationSource* GeneratorMech::FindSource(const TileVariant& variant) const {
    auto* mech = api->FindMech<ITileGenerationSourceProvideMech>(variant.ParentMechId);
    if (!mech) throw std::runtime_error(fmt::format("Suitable mech is not found for id: {}", variant.ParentMechId));
    return mech->GetTileGenerationSource(variant.SubId);
}

Generator& GeneratorMech::CreateGenerator(const GridCell& pos) {
    BoardCell* cell = api->GetBoardCell(pos);
    cellsWithGenerator.push_back(cell);
    // Must be asked before the map is indexed below, since that adds the entry and the cell would
    // then look like a repeat.
    if (!_generatorsByPos.contains(pos)) cellsWithActiveGenerator.push_back(cell);
    auto& generator = _generatorsByPos[pos];  // of a cell that is listed twice the last one counts
    generator = std::make_unique<Generator>(this);
    return *generator;
}

void GeneratorMech::Start() {
    for (BoardCell* cell : cellsWithActiveGenerator) TryGenerateForCell(cell);
}

Generator* GeneratorMech::GetActiveGenerator(const GridCell& pos) const {
    const auto* generator = _generatorsByPos.Get(pos);
    return generator ? generator->get() : nullptr;
}

void GeneratorMech::TryGenerateForCell(BoardCell* toCell) {
    Generator* generator = GetActiveGenerator(toCell->Pos());
    // StartOuterMoveProcess makes no check of its own, so the check has to be made here.
    // GravityMech answers no while another tile is falling towards the cell.
    if (!generator || !api->AllowsFixTilesInCell(toCell)) return;
    Tile* tile = generator->GenerateTile();
    tile->Move(toCell->Pos().UpCell());
    api->AddTileOnBoard(tile);
    if (listener) listener->OnGeneratorAddedTileOnBoard(tile);
    api->GravityMech->StartOuterMoveProcess(tile, toCell);
}

// The first mech that gives a tile wins and the rest aren't asked; null if none gives one.
Tile* GeneratorMech::TryGenerateTileInLegacyMode() {
    for (auto* mech : _legacyTileGenerateMechs)
        if (Tile* tile = mech->TryGenerateTileInLegacyMode()) return tile;
    return nullptr;
}

void GeneratorMech::SetAllGeneratorsAsSimpleAllColor() {
    for (auto& [pos, generator] : _generatorsByPos) {
        // Only the variants are replaced. The fixed first tiles and the place reached among them
        // stay as they were.
        generator->ClearVariants();
        for (int color : M3::ColorIds()) generator->AddVariant(api->SimpleTileMech->GetTileGenerationSource(color), 1);
    }
}

bool GeneratorMech::AllowsSandGrowth(BoardCell* toCell) { return !_generatorsByPos.contains(toCell->Pos()); }

// ---- Undo. A fixed first tile that a turn has brought comes again once the turn is taken back: a goal may need it.

struct GeneratorMech::StateData : MechState {
    // Holds no positions: the n-th index belongs to the n-th generator in the map's order. That
    // works because generators are created only in Load.
    List<size_t> nextStartTileIndexes;
};

std::unique_ptr<MechState> GeneratorMech::SaveState(ISaveStateHelper&) {
    auto state = std::make_unique<StateData>();
    for (auto& [pos, generator] : _generatorsByPos)
        state->nextStartTileIndexes.push_back(generator->nextStartTileIndex);
    return state;
}

void GeneratorMech::LoadState(const MechState& state, ILoadStateHelper&) {
    auto index = static_cast<const StateData&>(state).nextStartTileIndexes.begin();
    for (auto& [pos, generator] : _generatorsByPos) generator->nextStartTileIndex = *index++;
}

}  // namespace match3

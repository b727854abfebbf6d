/*
 * Draws pauses and colours from the api's random source, so every draw here also shifts what later
 * draws give.
 */
#include "match3/mechs/element/TileSupply.h"

#include "match3/core/MechApi.h"
#include "match3/mechs/generator/GeneratorMech.h"

namespace match3 {

void GenerationRhythm::Start(MechApi* api, int longestPause) {
    _longestPause = longestPause;
    DrawPause(api);
}

// A draw of 3 makes IsDue true after three calls of ReactOnTurn; the least pause is one turn.
void GenerationRhythm::DrawPause(MechApi* api) { _turnsLeft = api->Random().GetInt(1, _longestPause); }

void ColorSupply::Add(int colorId, int count) {
    for (int i = 0; i < count; ++i) _colorIds.push_back(colorId);
}

void ColorSupply::AddAny(MechApi* api, int count) {
    for (int i = 0; i < count; ++i)
        _colorIds.push_back(api->Random().ChooseFromList(api->GeneratorMech->generatableColorIds));
}

void ColorSupply::Shuffle(MechApi* api) { api->Random().ShuffleList(_colorIds); }

}  // namespace match3

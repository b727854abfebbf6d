#pragma once
#include "match3/core/List.h"

namespace match3 {

class MechApi;

// In old levels some elements also come in a rhythm of their own: one every few turns, with a pause that is drawn anew
// each time.
class GenerationRhythm {
public:
    void Start(MechApi* api, int longestPause);  // begins to count turns; until then no element comes
    void ReactOnTurn() { --_turnsLeft; }
    bool IsDue() const { return _longestPause > 0 && _turnsLeft <= 0; }
    void DrawPause(MechApi* api);

private:
    int _longestPause = 0, _turnsLeft = 0;
};

// The colours of the tiles that the goals still need, in the order in which they come.
class ColorSupply {
public:
    void Add(int colorId, int count);
    void AddAny(MechApi* api, int count);  // adds so many random colours of the level
    void Shuffle(MechApi* api);
    bool IsEmpty() const { return _next == _colorIds.size(); }
    int Take() { return _colorIds[_next++]; }

private:
    List<int> _colorIds;
    size_t _next = 0;
};

}  // namespace match3

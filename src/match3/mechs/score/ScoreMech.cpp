/*
 * Adds up the events of a round. Every increment runs through one method, which changes the count
 * first and tells the listener after it, so the listener can read the new value.
 */
#include "match3/mechs/score/ScoreMech.h"

#include "match3/core/MechId.h"

namespace match3 {

struct ScoreMech::StateData : MechState {
    explicit StateData(const Counts& saved) : counts(saved) {}
    Counts counts;
};

void ScoreMech::Increment(int& count, int delta) {
    count += delta;
    if (listener) listener->OnScoreCountsChanged();
}

void ScoreMech::IncrementBoostTileCount(int boostTileMechId) {
    if (boostTileMechId == MechId::LINE) Increment(counts.line);
    if (boostTileMechId == MechId::BOMB) Increment(counts.bomb);
    if (boostTileMechId == MechId::COLOR_BOMB) Increment(counts.colorBomb);
}

void ScoreMech::IncrementComboCount(int comboMechId) {
    if (comboMechId == 2) Increment(counts.lineAndBomb);
    if (comboMechId == 3) Increment(counts.lineAndColorBomb);
    if (comboMechId == 5) Increment(counts.bombAndColorBomb);
}

std::unique_ptr<MechState> ScoreMech::SaveState(ISaveStateHelper&) { return std::make_unique<StateData>(counts); }

// Puts all counts back at once, without a call to the listener. The cast is unchecked: the state
// must be one that SaveState made.
void ScoreMech::LoadState(const MechState& state, ILoadStateHelper&) {
    counts = static_cast<const StateData&>(state).counts;
}

}  // namespace match3

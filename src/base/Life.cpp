#include "base/Life.h"

#include <vector>

namespace {
struct Slots {
    std::vector<uint32_t> turns;  // of each slot: the turn that lives there now, or 0
    std::vector<uint32_t> free;
    uint32_t lastTurn = 0;
};
// Never destroyed: statics of other files may end their lives after this file's would be gone.
Slots& slots = *new Slots;
}  // namespace

Life::Life() {
    if (slots.free.empty()) {
        slots.free.push_back(static_cast<uint32_t>(slots.turns.size()));
        slots.turns.push_back(0);
    }
    _id.slot = slots.free.back();
    slots.free.pop_back();
    if (++slots.lastTurn == 0) slots.lastTurn = 1;
    _id.turn = slots.turns[_id.slot] = slots.lastTurn;
}

void Life::End() {
    if (!Alive(_id)) return;
    slots.turns[_id.slot] = 0;
    slots.free.push_back(_id.slot);
}

bool Life::Alive(Id id) { return id.turn != 0 && slots.turns[id.slot] == id.turn; }

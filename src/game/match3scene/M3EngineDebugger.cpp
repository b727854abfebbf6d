/*
 * Lets a developer steer the running level by keyboard. Each update compares the keys with a
 * table, whose entries restart the level, change the pace of time or send debug actions to the
 * board; digits without shift recolour the tile under the pointer. Start installs the handler, and
 * EndRound exchanges it for one that knows the round is decided.
 */
#include "game/match3scene/M3EngineDebugger.h"

#include <array>

#include "core/Juggler.h"
#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/canvas/InputField.h"
#include "engine/motion/Frame.h"
#include "game/match3scene/DebugTiles.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"
#include "game/match3scene/mechs/input/BoardPointer.h"
#include "match3/core/MechId.h"
#include "match3/mechs/boost/BoostId.h"
#include "match3/mechs/input/InputActions.h"

namespace game::match3scene {
namespace {

using engine::Key;
constexpr Key RightControl{0x400000E4}, RightShift{0x400000E5};
using match3::GridOrient, match3::InputActionId, match3::MechId;

const engine::Input& Keys() { return engine::Frame::Instance().input; }

match3::GridCell CellUnderPointer() { return CellAt(MainPointer().position); }

void Restart() {
    Match3Scene& scene = *Match3Scene::Instance();
    // With control held the level restarts with a random number from 1 to 2147483645, never 0;
    // otherwise without an argument.
    if (Keys().IsDown(Key::LeftControl) || Keys().IsDown(RightControl))
        scene.RestartLevelForDebug(1 + engine::random::Below(2147483645));
    else
        scene.RestartLevelForDebug();
}

void ChangePace(float pace) {
    auto& clock = engine::Clock::Instance();
    // Works as a switch: from normal pace to the given one, and from any other back to 1. So after
    // slowing down to 0.2, the key for 4 first restores 1.
    clock.SetScale(clock.Scale() == 1 ? pace : 1);
}

// The id is a template argument because the table holds plain function pointers, which can't carry
// a value.
template <int Id>
void Trigger() {
    TryTriggerForDebug(std::make_shared<match3::PlainAction>(Id));
}

void Hit() { TryTriggerForDebug(std::make_shared<match3::CellAction>(InputActionId::DbgHit, CellUnderPointer())); }

void Recolor(size_t place) {
    // There may be fewer colours than digits; a digit beyond them does nothing.
    if (const auto& colors = match3::M3::ColorIds(); place < colors.size())
        TryTriggerForDebug(std::make_shared<match3::DbgChangeTileColorAction>(CellUnderPointer(), colors[place]));
}

template <int Id>
void Replace() {
    TryReplaceTileForDebug(CellUnderPointer(), Id);
}

enum class Shift { Any, Up, Down };

struct DebugKey {
    Key key;
    Shift shift;
    // Entries without this also work while tiles move or the level is being put away.
    bool needsRest;  // of the board
    void (*act)();
};

// The first that fits counts.
constexpr auto DebugKeys = std::to_array<DebugKey>({
    {Key('r'), Shift::Any, false, Restart},
    {Key::Space, Shift::Up, false, [] { ChangePace(0.2f); }},
    {Key::Space, Shift::Down, false, [] { ChangePace(4); }},
    {Key('q'), Shift::Down, true, [] { LevelRoundView::Instance()->Hints().ForceHintForDebug(); }},
    {Key('t'), Shift::Up, true, Trigger<InputActionId::DbgEmptyTurn>},
    {Key('h'), Shift::Up, true, Hit},
    {Key('s'), Shift::Down, true, Trigger<InputActionId::DbgShuffle>},
    {Key('1'), Shift::Down, true, [] { TryReplaceTileForDebug(CellUnderPointer(), MechId::LINE, GridOrient::HOR); }},
    {Key('2'), Shift::Down, true, [] { TryReplaceTileForDebug(CellUnderPointer(), MechId::LINE, GridOrient::VER); }},
    {Key('3'), Shift::Down, true, Replace<MechId::BOMB>},
    {Key('4'), Shift::Down, true, Replace<MechId::COLOR_BOMB>},
    {Key('0'), Shift::Down, true, Replace<MechId::SIMPLE_TILE>},
});

// Once the round is decided its board is left alone, but not time.
void Update(bool isDecided) {
    // While text is being typed, its letters and digits mustn't act on the board.
    if (engine::InputField::TakesKeys()) return;
    const bool isShifted = Keys().IsDown(Key::LeftShift) || Keys().IsDown(RightShift);
    const auto* boosters = BoostMechView::CurrentInstance();  // null once the level has been put away
    // The order matters: with the boosters gone, neither their current boost nor the round is
    // asked for anything.
    const bool rests = !isDecided && boosters &&
                       boosters->CurrentBoostID() != match3::BoostId::PAW &&  // it may hold a tile
                       Match3Scene::Instance()->LevelRound()->MechApi()->SystemIsStable();
    for (const DebugKey& one : DebugKeys) {
        // Restart is left out here as well, though it needs no rest.
        if (isDecided && one.key != Key::Space) continue;
        // With shift held, an entry for Up doesn't fit and one for Down does, so 0.2 and 4 can
        // share the space bar.
        const bool fits = one.shift == Shift::Any || (one.shift == Shift::Down) == isShifted;
        // At most one entry acts per update, and it ends the search.
        if (fits && (rests || !one.needsRest) && Keys().WentDown(one.key)) return one.act();
    }
    // Digits with shift belong to the table, where they replace tiles.
    if (isShifted || !rests) return;
    // Digit 1 takes the first colour, at index 0, and 9 the one at index 8.
    for (int digit = 1; digit <= 9; ++digit)
        if (Keys().WentDown(Key('0' + digit))) return Recolor(static_cast<size_t>(digit) - 1);
}

}  // namespace

void M3EngineDebugger::Start() {
    _update = core::Juggler::AddUpdateHandler([] { Update(false); });
}
void M3EngineDebugger::EndRound() {
    // A debugger that was never started stays without a handler.
    if (_update) _update = core::Juggler::AddUpdateHandler([] { Update(true); });
}

}  // namespace game::match3scene

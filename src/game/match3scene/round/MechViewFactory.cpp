/*
 * Chooses the view class for a mech by its id, makes the view and binds the mech to it.
 * LevelRoundView::Load calls this once for each mech of a round and keeps the results in that
 * order. There are three outcomes: a bound view, null for a mech that works unseen, and an
 * exception for an id the switch doesn't know. A new mech therefore needs a case here even if it
 * shows nothing, or the first level that has it fails to load.
 */
#include "game/match3scene/round/MechViewFactory.h"

#include "game/match3scene/mechs/board/BoardMechView.h"
#include "game/match3scene/mechs/bomb/BombMechView.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"
#include "game/match3scene/mechs/bubble/BubbleMechView.h"
#include "game/match3scene/mechs/catbomb/CatBombMechView.h"
#include "game/match3scene/mechs/chain/ChainMechView.h"
#include "game/match3scene/mechs/chameleon/ChameleonMechView.h"
#include "game/match3scene/mechs/chest/ChestMechView.h"
#include "game/match3scene/mechs/coin/CoinMechView.h"
#include "game/match3scene/mechs/colorbomb/ColorBombMechView.h"
#include "game/match3scene/mechs/combo/ComboMechView.h"
#include "game/match3scene/mechs/dirt/DirtMechView.h"
#include "game/match3scene/mechs/footing/FootingMechView.h"
#include "game/match3scene/mechs/generator/GeneratorMechView.h"
#include "game/match3scene/mechs/goal/GoalMechView.h"
#include "game/match3scene/mechs/gravity/GravityMechView.h"
#include "game/match3scene/mechs/input/InputMechView.h"
#include "game/match3scene/mechs/line/LineMechView.h"
#include "game/match3scene/mechs/magictime/MagicTimeMechView.h"
#include "game/match3scene/mechs/match/MatchMechView.h"
#include "game/match3scene/mechs/mouse/MouseMechView.h"
#include "game/match3scene/mechs/mummy/MummyMechView.h"
#include "game/match3scene/mechs/owl/OwlMechView.h"
#include "game/match3scene/mechs/portal/PortalMechView.h"
#include "game/match3scene/mechs/praise/PraiseMechView.h"
#include "game/match3scene/mechs/rotator/RotatorMechView.h"
#include "game/match3scene/mechs/rune/RuneMechView.h"
#include "game/match3scene/mechs/sand/SandMechView.h"
#include "game/match3scene/mechs/shell/ShellMechView.h"
#include "game/match3scene/mechs/shuffle/ShuffleMechView.h"
#include "game/match3scene/mechs/simpletile/SimpleTileMechView.h"
#include "game/match3scene/mechs/snitch/SnitchMechView.h"
#include "game/match3scene/mechs/startboost/StartBoostMechView.h"
#include "game/match3scene/mechs/swap/SwapMechView.h"
#include "game/match3scene/mechs/tablet/TabletMechView.h"
#include "game/match3scene/mechs/timerbomb/TimerBombMechView.h"
#include "game/match3scene/mechs/turn/TurnMechView.h"
#include "game/match3scene/mechs/tutorial/TutorialMechView.h"
#include "match3/core/MechId.h"

namespace game::match3scene {
namespace {

// Returns the view still unbound: its Mech() is null until CreateMechView calls SetMech, so
// nothing may load it before that.
std::unique_ptr<BaseMechView> Create(int mechId) {
    using match3::MechId;
    // The id alone decides, so each case must name the view whose mech type matches that id; a
    // mismatch compiles and shows up only in SetMech.
    switch (mechId) {
        case MechId::BOARD: return std::make_unique<BoardMechView>();
        // One of the two views that LevelRoundView::CheckInputGate looks up by class, to open or
        // close the board to the player.
        case MechId::INPUT: return std::make_unique<InputMechView>();
        case MechId::GRAVITY: return std::make_unique<GravityMechView>();
        case MechId::SWAP: return std::make_unique<SwapMechView>();
        case MechId::GOAL: return std::make_unique<GoalMechView>();
        // Handles undo itself and only refreshes the turn count, so it isn't cleared and loaded
        // again as views are by default.
        case MechId::TURN: return std::make_unique<TurnMechView>();
        case MechId::MAGIC_TIME: return std::make_unique<MagicTimeMechView>();
        case MechId::PRAISE: return std::make_unique<PraiseMechView>();
        case MechId::GENERATOR: return std::make_unique<GeneratorMechView>();
        case MechId::MATCH: return std::make_unique<MatchMechView>();
        case MechId::SHUFFLE: return std::make_unique<ShuffleMechView>();
        case MechId::SIMPLE_TILE: return std::make_unique<SimpleTileMechView>();
        case MechId::LINE: return std::make_unique<LineMechView>();
        case MechId::BOMB: return std::make_unique<BombMechView>();
        case MechId::COLOR_BOMB: return std::make_unique<ColorBombMechView>();
        case MechId::COIN: return std::make_unique<CoinMechView>();
        case MechId::CAT_BOMB: return std::make_unique<CatBombMechView>();
        case MechId::COMBO: return std::make_unique<ComboMechView>();
        case MechId::RUNE: return std::make_unique<RuneMechView>();
        case MechId::CHAIN: return std::make_unique<ChainMechView>();
        case MechId::SHELL: return std::make_unique<ShellMechView>();
        // Relies on the default undo handling, which clears it and loads it again from the mech's
        // state.
        case MechId::TABLET: return std::make_unique<TabletMechView>();
        case MechId::OWL: return std::make_unique<OwlMechView>();
        case MechId::ROTATOR: return std::make_unique<RotatorMechView>();
        case MechId::PORTAL: return std::make_unique<PortalMechView>();
        case MechId::DIRT: return std::make_unique<DirtMechView>();
        case MechId::CHEST: return std::make_unique<ChestMechView>();
        case MechId::SAND: return std::make_unique<SandMechView>();
        case MechId::BUBBLE: return std::make_unique<BubbleMechView>();
        case MechId::FOOTING: return std::make_unique<FootingMechView>();
        case MechId::CHAMELEON: return std::make_unique<ChameleonMechView>();
        case MechId::MOUSE: return std::make_unique<MouseMechView>();
        case MechId::MUMMY: return std::make_unique<MummyMechView>();
        case MechId::SNITCH: return std::make_unique<SnitchMechView>();
        // Also implements IGoalFlyingTileMechView, so a search by that interface with
        // GetMechViewsOfType finds it among the round's views.
        case MechId::TIMER_BOMB: return std::make_unique<TimerBombMechView>();
        // The other view behind the input gate. A round without this mech has no such view, and
        // the gate then passes over it.
        case MechId::TUTORIAL: return std::make_unique<TutorialMechView>();
        // HintController puts its hint off while the current instance of this class reports a
        // boost id other than 0.
        case MechId::BOOST: return std::make_unique<BoostMechView>();
        case MechId::START_BOOST: return std::make_unique<StartBoostMechView>();
        // They do their work unseen; block tiles are shown by their tile views alone.
        case MechId::NONE:
        // Each id is listed rather than left to the default, so that a mech without a view is a
        // stated choice and a forgotten one still throws.
        case MechId::NEARBY_POS_ACTION:
        case MechId::FINISH:
        case MechId::HIT:
        case MechId::SPAWN:
        case MechId::PAINTER:
        case MechId::SCORE:
        case MechId::SECONDARY_BLOW:
        case MechId::BLOCK_TILE: return nullptr;
        // The exception leaves LevelRoundView::Load halfway, with the views made so far in its
        // list. Clear then calls PerformClear on them although PerformLoad never ran, so a view's
        // PerformClear has to work without it.
        default: throw std::logic_error("Unknown mechId: " + std::to_string(mechId));
    }
}

}  // namespace

std::unique_ptr<BaseMechView> CreateMechView(match3::BaseMech* mech) {
    // The mech must not be null, as its id is read at once.
    auto view = Create(mech->Id());
    // SetMech casts to the view's own mech class and throws std::bad_cast if the object is of
    // another one; the unique_ptr then frees the view. The mech itself is only pointed to, so it
    // has to outlive the view.
    if (view) view->SetMech(mech);
    return view;
}

}  // namespace game::match3scene

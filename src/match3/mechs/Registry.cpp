/*
 * Builds the table that ties a mech's id and name to its policies, its factories and the importers
 * of its level blocks. The rows name instances of Make and MakeData without calling them, so
 * building the table creates no mech and no level data; whoever holds a row calls them later. The
 * functions for blocks, such as BombBlocks(), do run while the table is built, and their results
 * are stored in the row. A new mech needs its header here and a row at a well-chosen place, since
 * the order of the rows has an effect on play.
 */
#include "match3/mechs/Registry.h"

#include "match3/core/Level.h"
#include "match3/core/LevelImporter.h"
#include "match3/core/MechId.h"
#include "match3/mechs/blocktile/BlockTileMech.h"
#include "match3/mechs/board/BoardLevelMech.h"
#include "match3/mechs/board/BoardMech.h"
#include "match3/mechs/bomb/BombLevelMech.h"
#include "match3/mechs/bomb/BombMech.h"
#include "match3/mechs/boost/BoostLevelMech.h"
#include "match3/mechs/boost/BoostMech.h"
#include "match3/mechs/bubble/BubbleMech.h"
#include "match3/mechs/catbomb/CatBombLevelMech.h"
#include "match3/mechs/catbomb/CatBombMech.h"
#include "match3/mechs/chain/ChainMech.h"
#include "match3/mechs/chameleon/ChameleonMech.h"
#include "match3/mechs/chest/ChestMech.h"
#include "match3/mechs/coin/CoinLevelMech.h"
#include "match3/mechs/coin/CoinMech.h"
#include "match3/mechs/colorbomb/ColorBombLevelMech.h"
#include "match3/mechs/colorbomb/ColorBombMech.h"
#include "match3/mechs/combo/ComboMech.h"
#include "match3/mechs/dirt/DirtMech.h"
#include "match3/mechs/finish/FinishMech.h"
#include "match3/mechs/footing/FootingMech.h"
#include "match3/mechs/generator/GeneratorLevelMech.h"
#include "match3/mechs/generator/GeneratorMech.h"
#include "match3/mechs/goal/GoalLevelMech.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/gravity/GravityMech.h"
#include "match3/mechs/hit/HitMech.h"
#include "match3/mechs/input/InputMech.h"
#include "match3/mechs/line/LineLevelMech.h"
#include "match3/mechs/line/LineMech.h"
#include "match3/mechs/magictime/MagicTimeMech.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/mouse/MouseMech.h"
#include "match3/mechs/mummy/MummyMech.h"
#include "match3/mechs/nearbypos/NearbyPosActionMech.h"
#include "match3/mechs/owl/OwlMech.h"
#include "match3/mechs/painter/PainterLevelMech.h"
#include "match3/mechs/painter/PainterMech.h"
#include "match3/mechs/portal/PortalMech.h"
#include "match3/mechs/praise/PraiseMech.h"
#include "match3/mechs/rotator/RotatorMech.h"
#include "match3/mechs/rune/RuneMech.h"
#include "match3/mechs/sand/SandMech.h"
#include "match3/mechs/score/ScoreMech.h"
#include "match3/mechs/secondaryblow/SecondaryBlowMech.h"
#include "match3/mechs/shell/ShellMech.h"
#include "match3/mechs/shuffle/ShuffleMech.h"
#include "match3/mechs/simpletile/SimpleTileLevelMech.h"
#include "match3/mechs/simpletile/SimpleTileMech.h"
#include "match3/mechs/snitch/SnitchMech.h"
#include "match3/mechs/spawn/SpawnMech.h"
#include "match3/mechs/startboost/StartBoostLevelMech.h"
#include "match3/mechs/startboost/StartBoostMech.h"
#include "match3/mechs/swap/SwapMech.h"
#include "match3/mechs/tablet/TabletMech.h"
#include "match3/mechs/timerbomb/TimerBombMech.h"
#include "match3/mechs/turn/TurnLevelMech.h"
#include "match3/mechs/turn/TurnMech.h"
#include "match3/mechs/tutorial/TutorialLevelMech.h"
#include "match3/mechs/tutorial/TutorialMech.h"

namespace match3 {

namespace {

// Returns the base pointer rather than a pointer to Mech, so that all instances share one
// signature and can stand in the same column of the table. Mech must derive from BaseMech and be
// constructible without arguments; what it needs from the level has to reach it later, as
// BlockTileMech gets its data in Load. The caller owns the new mech and destroys it through the
// base class.
template <class Mech>
std::unique_ptr<BaseMech> Make() {
    return std::make_unique<Mech>();
}
// Does the same for the level data of a mech, the object that block importers fill and that the
// mech reads when it loads. BlockTileLevelMech, for example, starts out default-constructed and
// gets its tiles and limits from the import.
template <class LevelMech>
std::unique_ptr<BaseLevelMech> MakeData() {
    return std::make_unique<LevelMech>();
}

}  // namespace

// Makes a new vector on each call, with the lists of block versions built anew, so a caller that
// needs the table often should keep the result. The position of a row is part of the rules: mechs
// that play the same role are asked in this order. Of two mechs with a common role, bubble would
// be asked before chain, because its row stands higher.
std::vector<MechDescriptor> AllMechDescriptors() {
    // Whether the mech takes part in all levels or just in those that call for it. In this table
    // the optional mechs all import with the data policy: their level data is what brings them in,
    // so an optional row needs MakeData and blocks too.
    constexpr auto always = InLevelIncludingPolicy::Always, optional = InLevelIncludingPolicy::Optional;
    // How level data is imported. Rows with never end after Make, as they have neither a level
    // data class nor blocks. Rows with maybe belong to mechs that are in the level anyway, such as
    // bomb or line, and for which a level may bring data or not. Rows with data name both a
    // MakeData and a block function; board, goal, generator and turn combine this with always.
    constexpr auto never = LevelDataImportingPolicy::Never, maybe = LevelDataImportingPolicy::Optional,
                   data = LevelDataImportingPolicy::Always;
    // The rows are not sorted by name: hit stands between cat-bomb and chain, and magicTime comes
    // last, after tutorial. Sorting or regrouping them would change who answers first, and with it
    // how a round runs, so move a row only with that in mind. Check three things in a new row: the
    // id and the name belong to the same mech, Make and MakeData name classes of that mech, and
    // the policy fits the columns that follow. The compiler notices none of these mix-ups, since
    // the factories of all mechs have the same type.
    return {
        {MechId::BOARD, "board", always, data, Make<BoardMech>, MakeData<BoardLevelMech>, BoardBlocks()},
        {MechId::BOMB, "bomb", always, maybe, Make<BombMech>, MakeData<BombLevelMech>, BombBlocks()},
        {MechId::BOOST, "boost", always, maybe, Make<BoostMech>, MakeData<BoostLevelMech>, BoostBlocks()},
        {MechId::BUBBLE, "bubble", optional, data, Make<BubbleMech>, MakeData<BubbleLevelMech>, BubbleBlocks()},
        {MechId::CAT_BOMB, "cat-bomb", always, maybe, Make<CatBombMech>, MakeData<CatBombLevelMech>, CatBombBlocks()},
        {MechId::HIT, "hit", always, never, Make<HitMech>},
        {MechId::CHAIN, "chain", optional, data, Make<ChainMech>, MakeData<ChainLevelMech>, ChainBlocks()},
        {MechId::CHAMELEON, "chameleon", optional, data, Make<ChameleonMech>, MakeData<ChameleonLevelMech>,
         ChameleonBlocks()},
        {MechId::CHEST, "chest", optional, data, Make<ChestMech>, MakeData<ChestLevelMech>, ChestBlocks()},
        {MechId::COIN, "coin", always, maybe, Make<CoinMech>, MakeData<CoinLevelMech>, CoinBlocks()},
        {MechId::COLOR_BOMB, "color-bomb", always, maybe, Make<ColorBombMech>, MakeData<ColorBombLevelMech>,
         ColorBombBlocks()},
        {MechId::COMBO, "combo", always, never, Make<ComboMech>},
        {MechId::BLOCK_TILE, "block-tile", optional, data, Make<BlockTileMech>, MakeData<BlockTileLevelMech>,
         BlockTileBlocks()},
        {MechId::DIRT, "dirt", optional, data, Make<DirtMech>, MakeData<DirtLevelMech>, DirtBlocks()},
        {MechId::FINISH, "finish", always, never, Make<FinishMech>},
        {MechId::FOOTING, "footing", optional, data, Make<FootingMech>, MakeData<FootingLevelMech>, FootingBlocks()},
        {MechId::GENERATOR, "generator", always, data, Make<GeneratorMech>, MakeData<GeneratorLevelMech>,
         GeneratorBlocks()},
        {MechId::GOAL, "goal", always, data, Make<GoalMech>, MakeData<GoalLevelMech>, GoalBlocks()},
        {MechId::GRAVITY, "gravity", always, never, Make<GravityMech>},
        {MechId::INPUT, "input", always, never, Make<InputMech>},
        {MechId::LINE, "line", always, maybe, Make<LineMech>, MakeData<LineLevelMech>, LineBlocks()},
        {MechId::MATCH, "match", always, never, Make<MatchMech>},
        {MechId::MOUSE, "mouse", optional, data, Make<MouseMech>, MakeData<MouseLevelMech>, MouseBlocks()},
        {MechId::MUMMY, "mummy", optional, data, Make<MummyMech>, MakeData<MummyLevelMech>, MummyBlocks()},
        {MechId::NEARBY_POS_ACTION, "nearby-pos-action", always, never, Make<NearbyPosActionMech>},
        {MechId::OWL, "owl", optional, data, Make<OwlMech>, MakeData<OwlLevelMech>, OwlBlocks(), true},
        {MechId::PAINTER, "painter", always, maybe, Make<PainterMech>, MakeData<PainterLevelMech>, PainterBlocks()},
        {MechId::PORTAL, "portal", optional, data, Make<PortalMech>, MakeData<PortalLevelMech>, PortalBlocks()},
        {MechId::PRAISE, "praise", always, never, Make<PraiseMech>},
        {MechId::ROTATOR, "rotator", optional, data, Make<RotatorMech>, MakeData<RotatorLevelMech>, RotatorBlocks()},
        {MechId::RUNE, "rune", optional, data, Make<RuneMech>, MakeData<RuneLevelMech>, RuneBlocks()},
        {MechId::SAND, "sand", optional, data, Make<SandMech>, MakeData<SandLevelMech>, SandBlocks()},
        {MechId::SCORE, "score", always, never, Make<ScoreMech>},
        {MechId::SECONDARY_BLOW, "secondary-blow", always, never, Make<SecondaryBlowMech>},
        {MechId::SHELL, "shell", optional, data, Make<ShellMech>, MakeData<ShellLevelMech>, ShellBlocks()},
        {MechId::SHUFFLE, "shuffle", always, never, Make<ShuffleMech>},
        {MechId::SIMPLE_TILE, "simple-tile", always, maybe, Make<SimpleTileMech>, MakeData<SimpleTileLevelMech>,
         SimpleTileBlocks(), true},
        {MechId::SNITCH, "snitch", optional, data, Make<SnitchMech>, MakeData<SnitchLevelMech>, SnitchBlocks()},
        {MechId::SPAWN, "spawn", always, never, Make<SpawnMech>},
        {MechId::START_BOOST, "start-boost", always, maybe, Make<StartBoostMech>, MakeData<StartBoostLevelMech>,
         StartBoostBlocks()},
        {MechId::SWAP, "swap", always, never, Make<SwapMech>},
        {MechId::TABLET, "tablet", optional, data, Make<TabletMech>, MakeData<TabletLevelMech>, TabletBlocks()},
        {MechId::TIMER_BOMB, "timer-bomb", optional, data, Make<TimerBombMech>, MakeData<TimerBombLevelMech>,
         TimerBombBlocks()},
        {MechId::TURN, "turn", always, data, Make<TurnMech>, MakeData<TurnLevelMech>, TurnBlocks()},
        {MechId::TUTORIAL, "tutorial", optional, data, Make<TutorialMech>, MakeData<TutorialLevelMech>,
         TutorialBlocks()},
        {MechId::MAGIC_TIME, "magicTime", always, never, Make<MagicTimeMech>},
    };
}

}  // namespace match3

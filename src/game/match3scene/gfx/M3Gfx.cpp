/*
 * Builds the graphics of the mechanics and the numbered pieces of the board's rim. The included
 * views supply the complete classes that the header only declares, which creating and deleting
 * them requires.
 */
#include "game/match3scene/gfx/M3Gfx.h"

#include "game/match3scene/mechs/blocktile/BlockTileView.h"
#include "game/match3scene/mechs/bomb/BombMechView.h"
#include "game/match3scene/mechs/boost/BoostMechGfx.h"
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
#include "game/match3scene/mechs/input/InputMechView.h"
#include "game/match3scene/mechs/line/LineMechView.h"
#include "game/match3scene/mechs/magictime/MagicTimeMechView.h"
#include "game/match3scene/mechs/mouse/MouseMechView.h"
#include "game/match3scene/mechs/mummy/MummyMechView.h"
#include "game/match3scene/mechs/owl/OwlMechView.h"
#include "game/match3scene/mechs/portal/PortalMechView.h"
#include "game/match3scene/mechs/rotator/RotatorMechView.h"
#include "game/match3scene/mechs/rune/RuneMechView.h"
#include "game/match3scene/mechs/sand/SandMechView.h"
#include "game/match3scene/mechs/shell/ShellMechView.h"
#include "game/match3scene/mechs/simpletile/SimpleTileMechView.h"
#include "game/match3scene/mechs/snitch/SnitchMechView.h"
#include "game/match3scene/mechs/startboost/StartBoostMechView.h"
#include "game/match3scene/mechs/tablet/TabletMechView.h"
#include "game/match3scene/mechs/timerbomb/TimerBombMechView.h"

namespace game::match3scene {

// Defaulted here and not in the struct, because make_unique and the deletion in unique_ptr don't
// compile for a class that is only declared. A new mechanic therefore needs its include above as
// well as its member in the struct.
MechsGfx::MechsGfx() = default;
MechsGfx::~MechsGfx() = default;

// Names count from 1 and places from 0: place 0 gets Board_BgBorderElem1, place 13 gets
// Board_BgBorderElem14. GetBorderElement takes the 1 off again, so a node code picks the piece of
// the same number. Code 0 wraps round to a huge index and, like 15, makes at() throw.
BoardGfx::BoardGfx() {
    for (size_t i = 0; i < _boardCornerPartsPools.size(); ++i)
        _boardCornerPartsPools[i] =
            std::make_unique<M3GfxImagePool>(GetPrefab("Board_BgBorderElem" + std::to_string(i + 1)));
}

}  // namespace game::match3scene

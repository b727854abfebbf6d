#pragma once
#include <array>
#include <optional>

#include "game/match3scene/mechs/blocktile/BlockTileView.h"
#include "game/match3scene/mechs/bomb/BombMechView.h"
#include "game/match3scene/mechs/catbomb/CatBombMechView.h"
#include "game/match3scene/mechs/chain/ChainMechView.h"
#include "game/match3scene/mechs/chest/ChestMechView.h"
#include "game/match3scene/mechs/coin/CoinMechView.h"
#include "game/match3scene/mechs/colorbomb/ColorBombMechView.h"
#include "game/match3scene/mechs/combo/ComboMechView.h"
#include "game/match3scene/mechs/dirt/DirtMechView.h"
#include "game/match3scene/mechs/generator/GeneratorMechView.h"
#include "game/match3scene/mechs/input/InputMechView.h"
#include "game/match3scene/mechs/line/LineMechView.h"
#include "game/match3scene/mechs/magictime/MagicTimeMechView.h"
#include "game/match3scene/mechs/owl/OwlMechView.h"
#include "game/match3scene/mechs/portal/PortalMechView.h"
#include "game/match3scene/mechs/rotator/RotatorMechView.h"
#include "game/match3scene/mechs/rune/RuneMechView.h"
#include "game/match3scene/mechs/shell/ShellMechView.h"
#include "game/match3scene/mechs/simpletile/SimpleTileMechView.h"
#include "game/match3scene/mechs/tablet/TabletMechView.h"

namespace game::match3scene {

// The graphics of each mechanic, found and made in this order.
struct MechsGfx {
    InputMechGfx input;
    SimpleTileMechGfx simpleTile;
    ChainMechGfx chain;
    ShellMechGfx shell;
    ChestMechGfx chest;
    PortalMechGfx portal;
    TabletMechGfx tablet;
    DirtMechGfx dirt;
    LineMechGfx line;
    BombMechGfx bomb;
    OwlMechGfx owl;
    ColorBombMechGfx colorBomb;
    ComboMechGfx combo;
    CoinMechGfx coin;
    CatBombMechGfx catBomb;
    BlockTileMechGfx blockTile;
    RuneMechGfx rune;
    RotatorMechGfx rotator;
    GeneratorMechGfx generator;
    MagicTimeMechGfx magicTime;
};

// The board itself: a picture under every cell, and what runs along the rim.
class BoardGfx : M3GfxBlock {
public:
    M3GfxImage& GetCellElement(bool isEven, engine::Object& parent) {
        return (isEven ? _evenBoardPartsPool : _oddBoardPartsPool).GetInstance(parent);
    }
    // By which of the cells around the node are there: see ViewsDotCoder. 1 to 14.
    M3GfxImage& GetBorderElement(int nodeCode, engine::Object& parent) {
        return _boardCornerPartsPools.at(static_cast<size_t>(nodeCode - 1))->GetInstance(parent);
    }
    BoardGfx();

private:
    M3GfxImagePool _evenBoardPartsPool{GetPrefab("Board_BgTileEven")};
    M3GfxImagePool _oddBoardPartsPool{GetPrefab("Board_BgTileOdd")};
    std::array<std::unique_ptr<M3GfxImagePool>, 14> _boardCornerPartsPools;
};

// Stamps that paint the shape of a set of cells, one for each of their corners: the tutorial lights the board with
// them. Each is the lower right quarter of a node's surroundings, or all of it; mirrored, they do for all corners.
class SharedGfx : M3GfxBlock {
public:
    const TexturePtr HorLineCellPart = GetTexture2D("Hider-horLine");
    const TexturePtr VerLineCellPart = GetTexture2D("Hider-verLine");
    const TexturePtr QuadCellPart = GetTexture2D("Hider-quad");
    const TexturePtr CornerCellPart = GetTexture2D("Hider-corner");
    const TexturePtr InnerCornerCellPart = GetTexture2D("Hider-innerCorner");
    const TexturePtr TwoCornersCellPart = GetTexture2D("Hider-twoCorners");
    const TexturePtr HorizontalEdge = GetTexture2D("Hider-horEdge");
    const TexturePtr VerticalEdge = GetTexture2D("Hider-verEdge");
};

// What the board's views take their pictures and effects from. It is there as long as the scene; the board's bundle
// must have been loaded before.
class M3Gfx {
public:
    static M3Gfx& Instance() { return *InstanceOf<M3Gfx>::Current(); }
    MechsGfx mechs;
    BoardGfx board;
    SharedGfx shared;

private:
    InstanceOf<M3Gfx> _instance{this};
};

}  // namespace game::match3scene

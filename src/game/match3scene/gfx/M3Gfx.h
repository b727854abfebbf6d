#pragma once
#include <array>
#include <memory>

#include "game/match3scene/gfx/M3GfxBlock.h"

namespace game::match3scene {

class BlockTileMechGfx;
class BombMechGfx;
class BoostMechGfx;
class BubbleMechGfx;
class CatBombMechGfx;
class ChainMechGfx;
class ChameleonMechGfx;
class ChestMechGfx;
class CoinMechGfx;
class ColorBombMechGfx;
class ComboMechGfx;
class DirtMechGfx;
class FootingMechGfx;
class GeneratorMechGfx;
class InputMechGfx;
class LineMechGfx;
class MagicTimeMechGfx;
class MouseMechGfx;
class MummyMechGfx;
class OwlMechGfx;
class PortalMechGfx;
class RotatorMechGfx;
class RuneMechGfx;
class SandMechGfx;
class ShellMechGfx;
class SimpleTileMechGfx;
class SnitchMechGfx;
class StartBoostMechGfx;
class TabletMechGfx;
class TimerBombMechGfx;

// The graphics of each mechanic. Only declared here, so that a changed view compiles by itself; M3Gfx.cpp makes them.
struct MechsGfx {
    MechsGfx();
    ~MechsGfx();
    std::unique_ptr<InputMechGfx> input;
    std::unique_ptr<SimpleTileMechGfx> simpleTile;
    std::unique_ptr<ChainMechGfx> chain;
    std::unique_ptr<ShellMechGfx> shell;
    std::unique_ptr<ChestMechGfx> chest;
    std::unique_ptr<PortalMechGfx> portal;
    std::unique_ptr<TabletMechGfx> tablet;
    std::unique_ptr<DirtMechGfx> dirt;
    std::unique_ptr<LineMechGfx> line;
    std::unique_ptr<BombMechGfx> bomb;
    std::unique_ptr<OwlMechGfx> owl;
    std::unique_ptr<ColorBombMechGfx> colorBomb;
    std::unique_ptr<ComboMechGfx> combo;
    std::unique_ptr<CoinMechGfx> coin;
    std::unique_ptr<CatBombMechGfx> catBomb;
    std::unique_ptr<BlockTileMechGfx> blockTile;
    std::unique_ptr<RuneMechGfx> rune;
    std::unique_ptr<SnitchMechGfx> snitch;
    std::unique_ptr<TimerBombMechGfx> timerBomb;
    std::unique_ptr<SandMechGfx> sand;
    std::unique_ptr<BubbleMechGfx> bubble;
    std::unique_ptr<FootingMechGfx> footing;
    std::unique_ptr<ChameleonMechGfx> chameleon;
    std::unique_ptr<MouseMechGfx> mouse;
    std::unique_ptr<MummyMechGfx> mummy;
    std::unique_ptr<RotatorMechGfx> rotator;
    std::unique_ptr<GeneratorMechGfx> generator;
    std::unique_ptr<MagicTimeMechGfx> magicTime;
    std::unique_ptr<BoostMechGfx> boost;
    std::unique_ptr<StartBoostMechGfx> startBoost;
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

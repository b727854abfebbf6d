#pragma once
#include <array>
#include <memory>

#include "game/match3scene/gfx/M3GfxBlock.h"

namespace game::match3scene {

// One mechanic's graphics, made with the scene. Only M3Gfx.cpp knows the class, so that a changed view compiles by
// itself.
template <class Gfx>
struct Made : std::unique_ptr<Gfx> {
    Made() : std::unique_ptr<Gfx>(std::make_unique<Gfx>()) {}
};

// The graphics of all mechanics. M3Gfx.cpp includes the view of each.
struct MechsGfx {
    MechsGfx();
    ~MechsGfx();
    Made<class InputMechGfx> input;
    Made<class SimpleTileMechGfx> simpleTile;
    Made<class ChainMechGfx> chain;
    Made<class ShellMechGfx> shell;
    Made<class ChestMechGfx> chest;
    Made<class PortalMechGfx> portal;
    Made<class TabletMechGfx> tablet;
    Made<class DirtMechGfx> dirt;
    Made<class LineMechGfx> line;
    Made<class BombMechGfx> bomb;
    Made<class OwlMechGfx> owl;
    Made<class ColorBombMechGfx> colorBomb;
    Made<class ComboMechGfx> combo;
    Made<class CoinMechGfx> coin;
    Made<class CatBombMechGfx> catBomb;
    Made<class BlockTileMechGfx> blockTile;
    Made<class RuneMechGfx> rune;
    Made<class SnitchMechGfx> snitch;
    Made<class TimerBombMechGfx> timerBomb;
    Made<class SandMechGfx> sand;
    Made<class BubbleMechGfx> bubble;
    Made<class FootingMechGfx> footing;
    Made<class ChameleonMechGfx> chameleon;
    Made<class MouseMechGfx> mouse;
    Made<class MummyMechGfx> mummy;
    Made<class RotatorMechGfx> rotator;
    Made<class GeneratorMechGfx> generator;
    Made<class MagicTimeMechGfx> magicTime;
    Made<class BoostMechGfx> boost;
    Made<class StartBoostMechGfx> startBoost;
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

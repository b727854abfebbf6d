/*
 * Declares the snitches' pools, the view of their mechanic and the view of a single snitch. The
 * mechanic's view receives the events and calls the single views, which own the motion of their
 * tile. What several snitches share, the generators' holes and the glove, is kept in the
 * mechanic's view and borrowed from the pools.
 */
#pragma once
#include "base/Ordered.h"
#include "engine/motion/Tween.h"
#include "game/match3scene/board/ElementTileView.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/mechs/goal/IGoalFlyingTileMechView.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/snitch/SnitchMech.h"

namespace game::match3scene {

class SnitchMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetElement(int colorId, engine::Object& parent);
    void UpdateElementColor(M3GfxAnimation& element, int colorId);
    // The element's picture in a goal's counter, on a canvas.
    M3GfxImage& GetGoalElement(int colorId, engine::Object& parent);
    M3GfxAnimation& GetGenerator(engine::Object& parent) { return _generatorPool.GetInstance(parent); }
    M3GfxAnimation& GetGlover(engine::Object& parent) { return _glovePool.GetInstance(parent); }

private:
    // The same sprite set as for plain tiles, so a snitch wears a plain tile's colours.
    M3ColorSprites _colorSprites = GetColorSprites("simpleTile-");
    ByAnimatorM3GfxAnimationPool _elementPool{GetPrefab("Snitch_Element")};
    ByAnimatorM3GfxAnimationPool _generatorPool{GetPrefab("Snitch_Generator")};
    ByAnimatorM3GfxAnimationPool _glovePool{GetPrefab("Snitch_Glove")};
    M3GfxImagePool _goalElementPool{GetPrefab("Snitch_GoalElement")};
};

class SnitchMechView final : public MechView<match3::SnitchMech>,
                             public match3::ISnitchMechListener,
                             public IGoalFlyingTileMechView {
public:
    void PerformLoad() override;
    void PerformClear() override;
    const match3::BaseMech* FlyingMech() const override { return Mech(); }
    // While the mechanic destroys globally, no snitch flies to a goal.
    bool AllowsFlight(const match3::Tile*, const match3::Goal&) override { return !Mech()->isGlobalDestroyInProgress; }
    M3GfxObject& GetGoalFlyingGfxObjectForOwnTile(const match3::Tile* tile, engine::Object& parent) override;

private:
    void OnSnitchGeneratorPrepared(const match3::SnitchGenerator& generator) override;
    void OnSnitchSpawnFromGenerator(match3::SnitchTile* snitch, const match3::SnitchGenerator& generator) override;
    void OnSnitchFailAnswerStarted() override;
    void OnSnitchFailAnswerFinished() override;
    void OnLift(match3::SnitchTile* snitch, match3::BoardCell* cell) override;
    void OnLiftFinished(match3::SnitchTile* snitch) override;
    void StartFatalSnitchLifting(match3::SnitchTile* snitch) override;
    void ShowGlove(const std::vector<match3::SnitchTile*>& snitches, const std::vector<float>& delays) override;
    void HideGlove() override;

    // Holes by the address of their generator, filled at load. The pointers are borrowed and go
    // back with Release.
    OrderedMap<const match3::SnitchGenerator*, M3GfxAnimation*> _generators;
    // Null while no glove is shown; it is set back to null at the moment the glove is released.
    M3GfxAnimation* _gloveAnim = nullptr;
    engine::Sequence _sequence;  // the motion of the glove and of what it catches
};

class SnitchTileView final : public ElementTileView {
public:
    using ElementTileView::ElementTileView;
    // Adds the "fall" animation to the base view's reaction.
    void ShowFall(match3::GridDir dir) override;
    void ShowBlow() override { PlayOff("blow"); }

    void ShowBorn();
    void ShowMove(const match3::GridCell& cell);
    // Ends what ShowMove began: the motion, the looping animation and the stay in the explosion
    // layer.
    void FinishMove();
    void ShowFatalSnitchLifting();
    // Changes the animation alone; the way into the glove is moved by the mechanic view's
    // sequence.
    void PlayMove();

private:
    M3GfxAnimation& TakeElement() override;
    // Rest is where the snitch returns after a move, so "idle" has to loop.
    void Rest() override { _mainAnim->PlayLoop("idle", 1, true); }
    void UpdateColorSprites() override;
};

}  // namespace game::match3scene

/*
 * Holds the pools for combo pictures and the view that plays them. The view hears of a combo's
 * start from the mech, and of its later steps from the combo itself, through one listener
 * interface for each combo with a colour bomb. The combo keeps a plain pointer to the view, which
 * the view sets and sets back to null.
 */
#pragma once
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/mechs/colorbomb/ColorBombEffects.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/combo/ComboMech.h"

namespace game::match3scene {

class ComboMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetLineBombAndBombElement(engine::Object& parent) { return _lineAndBombPool.GetInstance(parent); }
    M3GfxAnimation& GetBombAndBombElement(engine::Object& parent) { return _doubleBombPool.GetInstance(parent); }
    M3GfxAnimation& GetDoubleColorBombComboElement(engine::Object& parent) {
        return _doubleColorBombPool.GetInstance(parent);
    }

private:
    ByAnimatorM3GfxAnimationPool _lineAndBombPool{GetPrefab("Combo_LineAndBomb")};
    ByActivationM3GfxAnimationPool _doubleBombPool{GetPrefab("Combo_DoubleBomb"), 1};
    ByAnimatorM3GfxAnimationPool _doubleColorBombPool{GetPrefab("Combo_DoubleColorBomb")};
};

// Shows what two boost tiles do together, as far as their own tiles don't.
class ComboMechView final : public ListeningMechView<match3::ComboMech, match3::IComboMechListener>,
                            public match3::ILineAndColorBombComboListener,
                            public match3::IBombAndColorBombComboListener,
                            public match3::IDoubleColorBombComboListener {
public:
    void PlayLineAndBombCombo(const match3::GridCell& cell);

private:
    // These overrides are private because the mech and the combos call them through the listener
    // interfaces, which leaves the view's own public part small.
    void OnTriggerStarted(match3::Combo* combo, match3::Tile* fromTile, match3::Tile* toTile) override;
    void BeforeTriggerAction(match3::Combo* combo) override;
    void PlayLineAndColorBombTrails(const match3::List<match3::ColorBombTrailStruct>& trails,
                                    match3::BoardCell* originCell) override {
        _effects.PlayTrails(trails, originCell);
    }
    // The light shines until PlayBlowColorBombTileOnLineAndColorBomb comes for the same cell.
    void PlayAttackColorBombTileOnLineAndColorBomb(match3::BoardCell* cell) override { _effects.StartAttack(cell); }
    void PlayBlowColorBombTileOnLineAndColorBomb(match3::BoardCell* cell,
                                                 match3::LineAndColorBombCombo* combo) override;
    void BlowBombInBombAndColorBombCombo(match3::Tile* tile, match3::BombAndColorBombCombo* combo) override;
    void MoveColorBombForDoubleColorBombCombo(match3::Tile* fromTile, match3::Tile* toTile) override;
    void PlayDoubleColorBombCombo(const match3::GridCell& cell);

    // A separate instance from the one in ColorBombMechView. Each keeps its own map of lights, so
    // a light started through this one must also be ended through this one.
    ColorBombEffects _effects;
};

}  // namespace game::match3scene

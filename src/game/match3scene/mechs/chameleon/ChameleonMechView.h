/*
 * Holds one pool for the elements that stay with their cells and one for the effects of a color
 * change, with the view that draws on both. Elements last from loading to clearing, while an
 * effect is fetched anew for each change.
 */
#pragma once
#include "game/match3scene/board/CellElements.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/chameleon/ChameleonMech.h"

namespace game::match3scene {

class ChameleonMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetElement(engine::Object& parent) { return _elementPool.GetInstance(parent); }
    M3GfxAnimation& GetFx(engine::Object& parent) { return _fxPool.GetInstance(parent); }

private:
    ByAnimatorM3GfxAnimationPool _elementPool{GetPrefab("Chameleon_Element")};
    ByActivationM3GfxAnimationPool _fxPool{GetPrefab("Chameleon_Fx"), 1};
};

class ChameleonMechView final : public ListeningMechView<match3::ChameleonMech, match3::IChameleonMechListener> {
public:
    void PerformLoad() override;
    void PerformClear() override;

private:
    void OnChameleonChangesColor(match3::BoardCell* chameleonCell, int newColorId) override;
    // Filed by cell, since an element belongs to the place and not to the tile that lies there.
    CellElements _elements;
};

}  // namespace game::match3scene

/*
 * Turns the colour bomb mech's callbacks into pictures and sounds. KillBombTile plans the light at
 * the bomb's cell, HitCellsDone takes it away, and in between _waitingAttacks keeps the handle of
 * the delayed start. Both calls must name the same cell, as it is the key for the plan as well as
 * for the light.
 */
#include "game/match3scene/mechs/colorbomb/ColorBombMechView.h"

#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"

namespace game::match3scene {

void ColorBombMechView::OnColorBombSwitchedToSecondaryMode(match3::Tile* tile) {
    dynamic_cast<ColorBombTileView&>(*TilesView::Instance()->GetTileViewByModel(tile)).PlayAttackIdle();
}

void ColorBombMechView::KillBombTile(match3::BoardCell* originCell) {
    ILevelHud::Instance()->CallDelightAnim();
    _waitingAttacks[originCell] =
        engine::DelayedCall(0.16f, While(this, [this, originCell] { _effects.StartAttack(originCell); }));
}

void ColorBombMechView::HitCellsDone(match3::BoardCell* originCell) {
    // A bomb that is charged for a secondary blow is still in its cell, so its view goes back to
    // the tile layer and idles on.
    if (match3::Tile* tile = originCell->fixedTile)
        if (auto* bomb = dynamic_cast<match3::ColorBombTile*>(tile); bomb && bomb->isChargedForSecondaryBlow)
            dynamic_cast<ColorBombTileView&>(*TilesView::Instance()->GetTileViewByModel(tile)).ShowSecondIdle();
    // Without the kill, a late StartAttack would run after EndAttack, and nothing would put that
    // light out again.
    if (auto wait = _waitingAttacks.find(originCell); wait != _waitingAttacks.end()) {
        engine::Tween(wait->second).Kill();  // a frame so long that all is over before it was to be seen
        _waitingAttacks.erase(originCell);
    }
    _effects.EndAttack(originCell);
}

M3GfxAnimation& ColorBombTileView::TakeElement() {
    return M3Gfx::Instance().mechs.colorBomb->GetElement(ContentDisplay());
}

void ColorBombTileView::PlayAttackIdle() {
    BoardView::TransferToExplosionLayer(Display());
    _mainAnim->PlayLoop("attackIdle", 1, true);
    Match3Scene::Instance()->PlayLevelClip("color_bomb_start");
}

void ColorBombTileView::ShowSecondIdle() {
    BoardView::TransferToTileLayer(Display());
    _mainAnim->PlayLoop("idle2", 1, true);
    Match3Scene::Instance()->PlayLevelClip("color_bomb_end");
}

}  // namespace game::match3scene

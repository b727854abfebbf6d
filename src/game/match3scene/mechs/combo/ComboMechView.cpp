/*
 * Shows combos of two boost tiles with line sweeps, bursts and the light of colour bombs.
 * OnTriggerStarted picks the show by the combo's dynamic type. Where a line or a bomb meets a
 * colour bomb, the view makes itself the combo's listener there and signs off in a later callback.
 * For two colour bombs it listens earlier, from BeforeTriggerAction until the start.
 */
#include "game/match3scene/mechs/combo/ComboMechView.h"

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "game/match3scene/mechs/line/LineSweeps.h"
#include "game/match3scene/mechs/simpletile/SimpleTileView.h"

namespace game::match3scene {

using match3::GridOrient;

void ComboMechView::BeforeTriggerAction(match3::Combo* combo) {
    // OnTriggerStarted sets this listener back to null, so the call that moves one bomb onto the
    // other can only arrive between the two. Signing on at the start would miss it.
    if (auto* doubleColorBomb = dynamic_cast<match3::DoubleColorBombCombo*>(combo)) doubleColorBomb->listener = this;
}

void ComboMechView::OnTriggerStarted(match3::Combo* combo, match3::Tile* fromTile, match3::Tile* toTile) {
    if (dynamic_cast<match3::DoubleLineCombo*>(combo)) {
        Match3Scene::Instance()->PlayLevelClip("destroy_1_lines");
        PlayLineSweeps(fromTile->NearestGridCell(), GridOrient::HOR);
        PlayLineSweeps(fromTile->NearestGridCell(), GridOrient::VER);
    } else if (dynamic_cast<match3::LineAndBombCombo*>(combo)) {
        PlayLineAndBombCombo(fromTile->NearestGridCell());
    } else if (auto* lines = dynamic_cast<match3::LineAndColorBombCombo*>(combo)) {
        lines->listener = this;
    } else if (auto* bombs = dynamic_cast<match3::BombAndColorBombCombo*>(combo)) {
        bombs->listener = this;
    } else if (auto* all = dynamic_cast<match3::DoubleColorBombCombo*>(combo)) {
        all->listener = nullptr;
        PlayDoubleColorBombCombo(toTile->NearestGridCell());
    }
}

void ComboMechView::PlayLineAndBombCombo(const match3::GridCell& cell) {
    Match3Scene::Instance()->PlayLevelClip("destroy_3_lines");
    // The cell is captured by value, since the neighbours passed below may be temporaries that are
    // gone when the delay ends.
    auto sweep = [this](float delay, const match3::GridCell& from, GridOrient orient, bool isWide) {
        engine::DelayedCall(delay, While(this, [from, orient, isWide] { PlayLineSweeps(from, orient, isWide); }));
    };
    // The cross grows outwards. For a cell in column 4 and row 4, wide sweeps run through column 4
    // at 0.1 s and row 4 at 0.15 s, then narrow ones through columns 3 and 5 at 0.2 s and rows 3
    // and 5 at 0.25 s.
    sweep(0.1f, cell, GridOrient::VER, true);
    sweep(0.15f, cell, GridOrient::HOR, true);
    sweep(0.2f, cell.LeftCell(), GridOrient::VER, false);
    sweep(0.2f, cell.RightCell(), GridOrient::VER, false);
    sweep(0.25f, cell.UpCell(), GridOrient::HOR, false);
    sweep(0.25f, cell.DownCell(), GridOrient::HOR, false);
}

void ComboMechView::PlayBlowColorBombTileOnLineAndColorBomb(match3::BoardCell* cell,
                                                            match3::LineAndColorBombCombo* combo) {
    // Ends the light that PlayAttackColorBombTileOnLineAndColorBomb started, so it needs the same
    // cell. The view wants nothing more from this combo after that.
    _effects.EndAttack(cell);
    combo->listener = nullptr;
}

void ComboMechView::BlowBombInBombAndColorBombCombo(match3::Tile* tile, match3::BombAndColorBombCombo* combo) {
    PlayColorBurst(*tile);
    combo->listener = nullptr;
}

void ComboMechView::MoveColorBombForDoubleColorBombCombo(match3::Tile* fromTile, match3::Tile* toTile) {
    engine::Object& from = TilesView::Instance()->GetTileViewByModel(fromTile)->Display();
    engine::Object& to = TilesView::Instance()->GetTileViewByModel(toTile)->Display();
    // The position is relative to the parent, so the target changes its layer first and is
    // measured afterwards.
    to.SetParent(*Match3Scene::Instance()->boardLayers.tile2);
    MoveTo(from, to.transform.Position(), 0.3f);
}

void ComboMechView::PlayDoubleColorBombCombo(const match3::GridCell& cell) {
    M3GfxAnimation& effect =
        M3Gfx::Instance().mechs.combo->GetDoubleColorBombComboElement(*Match3Scene::Instance()->boardLayers.explosion);
    effect.MoveTo(BoardView::GetCenterPosition(cell));
    effect.PlayOnceAndRelease("colorBombx2Exposition");
    Match3Scene::Instance()->PlayLevelClip("gem_exp_all_gem");
}

}  // namespace game::match3scene

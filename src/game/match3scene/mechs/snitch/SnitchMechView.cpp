/*
 * Turns the events of the snitch mechanic into motion. Generators get a hole each at load, which
 * switches between "prepare" and "idle" as snitches are readied and born. Events about one snitch
 * are passed on to its SnitchTileView, found through the tile model. The glove belongs to the
 * mechanic's view instead, since one sequence moves it together with the snitches it catches.
 * Lifted snitches are drawn in the explosion layer and go back to the tile layer when a normal
 * lift is finished or an escape completes.
 */
#include "game/match3scene/mechs/snitch/SnitchMechView.h"

#include <utility>

#include "engine/canvas/Picture.h"
#include "engine/draw/Renderer.h"
#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "game/match3scene/round/FailQuestion.h"
#include "match3/mechs/input/InputActions.h"

namespace game::match3scene {

static SnitchMechGfx& SnitchGfx() { return *M3Gfx::Instance().mechs.snitch; }

static SnitchTileView& ViewOf(const match3::SnitchTile* snitch) {
    // The cast is to a reference, so a view of another type throws std::bad_cast instead of giving
    // null.
    return dynamic_cast<SnitchTileView&>(*TilesView::Instance()->GetTileViewByModel(snitch));
}

M3GfxAnimation& SnitchMechGfx::GetElement(int colorId, engine::Object& parent) {
    M3GfxAnimation& element = _elementPool.GetInstance(parent);
    UpdateElementColor(element, colorId);
    return element;
}

void SnitchMechGfx::UpdateElementColor(M3GfxAnimation& element, int colorId) {
    // Only the sprite at this path carries the colour; other parts of the element keep their look.
    element.Display().Find("Body/Tile")->Get<engine::SpriteRenderer>()->SetSprite(_colorSprites[colorId]);
}

M3GfxImage& SnitchMechGfx::GetGoalElement(int colorId, engine::Object& parent) {
    M3GfxImage& element = _goalElementPool.GetInstance(parent);
    element.Display().GetInChildren<engine::Picture>()->SetSprite(_colorSprites[colorId]);
    return element;
}

void SnitchMechView::PerformLoad() {
    Mech()->listener = this;
    for (const auto& generator : Mech()->generators()) {
        M3GfxAnimation& hole = SnitchGfx().GetGenerator(*Match3Scene::Instance()->boardLayers.cover);
        hole.MoveTo(BoardView::GetCenterPosition(generator->cell->Pos()));
        // A generator may already be prepared at load, and no event will tell of it again.
        hole.PlayOnce(generator->isPrepared ? "prepare" : "idle");
        _generators[generator.get()] = &hole;
    }
}

void SnitchMechView::PerformClear() {
    Mech()->listener = nullptr;
    ILevelHud::Instance()->CloseLevelFailByMechWindow();
    // Stopped before the glove is released, because the sequence moves the glove's display.
    _sequence.Kill();
    if (_gloveAnim) std::exchange(_gloveAnim, nullptr)->Release();
    // The map is emptied by the exchange before the holes go back to their pool, so no pointer to
    // a released hole stays in it.
    for (auto& [generator, hole] : std::exchange(_generators, {})) hole->Release();
}

M3GfxObject& SnitchMechView::GetGoalFlyingGfxObjectForOwnTile(const match3::Tile* tile, engine::Object& parent) {
    return SnitchGfx().GetGoalElement(tile->ColorId, parent);
}

void SnitchMechView::OnSnitchGeneratorPrepared(const match3::SnitchGenerator& generator) {
    _generators.at(&generator)->PlayOnce("prepare");
}

void SnitchMechView::OnSnitchSpawnFromGenerator(match3::SnitchTile* snitch, const match3::SnitchGenerator& generator) {
    // The hole returns to rest as its snitch leaves, ready for the next "prepare".
    _generators.at(&generator)->PlayOnce("idle");
    ViewOf(snitch).ShowBorn();
    ILevelHud::Instance()->TellSnitchBorn();
}

void SnitchMechView::OnSnitchFailAnswerStarted() { OpenFailQuestion(*this, match3::InputActionId::AnswerSnitchFail); }

void SnitchMechView::OnSnitchFailAnswerFinished() { ILevelHud::Instance()->CloseLevelFailByMechWindow(); }

void SnitchMechView::OnLift(match3::SnitchTile* snitch, match3::BoardCell* cell) {
    ViewOf(snitch).ShowMove(cell->Pos());
}

void SnitchMechView::OnLiftFinished(match3::SnitchTile* snitch) { ViewOf(snitch).FinishMove(); }
void SnitchMechView::StartFatalSnitchLifting(match3::SnitchTile* snitch) { ViewOf(snitch).ShowFatalSnitchLifting(); }

// The glove comes down into the middle of the board, and all snitches are drawn into it.
void SnitchMechView::ShowGlove(const std::vector<match3::SnitchTile*>& snitches, const std::vector<float>& delays) {
    // Integer division: 9 rows and 8 columns give row 4, column 4.
    const match3::GridCell middle(BoardView::Instance()->BoardArea().rowCount / 2,
                                  BoardView::Instance()->BoardArea().colCount / 2);
    _gloveAnim = &SnitchGfx().GetGlover(*Match3Scene::Instance()->boardLayers.explosion);
    _gloveAnim->PlayLoop("idle", 1, true);
    // Row -6 lies above the board, so the glove enters from beyond the upper edge.
    _gloveAnim->MoveTo(BoardView::GetCenterPosition(match3::GridCell(-6, middle.col + 1)));
    engine::Object& glove = _gloveAnim->Display();
    glove.transform.SetScale({0.2f, 0.2f, 1});
    _sequence = engine::Sequence();
    _sequence.Insert(
        0, MoveTo(glove, BoardView::GetCenterPosition(match3::GridCell(middle.row + 1, middle.col + 1)), 0.4f));
    // Grows from 0.2 to 0.8 in the same 0.4 s as the descent.
    _sequence.Insert(0, ScaleTo(glove, {0.8f, 0.8f, 1}, 0.4f));
    for (size_t i = 0; i < snitches.size(); ++i) {
        SnitchTileView& view = ViewOf(snitches[i]);
        view.SetM3ManualAnimation({});  // it may still be on its way out
        BoardView::TransferToExplosionLayer(view.Display());
        // The glove arrives at 0.4 s, so even a snitch with no delay waits 0.2 s more. With a
        // delay of 0.3 it starts at 0.9 s and is in the glove at 1.5 s. The delays are matched by
        // index, so there must be at least as many as snitches.
        const float start = 0.6f + delays[i];
        _sequence.Insert(start, MoveTo(view.Display(), BoardView::GetLocalPosition(middle, 0, 1), 0.6f));
        _sequence.InsertCall(start, [&view] { view.PlayMove(); });
    }
}

// What it has caught is gone by now.
void SnitchMechView::HideGlove() {
    // The sequence holds references to the glove and the snitch views, so it must end before the
    // glove is given up.
    _sequence.Kill();
    if (_gloveAnim) std::exchange(_gloveAnim, nullptr)->PlayOnceAndRelease("take");
}

// ---- One snitch

M3GfxAnimation& SnitchTileView::TakeElement() { return SnitchGfx().GetElement(Tile()->ColorId, ContentDisplay()); }

void SnitchTileView::UpdateColorSprites() {
    // The element may not have been taken yet.
    if (_mainAnim) SnitchGfx().UpdateElementColor(*_mainAnim, Tile()->ColorId);
}

void SnitchTileView::ShowFall(match3::GridDir dir) {
    TileView::ShowFall(dir);
    if (_mainAnim) PlayAndRest("fall");
}

// It rises into its cell, where the board has it at once.
void SnitchTileView::ShowBorn() {
    const engine::Vec3 place = Display().transform.Position();
    // Starts half a cell below its place and rises to it in 0.3 s.
    Display().transform.SetPosition(place - engine::Vec3{0, BoardView::CELL_HALF_SIZE, 0});
    PlayAndRest("move");
    // Without the lock a position update could pull the snitch to its final place during the rise.
    // It is removed when the motion completes.
    AddPositionUpdatingLock();
    SetM3ManualAnimation(MoveTo(Display(), place, 0.3f).OnComplete([this] { RemovePositionUpdatingLock(); }));
}

void SnitchTileView::ShowMove(const match3::GridCell& cell) {
    _mainAnim->PlayLoop("move");
    BoardView::TransferToExplosionLayer(Display());
    // The snitch stays in the explosion layer, playing "move", until FinishMove is called.
    SetM3ManualAnimation(MoveTo(Display(), BoardView::GetCenterPosition(cell), 0.2f));
}

void SnitchTileView::FinishMove() {
    // Drops the motion first, so that nothing moves the snitch once it is back among the tiles.
    SetM3ManualAnimation({});
    BoardView::TransferToTileLayer(Display());
    Rest();
}

// It crouches, and leaves over the board's upper edge.
void SnitchTileView::ShowFatalSnitchLifting() {
    _mainAnim->PlayLoop("fly");
    BoardView::TransferToExplosionLayer(Display());
    // Taken before the motion starts; both targets are reckoned from this cell.
    const match3::GridCell cell = Tile()->NearestGridCell();
    engine::Sequence escape;
    escape.Insert(0, MoveTo(Display(), BoardView::GetCenterPosition(match3::GridCell(cell.row + 1, cell.col)), 0.6f));
    // It sinks by one row until 0.6 s, holds still until 0.8 s, then rises to row -5 in the same
    // column by 1.9 s.
    escape.Insert(0.8f, MoveTo(Display(), BoardView::GetLocalPosition(match3::GridCell(-5, cell.col), 0, 0.5f), 1.1f));
    escape.OnComplete([this] { BoardView::TransferToTileLayer(Display()); });
    SetM3ManualAnimation(escape);
}

void SnitchTileView::PlayMove() {
    if (_mainAnim) _mainAnim->PlayLoop("fly", 1, true);
}

}  // namespace game::match3scene

/*
 * Shows the mummies of a level: a body for each one, up to eight chains that hold it, and a rope
 * when it comes down from above. A view attaches itself as its mummy's listener, then either
 * lowers the body or puts the chains up at once; later callbacks break chains and take the body
 * away. Views stay until the level is cleared, even when their mummy has gone. An undo runs in two
 * steps: the views first forget their models, then the restored models are matched to them by
 * upper body cell.
 */
#include "game/match3scene/mechs/mummy/MummyMechView.h"

#include <algorithm>
#include <utility>

#include "core/Juggler.h"
#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "game/match3scene/mechs/goal/GoalMechView.h"

namespace game::match3scene {

static MummyMechGfx& MummyGfx() { return *M3Gfx::Instance().mechs.mummy; }

// Both sides share four pools. Index 6, for example, takes pool 2 and is mirrored by the negative
// x scale.
M3GfxAnimation& MummyMechGfx::GetChain(int index, engine::Object& parent) {
    M3GfxAnimation& chain = _chainPools[static_cast<size_t>(index % 4)].GetInstance(parent);
    if (index >= 4) chain.Display().transform.SetScale({-1, 1, 0});
    return chain;
}

void MummyMechView::PerformLoad() {
    for (const auto& mummy : Mech()->mummies()) _mummies.push_back(std::make_unique<MummyView>(*Mech(), *mummy));
}

void MummyMechView::OnRevertTurnIsAboutToApply() {
    // The undo may replace the models, so the old pointers are dropped before it can leave them
    // dangling.
    for (auto& view : _mummies) view->Forget();
}

void MummyMechView::OnRevertTurnApplied() {
    // The search result is used unchecked: a mummy brought back must stand on a body cell that had
    // a view since loading.
    for (const auto& mummy : Mech()->mummies())
        (*std::ranges::find(_mummies, mummy->bodyCell1, &MummyView::BodyCell))->Restore(*mummy);
}

// ---- One mummy

MummyView::MummyView(const match3::MummyMech& mech, match3::Mummy& mummy) : _mech(mech), _bodyCell(mummy.bodyCell1) {
    Attach(mummy);
    AddBody();
    mummy.isAppearing ? ComeDown() : AddMissingChains();
}

MummyView::~MummyView() {
    // The tween's callbacks use this view and its pictures, so it has to end before they are
    // released.
    _appearance.Kill();
    if (_mummy) _mummy->listener = nullptr;
    for (M3GfxAnimation* chain : _chains)
        if (chain) chain->Release();
    // The rope hangs on the body's display, so it goes back to its pool first.
    for (M3GfxImage* image : {_rope, _body})
        if (image) image->Release();
}

void MummyView::Attach(match3::Mummy& mummy) {
    _mummy = &mummy;
    mummy.listener = this;
}

engine::Vec3 MummyView::PlaceRowsBelow(int rows) const {
    // Zero rows gives the lower edge of the upper body cell, in the middle of its width; -10 gives
    // a point ten rows higher.
    return BoardView::GetLocalPosition(_bodyCell->Pos(), 1 + static_cast<float>(rows), 0.5f);
}

void MummyView::AddBody() {
    _body = &MummyGfx().GetBody(*Match3Scene::Instance()->boardLayers.cover);
    _body->MoveTo(PlaceRowsBelow(0));
}

// On a rope from above, which goes back up when the chains hold.
void MummyView::ComeDown() {
    engine::Object& body = _body->Display();
    _rope = &MummyGfx().GetRope(body);
    engine::Object& rope = _rope->Display();
    _rope->MoveTo({0, 0.93f * BoardView::CELL_SIZE, 0});  // from the head up
    rope.transform.SetScale({1, RowsAway * BoardView::CELL_SIZE, 0});
    _body->MoveTo(PlaceRowsBelow(-RowsAway));
    engine::Sequence appearance;
    appearance.Append(MoveTo(body, PlaceRowsBelow(0), 0.5f));
    // The chains appear once the body has landed after 0.5 s, just before the rope shrinks upwards
    // for 0.2 s.
    appearance.AppendCall([this] { AddMissingChains(); });
    appearance.Append(ScaleTo(rope, {1, 0, 0}, 0.2f));
    // The member is emptied before the release, so the destructor can't release the rope again.
    appearance.OnComplete([this] { std::exchange(_rope, nullptr)->Release(); });
    _appearance = appearance;
    if (Match3Scene::Instance()->LevelRoundIsLoaded()) return;
    _appearance.Pause();
    body.transform.SetScale({0, 0, 0});  // one in a low row would hang in sight
    _announcement = core::Juggler::AddUpdateHandler([this] {
        if (!Match3Scene::Instance()->LevelRoundIsLoaded()) return;
        // Ends this handler, and from here on OnMummyAppeared may complete the appearance.
        _announcement = nullptr;
        _body->Display().transform.SetScale({1, 1, 0});
        _appearance.Play();
    });
}

void MummyView::AddMissingChains() {
    for (int i = 0; i < static_cast<int>(_chains.size()); ++i) {
        M3GfxAnimation*& chain = _chains[static_cast<size_t>(i)];
        // Slots already filled are left alone, so an undo adds just the chains that were broken
        // and hold again in the model.
        if (chain || !_mech.HasChain(*_mummy, i)) continue;
        chain = &MummyGfx().GetChain(i, _body->Display());
        chain->PlayOnce("on", [](M3GfxAnimation& shown) { shown.GotoAndStop("idleShow"); });
    }
}

void MummyView::OnMummyChainDestroyed(match3::BoardCell* chainCell) {
    _appearance.Complete();  // matches of the first board may break chains at once
    const match3::GridCell cell = chainCell->Pos(), body = _bodyCell->Pos();
    // Chain cells run from one row above the upper body cell to two rows below it. With the body
    // at row 3, a left chain at row 2 gives 2 - 3 + 1 = 0, and a right one at row 5 gives 5 - 3 +
    // 5 = 7.
    const int index = cell.row - body.row + (cell.col < body.col ? 1 : 5);
    M3GfxAnimation* chain = std::exchange(_chains[static_cast<size_t>(index)], nullptr);
    if (!chain) return;
    BoardView::TransferToExplosionLayer(chain->Display());
    chain->PlayOnceAndRelease("off");
}

void MummyView::OnMummyDestroyed(bool forGoal) {
    _mummy = nullptr;
    _announcement = nullptr;  // matches of the first board may free her during it
    // The body leaves the member, so the sinking picture no longer depends on this view, and
    // Restore can tell by the null that a new one is needed.
    M3GfxImage& body = *std::exchange(_body, nullptr);
    if (!forGoal) {
        MoveTo(body.Display(), PlaceRowsBelow(RowsAway), 1).SetEase(engine::Ease::InQuad).OnComplete([&body] {
            body.Release();
        });
        return;
    }
    ILevelHud& hud = *ILevelHud::Instance();
    const match3::Goal& goal = *_mech.api->GoalMech->FindRoundGoal(&_mech, 0);
    hud.IncrementFakeGoal(goal, 1);
    LevelRoundView::Instance()->GetMechView<GoalMechView>()->StartGoalFlyProcess(
        body.Display().transform.WorldPosition().xy(), goal, MummyGfx().GetGoalElement(hud.LowerUiLayer()), 0.3f, 0);
    // Released last, since the flight starts from its world position.
    body.Release();
}

void MummyView::Restore(match3::Mummy& mummy) {
    // Comes first, because AddMissingChains asks the mech about the attached mummy.
    Attach(mummy);
    // Without a body the mummy had been destroyed, so a new one pops up in place instead of coming
    // down on the rope.
    if (!_body) {
        AddBody();
        _body->Display().transform.SetScale({0, 0, 0});
        _appearance = ScaleTo(_body->Display(), {1, 1, 0}, 0.3f).SetEase(engine::Ease::OutBack);
    }
    AddMissingChains();
}

}  // namespace game::match3scene

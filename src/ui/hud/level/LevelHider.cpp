/*
 * Dims the screen through a mask that is stamped with light: one stamp for each corner of the lit
 * cells, and rings around things on the canvas. Show wipes the mask and stamps the cells again, so
 * rings have to follow it each time. The same mask decides which touches are caught.
 * LevelHiderPanel keeps the cells it lit, and repeats the whole drawing when the screen turns or
 * changes its size.
 */
#include "ui/hud/level/LevelHider.h"

#include <array>

#include "core/Juggler.h"
#include "engine/Screen.h"
#include "engine/scene/Fields.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"
#include "match3/core/BoardCell.h"
#include "match3/core/ViewsDotCoder.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/hud/TutorialHiderHole.h"
#include "ui/hud/level/CurrentRound.h"
#include "ui/hud/level/LevelBoostPanel.h"
#include "ui/hud/level/LevelProfilePanel.h"

namespace ui {

using engine::Vec2;
using game::match3scene::Match3Scene;
using game::match3scene::SharedGfx;

COMPONENT_FIELDS(LevelHider, Component, _hiderImage)
COMPONENT(LevelHiderPanel)

// ---- The stamps

namespace {
// Which stamp a corner of cells gets: by those around it that are lit.
struct NodeStamp {
    // A pointer to a member, since the textures are known only at run time while the table is
    // constant.
    const game::match3scene::TexturePtr SharedGfx::*texture;
    float x, y;  // 1 where the stamp begins at its left or lower edge, -1 where it is mirrored
};
using Gfx = SharedGfx;
// The index is a code of four bits, one for each cell around the corner, so the order must match
// ViewsDotCoder. One lit cell (1, 2, 4, 8) takes the corner picture, mirrored to its side. Two
// side by side (3, 12) or one above the other (5, 10) take a line, two across (6, 9) take two
// corners, three an inner corner, and 15 the full square.
constexpr std::array<NodeStamp, 16> NodeStamps = {{{nullptr, 0, 0},
                                                   {&Gfx::CornerCellPart, 1, -1},
                                                   {&Gfx::CornerCellPart, -1, -1},
                                                   {&Gfx::HorLineCellPart, 1, -1},
                                                   {&Gfx::CornerCellPart, 1, 1},
                                                   {&Gfx::VerLineCellPart, 1, -1},
                                                   {&Gfx::TwoCornersCellPart, 1, -1},
                                                   {&Gfx::InnerCornerCellPart, 1, -1},
                                                   {&Gfx::CornerCellPart, -1, 1},
                                                   {&Gfx::TwoCornersCellPart, -1, -1},
                                                   {&Gfx::VerLineCellPart, -1, -1},
                                                   {&Gfx::InnerCornerCellPart, -1, -1},
                                                   {&Gfx::HorLineCellPart, -1, 1},
                                                   {&Gfx::InnerCornerCellPart, 1, 1},
                                                   {&Gfx::InnerCornerCellPart, -1, 1},
                                                   {&Gfx::QuadCellPart, 1, -1}}};
}  // namespace

LevelHider::Forms LevelHider::GetFormsForLevelPoses(const OrderedSet<match3::GridCell>& cells) {
    const engine::Camera& camera = *Match3Scene::Instance()->boardCamera;
    // Half the screen's height over the camera's size: 1000 pixels and a size of 5 give 500 / 5 =
    // 100 pixels for a unit.
    const float pixelsPerUnit = engine::Screen::Instance().Size().y / 2 / camera.Size();
    const float half = game::match3scene::BoardView::CELL_HALF_SIZE * pixelsPerUnit;
    Forms forms;
    std::vector<match3::GridNode> visited;
    for (const match3::GridCell& cell : cells)
        for (const match3::GridNode& node : cell.EnumerateNodes()) {
            // Neighbouring cells share corners. One stamp is enough, as its code covers all the
            // cells around it.
            if (std::ranges::count(visited, node) > 0) continue;
            visited.push_back(node);
            // The corner belongs to a lit cell, so the code is not 0 and the entry without a
            // texture is not used.
            const auto& stamp =
                NodeStamps.at(static_cast<size_t>(match3::ViewsDotCoder::GetDotCodeInArea(cells, node)));
            const auto& texture = game::match3scene::M3Gfx::Instance().shared.*stamp.texture;
            const Vec2 place = camera.WorldToScreen(game::match3scene::BoardView::GetLocalPosition(node).xy());
            // The textures are drawn for 100 pixels a unit; at 50 pixels a unit they come out at
            // half their size.
            const Vec2 size = texture->Size() * (pixelsPerUnit / 100);
            // The stamp starts half a cell before the corner and runs across it. With x = -1 it
            // starts half a cell to the right and its width is negative, so it runs left.
            forms.push_back(
                {texture, {place.x - stamp.x * half, place.y - stamp.y * half, stamp.x * size.x, stamp.y * size.y}});
        }
    return forms;
}

// ---- What dims

void LevelHider::Created() {
    // Lit places let touches through to what lies below. Before the first Show there is no mask,
    // and nothing is caught.
    _hiderImage->SetFilter([this](Vec2 point) { return _mask && _mask->IsScreenPointHidden(point); });
    object.SetActive(false);
}

void LevelHider::Show(Forms forms, float animDuration) {
    constexpr float DARKNESS = 0.6f;
    _formsForRender = std::move(forms);
    RenderForms();
    // Stops a fade from Hide too, whose end would switch the object off again.
    _sequence.Kill();
    // Only a hider that was off starts from clear; one that is still fading goes on from the
    // opacity it has.
    if (!object.ActiveSelf()) _hiderImage->SetColor(_hiderImage->Color().WithAlpha(0));
    object.SetActive(true);
    FadeTo(DARKNESS, animDuration);
}

void LevelHider::Hide() {
    _sequence.Kill();
    FadeTo(0, 0.2f);
    // The object stays on for the 0.2 seconds of the fade, or the fade wouldn't be seen.
    _sequence.OnComplete([this] { object.SetActive(false); });
}

// Starts from the present opacity. It doesn't stop the fade before it, so callers kill that first,
// or two would write the same alpha.
void LevelHider::FadeTo(float opacity, float seconds) {
    _sequence =
        engine::Animate<float>([this] { return _hiderImage->Color().a; },
                               [this](float alpha) { _hiderImage->SetColor(_hiderImage->Color().WithAlpha(alpha)); },
                               opacity, seconds)
            .SetOwner(this);
}

void LevelHider::RenderForms() {
    if (!_mask) {
        _mask = std::make_unique<ScreenMask>();
        _mask->ShowOn(*_hiderImage);
    }
    // This wipes the rings as well as the old cells.
    _mask->Clear();
    _mask->Paint([this](engine::Painter& painter) {
        for (const auto& [texture, rect] : _formsForRender)
            painter.Picture(*texture, {0, 0, texture->Size().x, texture->Size().y}, rect);
    });
}

// Adds to the mask without clearing it, so several rings can stand together. The mask must exist
// by now: Show has to come first.
void LevelHider::RenderHole(const engine::Object& place) {
    const auto hole = TutorialHiderHole::FromGuiObject(place, TutorialHiderHole::HoleType::Ring, -10);
    _mask->Paint([&](engine::Painter& painter) { hole.Stamp(painter); });
}

// ---- While a booster is in the hand

// The panels take a frame to their new places.
void LevelHiderPanel::Created() {
    LevelHider::Created();
    const auto follow = [this] {
        core::Juggler::InvokeAfterWaitFrame(
            this,
            [this] {
                // Asked after the wait, since the panel may have been hidden in that frame. No
                // fade here, as the dark is there already.
                if (_showed) Render(0);
            },
            1);
    };
    _screen += ScreenWatcher::Instance()->OnOrientationChanged.Add([follow](auto) { follow(); });
    _screen += ScreenWatcher::Instance()->OnRectDimensionsChanged.Add(follow);
}

// The cells are gathered once, here; a turn of the screen draws this same list again.
void LevelHiderPanel::Show() {
    _showed = true;
    _list.clear();
    for (const match3::BoardCell* cell : CurrentRound().EnabledBoardCells()) _list.insert(cell->Pos());
    Render(0.5f);
}

void LevelHiderPanel::Render(float animDuration) {
    // Named in full because the panel's own Show hides the one with arguments. It must precede the
    // rings, which need a fresh mask.
    LevelHider::Show(GetFormsForLevelPoses(_list), animDuration);
    // Drops what still waits for a panel from an earlier Render, so that it adds no second ring.
    _lit.clear();
    _lit += OnScreen<LevelBoostPanel>::WhenReady([this](LevelBoostPanel& panel) {
        const int chosen = game::match3scene::BoostMechView::CurrentInstance()->CurrentStockID();
        if (const auto* button = panel.GetBoostButton(chosen)) RenderHole(button->object);
    });
    if (game::match3scene::BoostMechView::CurrentInstance()->CurrentBoostID() == match3::BoostId::PAW) return;
    _lit += OnScreen<LevelProfilePanel>::WhenReady([this](LevelProfilePanel& panel) { RenderHole(*panel.Bg); });
}

void LevelHiderPanel::Hide() {
    // Done even if nothing is shown, so that no late panel gets a ring. A repeated Hide goes no
    // further and doesn't start the fade again.
    _lit.clear();
    if (std::exchange(_showed, false)) LevelHider::Hide();
}

}  // namespace ui

// The panels around map and level in all of their states, on screens of all shapes.
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "TempFolder.h"
#include "base/Text.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/Picture.h"
#include "engine/draw/MouseCursor.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/board/BoardView.h"
#include "hud/States.h"
#include "match3/core/BoardCell.h"
#include "match3/mechs/magictime/MagicTimeMech.h"
#include "ui/framework/Panel.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/framework/UiCanvas.h"
#include "ui/framework/WindowsHider.h"

namespace {

using engine::Object;
using engine::Rect;
using engine::Rectangle;
using engine::Vec2;
using game::match3scene::Match3Scene;

// Active alone isn't enough: a panel that has been faded out entirely may still be active, and a
// player doesn't see it.
std::vector<const ui::Panel*> PanelsSeen() {
    std::vector<const ui::Panel*> seen;
    for (const ui::Panel* panel : ui::UiCanvas::Instance()->UiLowerLayer().GetAllInChildren<ui::Panel>())
        if (panel->object.Active() && engine::OpacityGroup::Opacity(&panel->object) > 0) seen.push_back(panel);
    return seen;
}

// As the table of states has them.
std::string NamesOfPanelsSeen() {
    // Only the ending of the present orientation is cut off. Upright,
    // "LevelConditionPanelVertical" becomes "LevelConditionPanel", while a panel left over from
    // the other orientation keeps its "Horizontal" and so gives itself away.
    const std::string_view form = ui::ScreenWatcher::Instance()->IsVertical() ? "Vertical" : "Horizontal";
    std::vector<std::string> names;
    for (const ui::Panel* panel : PanelsSeen()) {
        std::string_view name = panel->object.name;
        if (name.ends_with(form)) name.remove_suffix(form.size());
        names.emplace_back(name);
    }
    return text::Join(names, " ");
}

// ---- Where things stand

Rect OnScreen(const Rectangle& place, const Rect& area) {
    // The corners are sorted after the conversion, so width and height aren't negative even if an
    // axis is mirrored on the way to the screen.
    const Vec2 a = place.LocalToScreen(area.Min()), b = place.LocalToScreen(area.Max());
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

// The place of the text itself, not of the room it is laid in, which may be far larger. An align
// value of 1 gives a side of 0.5: text 80 wide in a room of 200 leaves 120 free and moves by 60.
// In height it is taken as centred.
Rect AreaOf(const engine::Label& label) {
    const Rect room = label.rectangle.Area();
    const Vec2 taken = label.Laid().Size(), free = room.Size() - taken;
    const float side = static_cast<float>(label.Format().align) / 2;
    return {room.x + free.x * side, room.y + free.y / 2, taken.x, taken.y};
}

// Edges that merely meet don't count. If one area ends at 100, another that begins at 99 is still
// let through, as 99 + 1 isn't less than 100; one that begins at 98 overlaps.
bool Overlap(const Rect& a, const Rect& b) {
    constexpr float TOUCH = 1;  // in pixels
    return a.Min().x + TOUCH < b.Max().x && b.Min().x + TOUCH < a.Max().x && a.Min().y + TOUCH < b.Max().y &&
           b.Min().y + TOUCH < a.Max().y;
}

// One pixel of slack on each side, so that rounding isn't taken for a fault.
bool Holds(const Rect& outer, const Rect& inner) {
    return inner.Min().x >= outer.Min().x - 1 && inner.Min().y >= outer.Min().y - 1 &&
           inner.Max().x <= outer.Max().x + 1 && inner.Max().y <= outer.Max().y + 1;
}

// Something that is seen of a panel. Other panels may stand on its background.
struct Piece {
    // Both pointers are borrowed from the canvas, so a piece is of use only as long as its panel
    // lives.
    const Object* object;
    const ui::Panel* panel;
    Rect place;
    std::string Name() const { return panel->object.name + "/" + object->name; }
};

// The graphic's own alpha and the opacity of the groups are multiplied: 0.8 of each makes 0.64,
// which is already too light to count.
bool IsSeen(const engine::Graphic& graphic) {
    constexpr float LIGHT = 0.65f;  // rays and glows may lie on anything
    return graphic.IsRunning() && graphic.Color().a * engine::OpacityGroup::Opacity(&graphic.object) > LIGHT;
}

// Areas without a common part give a width or height of 0 instead of a negative one; PiecesOf
// relies on that to drop what is scrolled out of sight.
Rect Common(const Rect& a, const Rect& b) {
    const Vec2 min{std::max(a.Min().x, b.Min().x), std::max(a.Min().y, b.Min().y)};
    const Vec2 max{std::min(a.Max().x, b.Max().x), std::min(a.Max().y, b.Max().y)};
    return {min.x, min.y, std::max(max.x - min.x, 0.f), std::max(max.y - min.y, 0.f)};
}

// Of a list that is scrolled only a part is seen.
Rect Masked(const Object& object, Rect place) {
    // Begins with the object itself and goes up to the root. Each mask on the way cuts the place
    // further, so lists within lists work too.
    for (const Object* above = &object; above; above = above->Parent())
        if (above->Get<engine::Mask>()) {
            const Rectangle& mask = *Rectangle::Of(*above);
            place = Common(place, OnScreen(mask, mask.Area()));
        }
    return place;
}

std::vector<Piece> PiecesOf(const ui::Panel& panel) {
    std::vector<Piece> pieces;
    for (const engine::Graphic* graphic : panel.object.GetAllInChildren<engine::Graphic>()) {
        // A panel may hold another one. The graphics of the inner one are left to it, or they
        // would be collected twice and seem to lie on those of another panel.
        if (!IsSeen(*graphic) || graphic->object.GetInParents<ui::Panel>() != &panel) continue;
        const auto* label = dynamic_cast<const engine::Label*>(graphic);
        const Rect area = label ? AreaOf(*label) : graphic->rectangle.Area();
        const Rect place = Masked(graphic->object, OnScreen(graphic->rectangle, area));
        if (place.width > 0 && place.height > 0) pieces.push_back({&graphic->object, &panel, place});
    }
    return pieces;
}

Rect BoardOnScreen() {
    // Begins inside out, so that the first cell sets both corners.
    Vec2 min{1e9f, 1e9f}, max{-1e9f, -1e9f};
    const Match3Scene& scene = *Match3Scene::Instance();
    for (const match3::BoardCell* cell : Match3Scene::Instance()->LevelRound()->MechApi()->EnabledBoardCells())
        for (const float corner : {0.f, 1.f}) {
            // Corner 0 and corner 1 lie opposite each other in the cell, and that is enough to
            // span it.
            const auto place = game::match3scene::BoardView::GetLocalPosition(cell->Pos(), corner, corner);
            // The board is seen by a camera of its own, so its cells go through that camera and
            // not through a rectangle of the canvas, as the panels do.
            const Vec2 at =
                scene.boardCamera->WorldToScreen((scene.boardLayers.tile->transform.WorldPosition() + place).xy());
            min = {std::min(min.x, at.x), std::min(min.y, at.y)};
            max = {std::max(max.x, at.x), std::max(max.y, at.y)};
        }
    return {min.x, min.y, max.x - min.x, max.y - min.y};
}

// ---- What a player would mind

using Faults = std::set<std::string>;

void CheckRoom(const std::vector<Piece>& pieces, Faults& faults) {
    const Rect screen = engine::Screen::Instance().SafeArea();
    // On the map there is no board to measure; the flag also keeps the empty rectangle below from
    // being compared with anything.
    const bool isInLevel = Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded();
    const Rect board = isInLevel ? BoardOnScreen() : Rect();
    for (const Piece& piece : pieces) {
        if (!Holds(screen, piece.place)) faults.insert(piece.Name() + " isn't all on the screen");
        if (isInLevel && Overlap(board, piece.place)) faults.insert(piece.Name() + " lies on the board");
        for (const Piece& other : pieces) {
            // The pieces lie in one vector, so comparing addresses compares positions: each pair
            // is looked at once, with the earlier piece as the possible ground. Pieces of one
            // panel may lie on each other as they like.
            if (&other <= &piece || other.panel == piece.panel || !Overlap(piece.place, other.place)) continue;
            // A background excuses only what lies on it entirely. A piece that sticks out over its
            // edge is still a fault.
            const bool isGround = piece.object->name == "Back" && Holds(piece.place, other.place);
            const bool jumps = piece.object->name == "Happy" || other.object->name == "Happy";  // the cat, for joy
            if (!isGround && !jumps) faults.insert(other.Name() + " lies on " + piece.Name());
        }
    }
}

void CheckText(const Piece& piece, Faults& faults) {
    const auto* label = piece.object->Get<engine::Label>();
    if (!label) return;
    // A text fails in two ways: the laid block is larger than its room, or a single word is too
    // wide even at the smallest size the label may shrink to.
    const Vec2 room = label->rectangle.Size(), taken = label->Laid().Size();
    engine::TextFormat smallest = label->Format();
    // A minSize of 0 means that the label doesn't shrink, so its normal size is also the smallest.
    smallest.size = smallest.minSize > 0 ? smallest.minSize : smallest.size;
    smallest.minSize = 0;
    bool isCut = taken.x > room.x + 1 || taken.y > room.y + 1;
    for (const std::string_view word : text::Split(label->Text(), ' '))  // one without room is broken
        isCut |= engine::Text::PreferredSize(word, smallest).x > room.x + 1;
    if (isCut) faults.insert(piece.Name() + " is cut off: \"" + label->Text() + '"');
}

// Wherever it is seen, unless an overlay lies over all panels.
void CheckTouch(const Piece& piece, Faults& faults) {
    const auto* button = piece.object->Get<engine::Button>();
    if (!button) return;
    constexpr float THUMB = 130;  // in units of the canvas; what is played with is as large
    // From pixels to units of the canvas: with a scale of 1.5, a button of 195 pixels is 130
    // units. The place has been cut by the masks, so only the visible part counts.
    const Vec2 size = piece.place.Size() * (1 / ui::UiCanvas::Instance()->ScaleFactor());
    // The size is asked for only while there is a match scene, with one unit of tolerance.
    if (Match3Scene::Instance() && std::min(size.x, size.y) < THUMB - 1) faults.insert(piece.Name() + " is too small");
    // The middle and four points a fifth of the way in from the edges. On a button of 100 by 50
    // the first of those lies 20 and 10 from its corner.
    for (const Vec2 part : {Vec2{0.5f, 0.5f}, {0.2f, 0.2f}, {0.8f, 0.2f}, {0.2f, 0.8f}, {0.8f, 0.8f}}) {
        const Object* hit = engine::Pointers::Find(piece.place.Min() + piece.place.Size() * part);
        // What was hit lies outside the panels' layer, so it is an overlay and takes the touch
        // rightly.
        if (hit && !hit->IsBelow(ui::UiCanvas::Instance()->UiLowerLayer())) continue;
        if (!hit || !hit->IsBelow(button->object))
            faults.insert(piece.Name() + " isn't touched, but " + (hit ? hit->name : "nothing"));
    }
}

// Its panel waits behind what has been opened over it.
bool IsDimmed(const ui::Panel& panel) {
    using engine::World;
    // Order in the tree decides what is drawn over what: a panel that comes before a hider with
    // its picture switched on lies behind it. Such a panel is left out of the checks, as its
    // buttons couldn't be touched anyway.
    for (const auto* hider : ui::UiCanvas::Instance()->UiLowerLayer().GetAllInChildren<ui::WindowsHider>())
        if (hider->object.Get<engine::Picture>()->IsEnabled() &&
            World::TreeOrder(panel.object) < World::TreeOrder(hider->object))
            return true;
    return false;
}

struct OnEachScreen : testing::TestWithParam<std::tuple<hud::Screen, const char*>> {};

TEST_P(OnEachScreen, PanelsHaveRoomAndAreTouchedWhereTheyAreSeen) {
    const auto& [screen, language] = GetParam();
    TempFolder user;
    hud::Player player(user.path, screen, language);
    for (const hud::State& state : hud::States) {
        // One player goes through all the states, so each is reached from where the one before it
        // ended. The order of the table matters.
        state.reach(player);
        // Collected anew for each state, since the panels of the last one may be gone.
        std::vector<Piece> pieces;
        for (const ui::Panel* panel : PanelsSeen())
            if (!IsDimmed(*panel)) std::ranges::copy(PiecesOf(*panel), std::back_inserter(pieces));
        // A set, so that a button missed at several of its five points is reported once.
        Faults faults;
        CheckRoom(pieces, faults);
        for (const Piece& piece : pieces) {
            CheckText(piece, faults);
            CheckTouch(piece, faults);
        }
        for (const std::string& fault : faults) ADD_FAILURE() << state.name << ": " << fault;
    }
}

// Names of tests may hold only letters, digits and underscores: "16-9-upright" with "en" becomes
// "16_9_upright_en".
std::string NameOfScreen(const testing::TestParamInfo<OnEachScreen::ParamType>& test) {
    return text::Replace(std::get<0>(test.param).name, "-", "_") + "_" + std::get<1>(test.param);
}

// A unit of the canvas is less than a pixel there, or more.
std::vector<hud::Screen> FineAndCoarse() {
    std::vector<hud::Screen> screens;
    for (const int shortSide : {720, 1440})
        for (hud::Screen& screen : hud::Screens(shortSide)) {
            // Only screens with a cut-out are taken, which keeps the number of runs down.
            if (screen.cutOut == Vec2()) continue;
            // The same shapes come once for 720 and once for 1440, and names within a suite must
            // differ.
            screen.name += "-" + std::to_string(shortSide);
            screens.push_back(screen);
        }
    return screens;
}

INSTANTIATE_TEST_SUITE_P(, OnEachScreen,
                         testing::Combine(testing::ValuesIn(hud::Screens(1080)), testing::Values("en", "ru")),
                         NameOfScreen);
// The prefix keeps these runs apart from those above, which belong to the same suite and have
// none.
INSTANTIATE_TEST_SUITE_P(Of, OnEachScreen, testing::Combine(testing::ValuesIn(FineAndCoarse()), testing::Values("en")),
                         NameOfScreen);

struct OnAScreenThatTurns : testing::TestWithParam<const char*> {};

// Also back before the panels have come up, and before they know.
TEST_P(OnAScreenThatTurns, ExactlyThePanelsOfTheStateAreThere) {
    TempFolder user;
    const auto screens = hud::Screens(1080);
    // The name has to be in the list, as what is found is used without a check. The parameters
    // below must therefore match names of hud::Screens.
    hud::Player player(user.path, *std::ranges::find(screens, GetParam(), &hud::Screen::name), "en");
    // Swaps the sides of the window: 1080 by 1920 becomes 1920 by 1080, and the next call turns it
    // back.
    auto turn = [&player] {
        const Vec2 size = engine::Screen::Instance().Size();
        player.stage.window.SetSize(static_cast<int>(size.y), static_cast<int>(size.x));
    };
    for (const hud::State& state : hud::States) {
        SCOPED_TRACE(state.name);
        state.reach(player);
        EXPECT_EQ(NamesOfPanelsSeen(), state.panels);
        // The turns come 0.2 seconds apart, then at once, and then there is time to settle. Three
        // is an odd number, so the panels are compared at the end in the other orientation than
        // the one they were reached in.
        for (const float seconds : {0.2f, 0.f, 0.8f}) {
            turn();
            player.hand.Wait();
            // NamesOfPanelsSeen leaves the ending of the wrong orientation in place, so finding it
            // anywhere means that a panel of the old form is still seen.
            const char* other = ui::ScreenWatcher::Instance()->IsVertical() ? "Horizontal" : "Vertical";
            EXPECT_EQ(NamesOfPanelsSeen().find(other), std::string::npos) << NamesOfPanelsSeen();
            if (seconds > 0) player.hand.Wait(seconds);
        }
        EXPECT_EQ(NamesOfPanelsSeen(), state.panels) << "turned";
        EXPECT_EQ(engine::MouseCursor::Instance() != nullptr, state.name == std::string_view("booster"));
    }
    // Magic time goes on spending the turns that were left.
    const auto& magicTime = *Match3Scene::Instance()->LevelRound()->MechApi()->MagicTimeMech;
    // Needs the last state of the table to leave a level loaded. Below 5 the counter has begun to
    // move, so a panel that was built anew with an old number would be noticed.
    player.hand.WaitUntil([&] { return magicTime.Started() && magicTime.SpawnCounter() < 5; }, 20);
    turn();
    player.hand.Wait(0.2f);
    // The label has to agree with the mechanism's own counter at this moment, not with a number
    // noted before the turn.
    EXPECT_EQ(player.hand.Read(hud::Fitting("LevelConditionPanel") + "/Turns"),
              std::to_string(magicTime.SpawnCounter()));
}

INSTANTIATE_TEST_SUITE_P(, OnAScreenThatTurns, testing::Values("16-9-upright", "16-9-lying"),
                         [](const auto& test) { return text::Replace(test.param, "-", "_"); });

}  // namespace

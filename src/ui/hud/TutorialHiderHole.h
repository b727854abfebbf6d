#pragma once
#include "engine/Math.h"

namespace engine {
class Object;
class Painter;
}  // namespace engine
namespace match3 {
class GridCell;
}

namespace ui {

// A lit place in what dims the screen.
struct TutorialHiderHole {
    enum class HoleType { Rect = 0, Ring = 1, RoundRect = 2 };

    engine::Rect ScreenRect;
    HoleType Type = HoleType::Rect;

    // `padSize` is added to its width and height, in units of the canvas.
    static TutorialHiderHole FromGuiObject(const engine::Object& guiObject, HoleType type, float padSize);
    // A hole of that size about a place of the map, moved by so many pixels; `padY` moves it down.
    static TutorialHiderHole FromMapObject(engine::Vec2 place, float w, float h, HoleType type, float padX, float padY);
    static TutorialHiderHole FromM3BoardCell(const match3::GridCell& cell);

    void Stamp(engine::Painter& painter) const;  // paints the hole onto a mask
};

}  // namespace ui

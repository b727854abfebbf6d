/*
 * Scales its object so that content drawn for a set size fits the room that Start measures once.
 * Start throws if neither size is above 0, notes the room and how the screen stands, then fits.
 * Enabled and Update do nothing until that room is known.
 */
#include "ui/framework/ChildrenFitter.h"

#include <algorithm>
#include <stdexcept>

#include "base/Log.h"
#include "engine/scene/Fields.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/framework/UiCanvas.h"

namespace ui {

COMPONENT(ChildrenFitter, CanvasPart, BASE_HEIGHT, BASE_WIDTH, SCALE_BY_CANVAS, SCALE_UPWARDS, NeedLog)

void ChildrenFitter::Start() {
    if (BASE_WIDTH <= 0 && BASE_HEIGHT <= 0)
        throw std::invalid_argument("Child fitter must have at least one non zero field");
    _verticalOnStart = ScreenWatcher::Instance()->IsVertical();
    _room = (SCALE_BY_CANVAS ? *engine::Rectangle::Of(UiCanvas::Instance()->object) : rectangle).Size();
    Fit();
}

void ChildrenFitter::Enabled() {
    if (_room.x > 0) Fit();
}

// Whatever animates it leaves it at another scale.
void ChildrenFitter::Update() {
    if (_room.x > 0 && object.transform.Scale().x != _scale) Fit();
}

void ChildrenFitter::Fit() {
    _scale = ScaleNow();
    if (NeedLog)
        logs::Info("CHECK ChildrenFitter {}: began {}, is {}, room {} x {} for {} x {}, scale {}", object.name,
                   _verticalOnStart ? "upright" : "lying",
                   ScreenWatcher::Instance()->IsVertical() ? "upright" : "lying", _room.x, _room.y, BASE_WIDTH,
                   BASE_HEIGHT, _scale);
    object.transform.SetScale({_scale, _scale, 1});
}

float ChildrenFitter::ScaleNow() const {
    engine::Vec2 room = _room;
    if (BASE_WIDTH > 0 && BASE_HEIGHT > 0) {
        // The room was measured as the screen stood at the start, so a turn swaps its sides. With
        // a base of 1000 x 2000 and a room of 2000 x 1000, the turned screen gives min(1, 1) = 1;
        // unswapped it would be 0.5.
        if (ScreenWatcher::Instance()->IsVertical() != _verticalOnStart) std::swap(room.x, room.y);
        return std::min(room.x / BASE_WIDTH, room.y / BASE_HEIGHT);
    }
    const float scale = BASE_WIDTH > 0 ? room.x / BASE_WIDTH : room.y / BASE_HEIGHT;
    // A room 2500 wide for a base of 2000 gives 1.25, which is cut to 1 unless SCALE_UPWARDS is
    // set.
    return SCALE_UPWARDS ? scale : std::min(scale, 1.f);
}

}  // namespace ui

#pragma once
#include <string>

#include "core/Action.h"
#include "engine/motion/Tween.h"

namespace engine {
class Camera;
class Graphic;
class Object;
class OpacityGroup;
class Path;
class Rectangle;
class Renderer;
class ScrollView;
}  // namespace engine

// Tweens that name their origin when they outlive what they change: the caller's `info`, such as "IconButton::Show
// (1)", stands in the error. Those of the engine end silently then. With `snapping` the values are whole numbers.
namespace core {

using engine::Tween;
using engine::Vec2;
using engine::Vec3;

Tween DOLocalMoveDbg(engine::Object* target, std::string info, Vec3 to, float duration, bool snapping = false);
Tween DOLocalMoveXDbg(engine::Object* target, std::string info, float to, float duration, bool snapping = false);
Tween DOLocalMoveYDbg(engine::Object* target, std::string info, float to, float duration, bool snapping = false);
Tween DOLocalMoveZDbg(engine::Object* target, std::string info, float to, float duration, bool snapping = false);
Tween DOMoveDbg(engine::Object* target, std::string info, Vec3 to, float duration, bool snapping = false);
Tween DOMoveXDbg(engine::Object* target, std::string info, float to, float duration, bool snapping = false);
Tween DOMoveYDbg(engine::Object* target, std::string info, float to, float duration, bool snapping = false);
Tween DOMoveZDbg(engine::Object* target, std::string info, float to, float duration, bool snapping = false);
// At an even speed on a smooth curve from where it is through all the points, of its parent or of the world; or along a
// ready path from its beginning.
Tween DOLocalPathDbg(engine::Object* target, std::string info, std::vector<Vec2> points, float duration);
Tween DOLocalPathDbg(engine::Object* target, std::string info, const engine::Path& path, float duration);
Tween DOPathDbg(engine::Object* target, std::string info, std::vector<Vec2> points, float duration);
Tween DOPathDbg(engine::Object* target, std::string info, const engine::Path& path, float duration);
Tween DOScaleDbg(engine::Object* target, std::string info, Vec3 to, float duration);
// Scales the object alike in all directions.
Tween DOScaleDbg(engine::Object* target, std::string info, float to, float duration);
Tween DOScaleXDbg(engine::Object* target, std::string info, float to, float duration);
Tween DOScaleYDbg(engine::Object* target, std::string info, float to, float duration);
Tween DOScaleZDbg(engine::Object* target, std::string info, float to, float duration);

Tween DOFadeDbg(engine::OpacityGroup* target, std::string info, float to, float duration);
Tween DOFadeDbg(engine::Graphic* target, std::string info, float to, float duration);
Tween DOFadeDbg(engine::Renderer* target, std::string info, float to, float duration);
Tween DOColorDbg(engine::Graphic* target, std::string info, engine::Color to, float duration);
Tween DOOrthoSizeDbg(engine::Camera* target, std::string info, float to, float duration);

Tween DOSizeDeltaDbg(engine::Rectangle* target, std::string info, Vec2 to, float duration, bool snapping = false);
Tween DOAnchorPosDbg(engine::Rectangle* target, std::string info, Vec2 to, float duration, bool snapping = false);
Tween DOAnchorPosXDbg(engine::Rectangle* target, std::string info, float to, float duration, bool snapping = false);
Tween DOAnchorPosYDbg(engine::Rectangle* target, std::string info, float to, float duration, bool snapping = false);
// In jumps that are `jumpPower` high; at least one.
Tween DOJumpAnchorPosDbg(engine::Rectangle* target, std::string info, Vec2 to, float jumpPower, int numJumps,
                         float duration, bool snapping = false);

Tween DONormalizedPosDbg(engine::ScrollView* target, std::string info, Vec2 to, float duration, bool snapping = false);
Tween DOHorizontalNormalizedPosDbg(engine::ScrollView* target, std::string info, float to, float duration,
                                   bool snapping = false);
Tween DOVerticalNormalizedPosDbg(engine::ScrollView* target, std::string info, float to, float duration,
                                 bool snapping = false);

struct DOVirtualDbg {
    static Tween DelayedCall(std::string info, float delay, Action callback, bool ignoreTimeScale = false);
    // As the end of a pause: whoever sets another end replaces the call.
    static Tween DelayedCall2(std::string info, float delay, Action callback, bool ignoreTimeScale = false);
};

}  // namespace core

/*
 * Builds tweens that look up their target again at each step, and throw an error with the tween's
 * name and the caller's info once it is gone. The macros generate the plain ones: each joins a
 * Guard and a Property in Animate, and Register ties the result to the target's object. Jumps and
 * paths compute the position from the elapsed part instead, and read their starting point at the
 * first step. Delayed calls have no target and just add the info to errors of their callback.
 */
#include "core/tween/GuardedTweens.h"

#include <fmt/core.h>

#include <cmath>
#include <optional>
#include <stdexcept>

#include "engine/canvas/Graphic.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/ScrollView.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/motion/Path.h"

namespace core {

using engine::Camera;
using engine::Color;
using engine::Graphic;
using engine::Object;
using engine::OpacityGroup;
using engine::Rectangle;
using engine::Renderer;
using engine::ScrollView;

namespace {

float Snap(float value) { return std::nearbyint(value); }
Vec2 Snap(Vec2 value) { return {Snap(value.x), Snap(value.y)}; }
Vec3 Snap(Vec3 value) { return {Snap(value.x), Snap(value.y), Snap(value.z)}; }

// The target, as long as there is one.
template <class Target>
struct Guard {
    Target& operator()() const {
        // The pointer is for immediate use: the target may be gone by the next step, so callers
        // ask the guard again each time.
        if (Target* found = target.Get()) return *found;
        throw std::runtime_error(fmt::format("{} tween target fail! info: {}", name, info));
    }
    const char* name;
    engine::Ref<Target> target;
    std::string info;
};

// What ends all tweens of an object ends this one, too.
template <class Target>
Tween Register(Tween tween, const Guard<Target>& guard) {
    // Without a target nothing is registered and no error is raised here; that is left to the
    // first step that asks the guard.
    if (const Target* found = guard.target.Get()) {
        // Components are registered under the object they belong to, so one call for that object
        // reaches the tweens of its components as well.
        if constexpr (std::is_same_v<Target, Object>)
            tween.SetTarget(*found);
        else
            tween.SetTarget(found->object);
    }
    return tween;
}

template <class Target, class T>
struct Property {
    // Plain function pointers, so a property can be copied into the lambdas of a tween. The
    // functions given for them must not capture anything.
    T (*get)(Target&);
    void (*set)(Target&, T);
};

template <class Target, class T>
Tween Animate(Guard<Target> guard, Property<Target, T> property, T to, float duration, bool snapping = false) {
    // The guard is captured by value, and with it the name and the info for a late error.
    auto get = [guard, property] { return property.get(guard()); };
    auto set = [=](T value) {
        // Colors have no Snap, so the branch must be left out when compiling for them, not just
        // skipped at run time.
        if constexpr (!std::is_same_v<T, Color>)
            if (snapping) value = Snap(value);
        property.set(guard(), value);
    };
    return Register(engine::Animate<T>(get, set, to, duration), guard);
}

// These constants need static storage, as Along takes some of them by reference as template
// arguments.
const Property<Object, Vec3> localPosition{[](Object& o) { return o.transform.Position(); },
                                           [](Object& o, Vec3 p) { o.transform.SetPosition(p); }};
const Property<Object, Vec3> worldPosition{[](Object& o) { return o.transform.WorldPosition(); },
                                           [](Object& o, Vec3 p) { o.transform.SetWorldPosition(p); }};
const Property<Object, Vec3> scale{[](Object& o) { return o.transform.Scale(); },
                                   [](Object& o, Vec3 s) { o.transform.SetScale(s); }};
const Property<Rectangle, Vec2> anchoredPosition{[](Rectangle& r) { return r.AnchoredPosition(); },
                                                 [](Rectangle& r, Vec2 p) { r.SetAnchoredPosition(p); }};
const Property<ScrollView, Vec2> scrollPosition{[](ScrollView& s) { return s.Position(); },
                                                [](ScrollView& s, Vec2 p) { s.SetPosition(p); }};

// One direction of a property; the others stay as they are meanwhile.
template <const auto& whole, auto axis, class Target>
Property<Target, float> Along(Target*) {
    // The property and the axis are template arguments, so these lambdas capture nothing and
    // convert to function pointers. The unnamed parameter serves only to deduce the target's type.
    return {[](Target& target) { return whole.get(target).*axis; },
            [](Target& target, float value) {
                // Read again at each step, so tweens of different axes can run side by side.
                // Writing x = 5 to (1, 2, 3) gives (5, 2, 3), with y and z as another tween has
                // just left them.
                auto all = whole.get(target);
                all.*axis = value;
                whole.set(target, all);
            }};
}

// Fades change the alpha alone and take red, green and blue from the current color at each step.
template <class Target>
const Property<Target, float> alpha{[](Target& t) { return t.Color().a; },
                                    [](Target& t, float a) { t.SetColor(t.Color().WithAlpha(a)); }};
const Property<OpacityGroup, float> opacity{[](OpacityGroup& g) { return g.Opacity(); },
                                            [](OpacityGroup& g, float o) { g.SetOpacity(o); }};
const Property<Graphic, Color> color{[](Graphic& g) { return g.Color(); }, [](Graphic& g, Color c) { g.SetColor(c); }};
const Property<Camera, float> orthoSize{[](Camera& c) { return c.Size(); }, [](Camera& c, float s) { c.SetSize(s); }};
const Property<Rectangle, Vec2> sizeDelta{[](Rectangle& r) { return r.SizeDelta(); },
                                          [](Rectangle& r, Vec2 s) { r.SetSizeDelta(s); }};

}  // namespace

// NOLINTBEGIN(bugprone-macro-parentheses): types can't stand in any
#define GUARDED_TWEEN(Name, Target, Value, property)                              \
    Tween Name##Dbg(Target* target, std::string info, Value to, float duration) { \
        return Animate({#Name, target, std::move(info)}, property, to, duration); \
    }
// DOMove becomes the function DOMoveDbg and the name "DOMove" in errors. The property is expanded
// inside the function, where Along can use its parameter `target`. Such arguments stand in
// parentheses, because the preprocessor would split them at the comma between the template
// arguments.
#define SNAPPING_TWEEN(Name, Target, Value, property)                                            \
    Tween Name##Dbg(Target* target, std::string info, Value to, float duration, bool snapping) { \
        return Animate({#Name, target, std::move(info)}, property, to, duration, snapping);      \
    }
// NOLINTEND(bugprone-macro-parentheses)

SNAPPING_TWEEN(DOLocalMove, Object, Vec3, localPosition)
SNAPPING_TWEEN(DOLocalMoveX, Object, float, (Along<localPosition, &Vec3::x>(target)))
SNAPPING_TWEEN(DOLocalMoveY, Object, float, (Along<localPosition, &Vec3::y>(target)))
SNAPPING_TWEEN(DOLocalMoveZ, Object, float, (Along<localPosition, &Vec3::z>(target)))
SNAPPING_TWEEN(DOMove, Object, Vec3, worldPosition)
SNAPPING_TWEEN(DOMoveX, Object, float, (Along<worldPosition, &Vec3::x>(target)))
SNAPPING_TWEEN(DOMoveY, Object, float, (Along<worldPosition, &Vec3::y>(target)))
SNAPPING_TWEEN(DOMoveZ, Object, float, (Along<worldPosition, &Vec3::z>(target)))
GUARDED_TWEEN(DOScale, Object, Vec3, scale)
GUARDED_TWEEN(DOScaleX, Object, float, (Along<scale, &Vec3::x>(target)))
GUARDED_TWEEN(DOScaleY, Object, float, (Along<scale, &Vec3::y>(target)))
GUARDED_TWEEN(DOScaleZ, Object, float, (Along<scale, &Vec3::z>(target)))
Tween DOScaleDbg(Object* target, std::string info, float to, float duration) {
    // The Vec3 overload does the work, so errors carry the name DOScale here, too.
    return DOScaleDbg(target, std::move(info), Vec3(to, to, to), duration);
}

// The overloads of DOFade differ in the target's type, which also picks where the opacity is kept.
GUARDED_TWEEN(DOFade, OpacityGroup, float, opacity)
GUARDED_TWEEN(DOFade, Graphic, float, alpha<Graphic>)
GUARDED_TWEEN(DOFade, Renderer, float, alpha<Renderer>)
GUARDED_TWEEN(DOColor, Graphic, Color, color)
GUARDED_TWEEN(DOOrthoSize, Camera, float, orthoSize)

SNAPPING_TWEEN(DOSizeDelta, Rectangle, Vec2, sizeDelta)
SNAPPING_TWEEN(DOAnchorPos, Rectangle, Vec2, anchoredPosition)
SNAPPING_TWEEN(DOAnchorPosX, Rectangle, float, (Along<anchoredPosition, &Vec2::x>(target)))
SNAPPING_TWEEN(DOAnchorPosY, Rectangle, float, (Along<anchoredPosition, &Vec2::y>(target)))
SNAPPING_TWEEN(DONormalizedPos, ScrollView, Vec2, scrollPosition)
SNAPPING_TWEEN(DOHorizontalNormalizedPos, ScrollView, float, (Along<scrollPosition, &Vec2::x>(target)))
SNAPPING_TWEEN(DOVerticalNormalizedPos, ScrollView, float, (Along<scrollPosition, &Vec2::y>(target)))

Tween DOJumpAnchorPosDbg(Rectangle* target, std::string info, Vec2 to, float jumpPower, int numJumps, float duration,
                         bool snapping) {
    Guard<Rectangle> guard{"DOJumpAnchorPos", target, std::move(info)};
    // At least one jump is made, even if zero or fewer are asked for. The lambda is mutable
    // because it keeps its start between steps.
    auto jump = [=, jumps = std::max(numJumps, 1), from = Vec2(), begun = false](float part) mutable {
        Rectangle& rectangle = guard();
        // The start is read at the first step rather than at creation, so the rectangle may still
        // move before the tween begins.
        if (!std::exchange(begun, true)) from = rectangle.AnchoredPosition();
        // Two jumps give four halves. At part 0.25 `half` is 1, the first peak; at 0.375 `way` is
        // 1.5, which counts as 0.5 on the way down and gives 0.75 of the power; at 0.5 `way` is 0,
        // on the ground. At part 1 it is 0 again, so the jump ends exactly at `to`.
        float half = part * static_cast<float>(jumps) * 2, way = std::fmod(half, 2.f);  // up to 1 and down again
        float height = jumpPower * Eased(engine::Ease::OutQuad, way > 1 ? 2 - way : way);
        // The ground line moves evenly in x, but eased in y, and the height is added on top.
        Vec2 ground{engine::Lerp(from.x, to.x, part), engine::Lerp(from.y, to.y, Eased(engine::Ease::OutQuad, part))};
        Vec2 position = ground + Vec2{0, height};
        rectangle.SetAnchoredPosition(snapping ? Snap(position) : position);
    };
    // The curves are already in `jump`; any other easing would bend the motion a second time.
    return Register(engine::Animate(duration, jump), guard).SetEase(engine::Ease::Linear);
}

using FindPath = std::function<engine::Path(Vec2 from)>;  // asked when the way begins

static FindPath Through(std::vector<Vec2> points) {
    return [points = std::move(points)](Vec2 from) mutable {
        // The current place becomes the first point: from (0, 0), the points (4, 0) and (4, 3)
        // make a path of three. This changes the stored list, so the function is meant to be asked
        // once for each tween, as FollowPath does.
        points.insert(points.begin(), from);
        return engine::Path(points);
    };
}

static Tween FollowPath(Guard<Object> guard, Property<Object, Vec3> place, FindPath find, float duration) {
    auto move = [=, path = std::optional<engine::Path>()](float part) mutable {
        // The path is flat, so z is read at each step and written back unchanged.
        const Vec3 now = place.get(guard());
        // Found at the first step and kept, since asking later would start the path from a point
        // halfway along it.
        if (!path) path = find(now.xy());
        place.set(guard(), {path->At(part), now.z});
    };
    return Register(engine::Animate(duration, std::move(move)), guard);
}

Tween DOLocalPathDbg(Object* target, std::string info, std::vector<Vec2> points, float duration) {
    return FollowPath({"DOLocalPath", target, std::move(info)}, localPosition, Through(std::move(points)), duration);
}
Tween DOLocalPathDbg(Object* target, std::string info, const engine::Path& path, float duration) {
    // A finished path ignores where the object stands: the first step puts it on the path.
    return FollowPath(
        {"DOLocalPath", target, std::move(info)}, localPosition, [path](Vec2) { return path; }, duration);
}

// The same as DOLocalPathDbg, but the points and the start are in world space.
Tween DOPathDbg(Object* target, std::string info, std::vector<Vec2> points, float duration) {
    return FollowPath({"DOPath", target, std::move(info)}, worldPosition, Through(std::move(points)), duration);
}
Tween DOPathDbg(Object* target, std::string info, const engine::Path& path, float duration) {
    return FollowPath(
        {"DOPath", target, std::move(info)}, worldPosition, [path](Vec2) { return path; }, duration);
}

static Action Named(std::string info, Action callback) {
    return [info = std::move(info), callback = std::move(callback)] {
        try {
            // An empty callback is allowed and does nothing, so the tween then serves as a mere
            // delay.
            if (callback) callback();
        } catch (const std::exception& failure) {
            // The new error keeps just the message of the old one, not its type. Exceptions that
            // don't derive from std::exception pass through unchanged.
            throw std::runtime_error(
                fmt::format("DelayedCall callback fail! info:{}, msg={}, stack= stackEnd", info, failure.what()));
        }
    };
}

Tween DOVirtualDbg::DelayedCall(std::string info, float delay, Action callback, bool ignoreTimeScale) {
    // No target is registered, so ending the tweens of an object doesn't stop this call; the
    // caller has to keep the tween to cancel it.
    Tween tween = engine::DelayedCall(delay, Named(std::move(info), std::move(callback)));
    return ignoreTimeScale ? tween.SetUnscaled() : tween;
}

Tween DOVirtualDbg::DelayedCall2(std::string info, float delay, Action callback, bool ignoreTimeScale) {
    // The delay is an animation that changes nothing, and the callback is its completion handler.
    Tween tween = engine::Animate(delay, [](float) {});
    if (ignoreTimeScale) tween.SetUnscaled();
    return tween.OnComplete(Named(std::move(info), std::move(callback)));
}

}  // namespace core

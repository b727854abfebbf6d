/*
 * Combines the groups on an object and its parents into one answer. Opacities multiply, so 0.5
 * inside 0.5 gives 0.25, while a single group that refuses is enough to turn Interactive() or
 * CatchesInput() false.
 */
#include "engine/canvas/OpacityGroup.h"

#include "engine/canvas/TouchLock.h"
#include "engine/scene/Fields.h"

namespace engine {

OpacityGroup::OpacityGroup() { BeFoundAs(this); }

// Calls visit(group) for those of the object and of all above it.
template <class F>
void OpacityGroup::EachAbove(const Object* object, F visit) {
    // Objects without a rectangle and disabled groups are passed over; for null, nothing is
    // visited and the callers' starting values stand.
    for (; object; object = object->Parent())
        if (const Rectangle* place = Rectangle::Of(*object))
            if (const auto* group = place->Part<OpacityGroup>(); group && group->IsEnabled()) visit(*group);
}

float OpacityGroup::Opacity(const Object* object) {
    float opacity = 1;
    EachAbove(object, [&](auto& group) { opacity *= group._opacity; });
    return opacity;
}

bool OpacityGroup::Interactive(const Object* object) {
    bool all = true;
    EachAbove(object, [&](auto& group) { all = all && group._interactive; });
    return all;
}

bool OpacityGroup::CatchesInput(const Object* object) {
    bool all = true;
    EachAbove(object, [&](auto& group) { all = all && group._catchesInput; });
    // A held TouchLock on the object or above it refuses input, too.
    for (; all && object; object = object->Parent()) {
        const Rectangle* place = Rectangle::Of(*object);
        const auto* lock = place ? place->Part<TouchLock>() : nullptr;
        all = !lock || !lock->IsHeld();
    }
    return all;
}

COMPONENT(OpacityGroup, CanvasPart, _opacity, _interactive, _catchesInput)

}  // namespace engine

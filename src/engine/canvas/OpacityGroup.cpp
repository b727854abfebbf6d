#include "engine/canvas/OpacityGroup.h"

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Mask.h"
#include "engine/scene/Fields.h"

namespace engine {

OpacityGroup::OpacityGroup() {
    if (rectangle._group) throw std::logic_error("an object has one opacity group: " + object.name);
    rectangle._group = this;
}

// Calls visit(group) for those of the object and of all above it.
template <class F>
void OpacityGroup::EachAbove(const Object* object, F visit) {
    for (; object; object = object->Parent())
        if (const Rectangle* place = Rectangle::Of(*object); place && place->_group && place->_group->IsEnabled())
            visit(*place->_group);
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
    return all;
}

Graphic::Graphic() {
    if (rectangle._graphic) throw std::logic_error("an object shows one thing: " + object.name);
    rectangle._graphic = this;
}

Mask::Mask() { rectangle._mask = this; }

COMPONENT_FIELDS(Graphic, CanvasPart, _color, _touchable)
COMPONENT(Mask, CanvasPart, _byPicture)
COMPONENT(OpacityGroup, CanvasPart, _opacity, _interactive, _catchesInput)

}  // namespace engine

/*
 * Makes graphics findable as Graphic, whatever their derived type, with shared fields.
 */
#include "engine/canvas/Graphic.h"

#include "engine/scene/Fields.h"

namespace engine {

Graphic::Graphic() { BeFoundAs(this); }

COMPONENT_FIELDS(Graphic, CanvasPart, _color, _touchable)

}  // namespace engine

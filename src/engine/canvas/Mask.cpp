/*
 * Makes masks findable by their type and declares their field.
 */
#include "engine/canvas/Mask.h"

#include "engine/scene/Fields.h"

namespace engine {

Mask::Mask() { BeFoundAs(this); }

COMPONENT(Mask, CanvasPart, _byPicture)

}  // namespace engine

/*
 * Makes FullscreenButton a scene component, adding no fields to IconButton's.
 */
#include "ui/components/FullscreenButton.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(FullscreenButton)

}  // namespace ui

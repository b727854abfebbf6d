/*
 * Declares both panels as components, with no fields of their own.
 */
#include "ui/hud/PlainPanels.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(ProgressPanel)
COMPONENT(TimerPanel)

}  // namespace ui

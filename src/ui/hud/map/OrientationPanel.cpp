/*
 * Binds the button and the hint as fields of the panel.
 */
#include "ui/hud/map/OrientationPanel.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(OrientationPanel, PanelVerticalGroup, _orientationBtn, _hint)

}  // namespace ui

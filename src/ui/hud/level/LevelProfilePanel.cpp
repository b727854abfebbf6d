#include "ui/hud/level/LevelProfilePanel.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(LevelProfilePanel, Panel, _animator)

}  // namespace ui

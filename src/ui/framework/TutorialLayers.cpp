/*
 * Lists the three references that the component exposes as its fields.
 */
#include "ui/framework/TutorialLayers.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(TutorialLayers, Component, _hider, _contentLayer, _nonGuiInteractionLocker)

}  // namespace ui

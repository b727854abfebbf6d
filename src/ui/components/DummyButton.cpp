/*
 * Makes DummyButton a scene component without fields of its own.
 */
#include "ui/components/DummyButton.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(DummyButton)

}  // namespace ui

/*
 * Registers the button's label as a field on top of BaseButton.
 */
#include "ui/components/SimpleTextButton.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(SimpleTextButton, BaseButton, _textLabel)

}  // namespace ui

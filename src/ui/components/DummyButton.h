#pragma once
#include "ui/framework/BaseButton.h"

namespace ui {

// Nothing but a sound.
class DummyButton final : public BaseButton {};

}  // namespace ui

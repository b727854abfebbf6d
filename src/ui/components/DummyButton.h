#pragma once
#include "ui/framework/BaseButton.h"

namespace ui {

// A button that makes its sound and does nothing else.
class DummyButton final : public BaseButton {};

}  // namespace ui

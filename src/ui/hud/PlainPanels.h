#pragma once
#include "ui/framework/Panel.h"

namespace ui {

// Panels that are no more than what their templates put into them: a bar, and a clock. Whoever shows one fills it.
class ProgressPanel final : public Panel {};
class TimerPanel final : public Panel {};

}  // namespace ui

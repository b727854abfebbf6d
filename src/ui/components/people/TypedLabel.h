#pragma once
#include <string>

#include "engine/canvas/Label.h"

namespace ui {

// A name that somebody has typed, in one line. Where even the smallest letters don't fit it ends with "..".
void ShowName(engine::Label& label, const std::string& name);

}  // namespace ui

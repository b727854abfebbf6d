#pragma once
#include <string_view>

#include "engine/canvas/Label.h"

namespace ui {

// Time that is left, on a label. It may be asked each frame: a new text is written only when it reads differently.
class Countdown {
public:
    void Show(engine::Label& label, int64_t seconds, bool showSeconds, std::string_view ahead = {});

private:
    int64_t _step = 0, _count = 0;
};

}  // namespace ui

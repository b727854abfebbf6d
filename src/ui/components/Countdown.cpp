/*
 * Writes the remaining time on a label, but only when the count of its smallest visible unit has
 * changed.
 */
#include "ui/components/Countdown.h"

#include "game/library/TimeUtil.h"

namespace ui {

using game::library::TimeUtil;

void Countdown::Show(engine::Label& label, int64_t seconds, bool showSeconds, std::string_view ahead) {
    const int64_t step = seconds >= TimeUtil::SECONDS_PER_DAY                    ? TimeUtil::SECONDS_PER_HOUR
                         : showSeconds || seconds < TimeUtil::SECONDS_PER_MINUTE ? 1
                                                                                 : TimeUtil::SECONDS_PER_MINUTE;
    // Without seconds, 119 and 61 both count as 1 minute and write once; 59 switches to steps of
    // one second.
    if (_step == step && _count == seconds / step) return;
    _step = step;
    _count = seconds / step;
    label.SetText(std::string(ahead) + TimeUtil::SecondsToTimeString(seconds, showSeconds));
}

}  // namespace ui

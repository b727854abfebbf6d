#include "app/session/popups/Steps.h"

namespace app::popups {

void ShowDailyBonus(MapPopups&, core::Action onDone) { onDone(); }

}  // namespace app::popups

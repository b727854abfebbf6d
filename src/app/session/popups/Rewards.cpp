#include "app/session/popups/Steps.h"

namespace app::popups {

void ShowRewards(MapPopups&, core::Action onDone) { onDone(); }

}  // namespace app::popups

#include "app/session/popups/Steps.h"

namespace app::popups {

void ShowUnclaimedPurchases(MapPopups&, core::Action onDone) { onDone(); }

}  // namespace app::popups

#include "app/session/popups/Steps.h"

namespace app::popups {

void ShowServerGifts(MapPopups&, core::Action onDone) { onDone(); }

}  // namespace app::popups

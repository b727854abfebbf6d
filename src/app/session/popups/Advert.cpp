#include "app/session/popups/Steps.h"

namespace app::popups {

void ShowAdvert(MapPopups&, core::Action onDone) { onDone(); }

}  // namespace app::popups

#include "app/session/popups/Steps.h"

namespace app::popups {

void AskForName(MapPopups&, core::Action onDone) { onDone(); }

}  // namespace app::popups

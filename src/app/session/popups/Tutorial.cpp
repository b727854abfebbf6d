#include "app/session/popups/Steps.h"

namespace app::popups {

void BeginTutorial(MapPopups&, core::Action onDone) { onDone(); }

}  // namespace app::popups

#include "app/session/popups/Steps.h"

namespace app::popups {

void AskForRating(MapPopups&, core::Action onDone) { onDone(); }

}  // namespace app::popups

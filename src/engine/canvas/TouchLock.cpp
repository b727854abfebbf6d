/*
 * Announces each lock under its own type as soon as it is constructed.
 */
#include "engine/canvas/TouchLock.h"

namespace engine {

TouchLock::TouchLock() { BeFoundAs(this); }

}  // namespace engine

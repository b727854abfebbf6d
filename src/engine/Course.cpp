/*
 * Reads the device's clock and holds the one course that the whole program shares.
 */
#include "engine/Course.h"

#include <ctime>

namespace engine {

int64_t DeviceUtcMilliseconds() {
    timespec now{};
    clock_gettime(CLOCK_REALTIME, &now);
    // Widened before the multiplication; parts of a millisecond are cut off.
    return int64_t{now.tv_sec} * 1000 + now.tv_nsec / 1000000;
}

// Starts as the usual course, which moves nothing.
static Course current;
const Course& CurrentCourse() { return current; }
void SetCourse(const Course& wanted) { current = wanted; }

}  // namespace engine

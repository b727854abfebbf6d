#include "engine/device/Later.h"

#include <utility>

#include "engine/Guard.h"

namespace engine {

Event<>& OnPollDevices() {
    static auto& event = *new Event<>;  // devices may be statics
    return event;
}

void Later::Poll() {
    for (auto& answer : std::exchange(_answers, {})) Guarded(answer);
}

}  // namespace engine

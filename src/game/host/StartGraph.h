#pragma once
#include <vector>

#include "core/process/ProcessFactory.h"

namespace game::host {

// A step of the start. It begins when those that it requires have ended; who has nothing to do yet ends at once.
struct StartStep {
    int number;
    const char* name;
    float weight;  // how much the step counts in the progress of the start
    std::vector<int> required;
    std::function<std::shared_ptr<core::Process>()> make = {};
};

// Says in the log what begins, in that order.
std::shared_ptr<core::Process> CreateStartProcess(std::vector<StartStep> steps);

}  // namespace game::host

/*
 * Turns a list of numbered steps into one process, in which the item of each step waits for those
 * of the steps that it requires.
 */
#include "game/host/StartGraph.h"

#include <algorithm>

#include "base/Log.h"
#include "core/process/CompositeProcess.h"

namespace game::host {

std::shared_ptr<core::Process> CreateStartProcess(std::vector<StartStep> steps) {
    auto process = std::make_shared<core::ConditionalProcess>();
    std::vector<core::ConditionalItem*> items;
    for (const StartStep& step : steps) {
        auto begin = [name = step.name, make = step.make] {
            if (!make) return core::ProcessFactory::CreateEmpty();
            logs::Info("start: {}", name);
            return make();
        };
        items.push_back(&process->AddLazyItem(begin).SetWeight(step.weight).SetDebugTag(step.name));
    }
    // Linked in a second pass, as a step may require one further down the list. Each required
    // number must belong to a step in the list.
    for (size_t i = 0; i < steps.size(); ++i)
        for (const int number : steps[i].required)
            items[i]->AddRequirements(*items[std::ranges::find(steps, number, &StartStep::number) - steps.begin()]);
    return process;
}

}  // namespace game::host

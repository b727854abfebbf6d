#include "game/library/prompts/TutorialStepLibrary.h"

#include "base/Text.h"

namespace game::library {

using shared::TutorialObject;
using shared::TutorialTrigger;

Row<TutorialStepLibItem> TutorialStepLibrary::FindItemByTrigger(TutorialTrigger trigger,
                                                                const std::string& triggerParams) const {
    return FindItem([&](auto& step) { return step.trigger.typeId == trigger && step.trigger.params == triggerParams; });
}

TutorialStepLibrary::Items TutorialStepLibrary::EnumerateChainedItems(
    const Row<TutorialStepLibItem>& initialItem) const {
    constexpr size_t LongestChain = 1000;
    Items chain;
    for (auto step = initialItem; step;
         step = FindItemByTrigger(TutorialTrigger::TutorialStepFinished, std::to_string(step->id))) {
        if (chain.size() > LongestChain) throw std::logic_error("cyclic step triggering detected!");
        chain.push_back(step);
    }
    return chain;
}

std::optional<int> TutorialStepLibrary::FindBoost(TutorialTrigger trigger, int levelNum, TutorialObject button) const {
    for (auto& step : EnumerateChainedItems(FindItemByTrigger(trigger, std::to_string(levelNum)))) {
        if (step->object.typeId != button) continue;
        const auto boostId = text::ToNumber<int>(step->object.params);
        if (!boostId) throw std::invalid_argument("tutorial step " + std::to_string(step->id) + " names no boost");
        return boostId;
    }
    return {};
}
std::optional<int> TutorialStepLibrary::HasBoostTutorialForUsualLevel(int levelNum) const {
    return FindBoost(TutorialTrigger::Match3UsualLevelStarted, levelNum, TutorialObject::BoostButtonOfInGameBoostPanel);
}
std::optional<int> TutorialStepLibrary::HasStartBoostTutorialForUsualLevel(int levelNum) const {
    return FindBoost(TutorialTrigger::Match3UsualLevelStartWindowOpen, levelNum,
                     TutorialObject::StartBoostButtonOfStartLevelWindow);
}

}  // namespace game::library

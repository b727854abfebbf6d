/*
 * Checks the rows of the tutorial table and finds the steps that belong to a trigger. Steps form a
 * chain through text: the next one has the trigger TutorialStepFinished with the id of the one
 * before in its params. The boost lookups start at the step for a level and walk its chain until a
 * step points at the wanted button.
 */
#include "game/library/prompts/TutorialStepLibrary.h"

#include "base/Log.h"
#include "base/Text.h"

namespace game::library {

using shared::TutorialObject;
using shared::TutorialTrigger;

std::optional<int> TutorialStepLibItem::NumberIn(std::string_view params) {
    std::string_view number = text::Trim(params);
    // "+5" becomes "5", but "+-5" keeps its plus, as without it the text would turn into a proper
    // -5.
    if (number.starts_with('+') && !number.starts_with("+-")) number.remove_prefix(1);
    return text::ToNumber<int>(number);
}

// Whether the trigger needs a number; nothing if there is no such trigger.
static std::optional<bool> WantsNumber(TutorialTrigger trigger) {
    switch (trigger) {
        case TutorialTrigger::TutorialStepFinished:
        case TutorialTrigger::Match3UsualLevelStarted:
        case TutorialTrigger::MapSceneEnteredWithProgress:
        case TutorialTrigger::MapSceneEnteredWithProgressForced:
        case TutorialTrigger::Match3UsualLevelStartWindowOpen:
        case TutorialTrigger::AutoEventSceneEnteredWithProgress: return true;
        case TutorialTrigger::SetUserNameWindowOpen:
        case TutorialTrigger::DailyWindowOpen:
        case TutorialTrigger::LastLevel: return false;
        case TutorialTrigger::None: break;
    }
    // None and values outside the enum end up here, and WhatIsWrongWith reports both as a missing
    // trigger.
    return {};
}

// Objects whose params have to hold a number. FindBoost reads the params of both boost buttons, so
// they belong in this list.
static bool WantsNumber(TutorialObject object) {
    return object == TutorialObject::UsualLevelPillowOfMap || object == TutorialObject::StatueOfMap ||
           object == TutorialObject::BoostButtonOfInGameBoostPanel ||
           object == TutorialObject::StartBoostButtonOfStartLevelWindow;
}

// Gives the first complaint, or null for a good step. The test for a trigger has to stay ahead of
// the one that reads *wantsNumber, which is empty without a trigger. For a step in m3-mode the
// object's params aren't looked at.
static const char* WhatIsWrongWith(const TutorialStepLibItem& step) {
    const auto wantsNumber = WantsNumber(step.trigger.typeId);
    const bool hasTarget = step.m3Mode || step.object.typeId != TutorialObject::None;
    if (!wantsNumber) return "requires a trigger!";
    if (*wantsNumber && !step.NumberIn(step.trigger.params)) return ": trigger params parsing error!";
    if (!step.m3Mode && WantsNumber(step.object.typeId) && !step.NumberIn(step.object.params))
        return ": tutorial object param parsing error!";
    if (step.actionMode && !hasTarget) return "requires target object or m3-mode for action!";
    if (!hasTarget && step.bubble.text.empty()) return "requires message or target object or m3-mode for show!";
    return nullptr;
}

bool TutorialStepLibrary::IsValid(const std::vector<TutorialStepLibItem>& steps) const {
    bool isValid = true;
    for (const TutorialStepLibItem& step : steps) {
        const char* complaint = WhatIsWrongWith(step);
        if (complaint) logs::Error("Tutorial step (id{}) {}", step.id, complaint);
        // The loop goes on after a bad step, so that one run logs a complaint for each of them.
        isValid = isValid && !complaint;
    }
    return isValid;
}

Row<TutorialStepLibItem> TutorialStepLibrary::FindItemByTrigger(TutorialTrigger trigger,
                                                                const std::string& triggerParams) const {
    // Params are compared as text, so a row has to spell its number as std::to_string does to be
    // found by the lookups below.
    return FindItem([&](auto& step) { return step.trigger.typeId == trigger && step.trigger.params == triggerParams; });
}

TutorialStepLibrary::Items TutorialStepLibrary::EnumerateChainedItems(
    const Row<TutorialStepLibItem>& initialItem) const {
    constexpr size_t LongestChain = 1000;
    Items chain;
    // After step 7 comes the one that waits for "7" to be finished. A null first step gives an
    // empty chain.
    for (auto step = initialItem; step;
         step = FindItemByTrigger(TutorialTrigger::TutorialStepFinished, std::to_string(step->id))) {
        // A circle would never end by itself, so the length gives it away: 1001 steps still pass,
        // the next one throws.
        if (chain.size() > LongestChain) throw std::logic_error("cyclic step triggering detected!");
        chain.push_back(step);
    }
    return chain;
}

// The first step in the chain with this button decides. Nothing comes back if the level has no
// chain or no such step; a button step without a readable id throws instead.
std::optional<int> TutorialStepLibrary::FindBoost(TutorialTrigger trigger, int levelNum, TutorialObject button) const {
    for (auto& step : EnumerateChainedItems(FindItemByTrigger(trigger, std::to_string(levelNum)))) {
        if (step->object.typeId != button) continue;
        const auto boostId = step->NumberIn(step->object.params);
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

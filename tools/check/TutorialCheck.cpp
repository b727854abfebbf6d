/*
 * Holds the tutorial's table, the scripts in the levels and the bubble against each other.
 * CheckTutorial first asks of each row whether what it names exists, then imports each level and
 * plays its script in real rounds; whatever is thrown there becomes a complaint of that level, and
 * the next one follows. CheckBubbles needs no rounds: it shows the texts one after another in a
 * single bubble and asks whether they fit.
 */
#include "check/TutorialCheck.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "bot/SteppedRound.h"
#include "engine/canvas/Canvas.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/library/shop/BoostLibrary.h"
#include "game/tutorial/TutorialBubble.h"
#include "match3/core/BoardCell.h"
#include "match3/core/LevelImporter.h"
#include "match3/core/MechApi.h"
#include "match3/mechs/tutorial/TutorialMech.h"

using namespace game::library;
using game::shared::TutorialObject;
using game::shared::TutorialTrigger;

namespace {

// Params without a number become 0, which LevelAt refuses, so such a row is reported as wanting
// level 0.
int NumberIn(const std::string& params) { return TutorialStepLibItem::NumberIn(params).value_or(0); }

// The number is the index itself, and 0 is no level: a list of 101 entries answers to 1 up to 100.
Row<LevelLibItem> LevelAt(int number) {
    const auto& levels = LevelLibrary::Instance()->LevelsByOrder();
    return number > 0 && static_cast<size_t>(number) < levels.size() ? levels[static_cast<size_t>(number)] : nullptr;
}

// The row that names something that isn't there.
std::string WhatIsMissing(const TutorialStepLibItem& step) {
    const int start = NumberIn(step.trigger.params), target = NumberIn(step.object.params);
    switch (step.trigger.typeId) {
        case TutorialTrigger::TutorialStepFinished:
            // The first thing missing ends the search, so a row with a bad trigger and a bad
            // object is named for its trigger alone.
            if (!TutorialStepLibrary::Instance()->GetItem(start)) return fmt::format("there is no step {}", start);
            break;
        case TutorialTrigger::Match3UsualLevelStarted:
        case TutorialTrigger::Match3UsualLevelStartWindowOpen:
            if (!LevelAt(start)) return fmt::format("there is no level {}", start);
            break;
        default: break;
    }
    switch (step.object.typeId) {
        case TutorialObject::UsualLevelPillowOfMap:
            return LevelAt(target) ? "" : fmt::format("there is no level {}", target);
        case TutorialObject::BoostButtonOfInGameBoostPanel:
        case TutorialObject::StartBoostButtonOfStartLevelWindow:
            return BoostLibrary::Instance()->GetItem(target) ? "" : fmt::format("there is no booster {}", target);
        default: return "";
    }
}

size_t CountBoardSteps(int levelNumber) {
    const auto& table = *TutorialStepLibrary::Instance();
    // The chain begins at the row triggered by the start of this level, and of its steps only
    // those in m3Mode are counted, to be matched with the level's script.
    const auto chain = table.EnumerateChainedItems(
        table.FindItemByTrigger(TutorialTrigger::Match3UsualLevelStarted, std::to_string(levelNumber)));
    return static_cast<size_t>(std::ranges::count_if(chain, [](auto& step) { return step->m3Mode; }));
}

// Up to the first booster: which one it is the board doesn't know.
void PlayScript(match3::Level& level) {
    SteppedRound round;
    round.Begin(level);
    const auto& script = *round.Api()->FindMech<match3::TutorialMech>();
    // The script moves on by itself as swaps are made, so it is asked anew each time; the number
    // only serves the messages.
    for (size_t number = 1; script.StepIsPlaying(); ++number) {
        const auto& step = script.PlayingStep();
        // With fewer than two cells to swap, the step has to be one for a booster: it needs marked
        // cells, and each must exist and have a fixedTile.
        if (step.SwapMarkPoses.size() < 2) {
            const auto isUseless = [&](const match3::GridCell& pos) {
                const match3::BoardCell* cell = round.Api()->GetBoardCell(pos);
                return !cell || !cell->fixedTile;
            };
            if (step.BoostMarkPoses.empty() || std::ranges::any_of(step.BoostMarkPoses, isUseless))
                throw std::runtime_error(fmt::format("there is nothing to be done in step {}", number));
            // What follows the booster stays unplayed, and the script passes.
            return;
        }
        const int turns = round.TurnsSpent();
        const auto swap = std::make_shared<match3::TwoCellsAction>(match3::InputActionId::NearbyPos,
                                                                   step.SwapMarkPoses[0], step.SwapMarkPoses[1]);
        // Being accepted isn't enough: the swap has to cost a turn as well, or it counts as doing
        // nothing.
        if (!round.TryMake(swap) || round.TurnsSpent() == turns)
            throw std::runtime_error(fmt::format("the swap of step {} does nothing", number));
    }
}

void CheckScript(const std::string& text, size_t boardSteps) {
    constexpr int ROUNDS = 20;
    match3::Level level;
    level.Import(match3::JsonLevelImporter(text, "level"));
    const auto* script = level.GetMech<match3::TutorialLevelMech>(true);
    const size_t steps = script ? script->Steps.size() : 0;
    // A level without a script has 0 steps, which is right only if the table has none for it
    // either.
    if (steps != boardSteps)
        throw std::runtime_error(fmt::format("{} steps are drawn, {} stand in the table", steps, boardSteps));
    // Each seed from 1 to 20 gets a fresh round, since a script could work with one seed by luck.
    // Without steps nothing is played.
    for (int seed = 1; steps > 0 && seed <= ROUNDS; ++seed) {
        level.RandomSeed = seed;
        PlayScript(level);
    }
}

}  // namespace

std::vector<std::string> CheckTutorial(const std::function<std::string(const LevelLibItem& level)>& readLevel) {
    std::vector<std::string> complaints;
    for (const auto& step : TutorialStepLibrary::Instance()->EnumerateItems())
        if (const std::string missing = WhatIsMissing(*step); !missing.empty())
            complaints.push_back(fmt::format("tutorialStep {}: {}", step->id, missing));
    for (const auto& level : LevelLibrary::Instance()->EnumerateItems()) {
        try {
            // Levels that aren't usual have to be without steps, so a script drawn in one is
            // reported.
            CheckScript(readLevel(*level), level->IsUsual() ? CountBoardSteps(level->pointId) : 0);
        } catch (const std::exception& error) {
            complaints.push_back(fmt::format("level {}: tutorial: {}", level->id, error.what()));
        }
    }
    return complaints;
}

std::vector<std::string> CheckBubbles(const engine::Template& bubble, const std::vector<TutorialStepLibItem>& steps) {
    engine::Object& canvas = engine::World::Root().AddChild("Canvas");
    canvas.Add<engine::Canvas>();
    auto& cat = *bubble.Instantiate(canvas).Get<game::tutorial::TutorialBubble>();
    std::vector<std::string> complaints;
    for (const TutorialStepLibItem& step : steps) {
        if (step.bubble.text.empty()) continue;
        cat.Show(step.bubble);
        if (cat.IsTextCutOff())
            complaints.push_back(fmt::format("tutorialStep {}: too long: {}", step.id, step.bubble.text));
    }
    // The bubble hangs below the canvas and goes with it, so cat mustn't be used after this.
    Destroy(&canvas);
    return complaints;
}

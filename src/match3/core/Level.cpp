/*
 * Fills a level from an importer, empties it again and sums up its goals. Import stores the ids of
 * the optional mechanics first, because IncludesMech looks them up while the registry is walked.
 * The created objects belong to _mechs, and BoardMech only points into it, so Clear resets both.
 */
#include "match3/core/Level.h"

#include "match3/core/LevelImporter.h"
#include "match3/core/M3.h"
#include "match3/core/MechId.h"
#include "match3/core/Replay.h"
#include "match3/mechs/board/BoardLevelMech.h"
#include "match3/mechs/goal/GoalLevelMech.h"

namespace match3 {

void BaseLevel::Import(const JsonLevelImporter& importer) {
    for (int id : importer.EnumerateExtraMechIds()) _extraMechIds.insert(id);
    for (const MechDescriptor& descriptor : M3::Mechs()) {
        if (descriptor.DataPolicy == LevelDataImportingPolicy::Never || !IncludesMech(descriptor)) continue;
        _mechs.push_back(descriptor.CreateLevelMech());
        BaseLevelMech& mech = *_mechs.back();
        mech.id = descriptor.Id;
        if (descriptor.Id == MechId::BOARD) BoardMech = static_cast<BoardLevelMech*>(&mech);
        // Under the Always policy a block has to exist, since the importer's GetMech throws
        // without one; otherwise HasMech guards the call.
        if (descriptor.DataPolicy == LevelDataImportingPolicy::Always || importer.HasMech(descriptor.Id))
            importer.GetMech(descriptor.Id).Import(mech);
    }
}

void BaseLevel::Clear() {
    RandomSeed = 0;
    ReplayForPlayback = nullptr;
    BoardMech = nullptr;
    _extraMechIds.clear();
    _mechs.clear();
}

bool BaseLevel::IncludesMech(const MechDescriptor& descriptor) const {
    return descriptor.IncludingPolicy == InLevelIncludingPolicy::Always || HasOptionalMech(descriptor.Id);
}

std::vector<GoalOfLevel> Level::Goals() const {
    std::vector<GoalOfLevel> goals = GetMech<GoalLevelMech>()->Goals;
    // This works on a copy, so the mechanic's own list keeps its other goals.
    std::erase_if(goals, [](const GoalOfLevel& goal) { return goal.DestMechId != MechId::GOAL; });
    return goals;
}

int Level::GetTotalGoalTargetCount() const {
    int count = 0;
    for (const GoalOfLevel& goal : Goals()) count += goal.Count;
    return count;
}

void Level::Clear() {
    levelId = 0;
    BaseLevel::Clear();
}

}  // namespace match3

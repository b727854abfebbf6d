/*
 * Gives a level its goals in one of two ways: from a block of goals, or gathered from the legacy
 * goals that other blocks carry. Both end in GoalLevelMech::Goals, and both put the counts through
 * CheckGoals.
 */
#include "match3/mechs/goal/GoalLevelMech.h"

#include <algorithm>

#include "match3/core/LevelImporter.h"
#include "match3/core/MechId.h"

namespace match3 {

namespace {

// Level files are downloaded, and some mechs make all that the goals want before the round begins.
void CheckGoals(const std::vector<GoalOfLevel>& goals, const BlockArea& area) {
    constexpr int Most = 10'000;
    // Wider than the counts themselves, since a sum of several large ones could overflow an int.
    int64_t count = 0;
    // A negative count is taken as 0, so it can't make up for a large one: 12,000 and -5,000 give
    // 12,000, which is refused.
    for (const GoalOfLevel& goal : goals) count += std::max(goal.Count, 0);
    if (count > Most) area.Refuse(fmt::format("no level can want {} things", count));
}

struct GoalBlock {
    struct Goal {
        int dmi = 0, dsi = 0, smi = 0, c = 0, si = 0, a = 0;
        FIELDS(dmi, dsi, smi, c, si, a)
    };
    std::vector<Goal> goals;
    FIELDS(goals)
    void Import(GoalLevelMech& data, const BlockArea& area) const {
        // Only an a of exactly 1 turns on AllMode; other values leave it off.
        for (const Goal& goal : goals)
            data.Goals.push_back({goal.dmi, goal.dsi, goal.smi, goal.c, goal.si, goal.a == 1});
        CheckGoals(data.Goals, area);
    }
};

class MissingGoalBlockImporter final : public BlockImporter {
public:
    explicit MissingGoalBlockImporter(std::vector<GoalOfLevel> goals)
        : BlockImporter(MechId::GOAL), _goals(std::move(goals)) {}
    void LoadSourceJsonText(std::string_view) override {}
    void Import(BaseLevelMech& levelMech) const override {
        CheckGoals(_goals, _area);
        dynamic_cast<GoalLevelMech&>(levelMech).Goals = _goals;
    }

private:
    std::vector<GoalOfLevel> _goals;
};

}  // namespace

std::vector<BlockVersion> GoalBlocks() { return {{6, BlockImporterOf<GoalBlock, GoalLevelMech>::Create}}; }

std::unique_ptr<BlockImporter> CreateMissingGoalBlockImporter(
    const std::vector<std::unique_ptr<BlockImporter>>& blocks) {
    std::vector<const BlockImporter*> providers;
    for (auto& block : blocks) providers.push_back(block.get());
    // Sorting by mech id makes the order of the goals independent of the order of the blocks, and
    // GoalMech keeps that order for its round goals. The sort works on a list of pointers, as the
    // blocks belong to the caller.
    std::stable_sort(providers.begin(), providers.end(),
                     [](auto* left, auto* right) { return left->RelatedMechId < right->RelatedMechId; });
    std::vector<GoalOfLevel> goals;
    // Each legacy goal becomes a goal for the goal mech, so it decides the round; the block's own
    // mech is the one whose things are counted.
    for (const BlockImporter* provider : providers)
        for (const LegacyGoal& goal : provider->EnumerateLegacyGoals())
            goals.push_back({MechId::GOAL, 0, provider->RelatedMechId, goal.count, goal.subId, goal.allMode});
    return std::make_unique<MissingGoalBlockImporter>(std::move(goals));
}

}  // namespace match3

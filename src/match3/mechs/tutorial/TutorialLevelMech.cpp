/*
 * Turns the tutorial block into the steps that TutorialMech plays, with the block's area
 * converting each list of marks.
 */
#include "match3/mechs/tutorial/TutorialLevelMech.h"

#include "match3/core/LevelImporter.h"

namespace match3 {

namespace {
struct TutorialBlock {
    struct Step {
        std::vector<int> scm, bcm, hcm;
        int h = 0;
        FIELDS(scm, bcm, hcm, h)
    };
    std::vector<Step> steps;
    FIELDS(steps)
    void Import(TutorialLevelMech& data, const BlockArea& area) const {
        // The order is kept, as it is the order of play; h must be exactly 1.
        for (const Step& step : steps)
            data.Steps.push_back({area.Marks(step.scm), area.Marks(step.bcm), area.Marks(step.hcm), step.h == 1});
    }
};
}  // namespace

std::vector<BlockVersion> TutorialBlocks() { return {{3, BlockImporterOf<TutorialBlock, TutorialLevelMech>::Create}}; }

}  // namespace match3

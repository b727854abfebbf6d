#pragma once
#include <vector>

#include "match3/core/Grid.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"

namespace match3 {

class TutorialLevelMech : public BaseLevelMech {
public:
    struct Step {
        std::vector<GridCell> SwapMarkPoses;   // cells that the swap marks: the first two say from where and to where
        std::vector<GridCell> BoostMarkPoses;  // cells that the booster marks: the last one is where it may be used
        std::vector<GridCell> HighlightMarkPoses;
        bool UseHider = false;
        bool NeedSpecialAction() const { return !SwapMarkPoses.empty() || !BoostMarkPoses.empty(); }
    };
    std::vector<Step> Steps;
    bool Enabled = true;
};

std::vector<BlockVersion> TutorialBlocks();

}  // namespace match3

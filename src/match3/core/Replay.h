#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "match3/core/StartBoostId.h"

namespace match3 {

class BaseInputAction;
class Level;

struct InputActionLogItem {
    int time;  // the model time at which the action came, in milliseconds
    std::shared_ptr<BaseInputAction> action;
};

// All that decides a round. Together with the level's file it gives the same round again.
class Replay {
public:
    int randomSeed = 0;
    std::vector<InputActionLogItem> inputActionLogItems;  // the accepted actions with their times
    int levelId = 0;
    std::vector<StartBoostId> startBoostIds;
    std::vector<StartBoostId> extraStartBoostIds;  // one at most

    void ImportDataFromLevel(const Level& level);
    void ExportDataToLevel(Level& level) const;  // all but the level's id
    void TruncateTime(int maxTotalTime);         // drops the actions after that model time
    std::string GetDebugInfo() const;
};

// As one line of letters and digits, to be logged and pasted.
std::string EncodeReplay(const Replay& replay);

enum class ReplayDecodeError { None, NotReplay, ReadError, UnknownVersion, UnknownProject, NotSupportedData };
const char* ErrorToDebugString(ReplayDecodeError error);

// Leaves the replay empty unless it could be read. Blanks in the text don't matter.
ReplayDecodeError DecodeReplay(std::string_view text, Replay& outputReplay);

}  // namespace match3

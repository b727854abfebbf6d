#include "app/level/Progress.h"

#include <algorithm>

#include "base/Text.h"
#include "game/library/map/LevelLibrary.h"

namespace app {

static constexpr const char* Key = "level";

int Progress::RawCurrentLevelOrder() const {
    const int last = static_cast<int>(game::library::LevelLibrary::Instance()->LevelsByOrder().size()) - 1;
    return std::clamp(text::ToNumber<int>(engine::Settings::Instance()->Get(Key, "1")).value_or(1), 1, last);
}

void Progress::Reach(int levelOrder) {
    if (levelOrder > RawCurrentLevelOrder()) engine::Settings::Instance()->Set(Key, std::to_string(levelOrder));
}

}  // namespace app

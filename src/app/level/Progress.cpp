/*
 * Keeps the player's level and stars as two texts in the device's settings and reads them anew at
 * each call, so a win counts at once everywhere.
 */
#include "app/level/Progress.h"

#include <algorithm>

#include "base/Text.h"
#include "engine/device/Settings.h"
#include "game/library/map/LevelLibrary.h"

namespace app {

static int LastLevel() { return static_cast<int>(game::library::LevelLibrary::Instance()->LevelsByOrder().size()) - 1; }

int Progress::RawCurrentLevelOrder() const {
    return std::clamp(text::ToNumber<int>(engine::Settings::Instance()->Get("level", "1")).value_or(1), 1,
                      LastLevel() + 1);
}
// With 51 levels in the library LastLevel is 50, so the raw order may reach 51 while this one
// stays at 50.
int Progress::CurrentLevelOrder() const { return std::min(RawCurrentLevelOrder(), LastLevel()); }

std::string Progress::AllStars() const { return engine::Settings::Instance()->Get("stars", ""); }

int Progress::Stars(int levelOrder) const {
    const std::string stars = AllStars();
    const auto place = static_cast<size_t>(levelOrder - 1);
    return place < stars.size() ? std::clamp(stars[place] - '0', 0, 3) : 0;
}

void Progress::Win(int levelOrder, int count) {
    std::string stars = AllStars();
    const auto place = static_cast<size_t>(levelOrder - 1);
    // Levels that were passed over read as not won: with "3" kept, Win(3, 2) gives "302".
    if (stars.size() <= place) stars.resize(place + 1, '0');
    stars[place] = std::max(stars[place], static_cast<char>('0' + count));
    engine::Settings::Instance()->Set("stars", stars);
    if (levelOrder >= RawCurrentLevelOrder())
        engine::Settings::Instance()->Set("level", std::to_string(levelOrder + 1));
}

}  // namespace app

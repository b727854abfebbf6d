/*
 * Picks a level's title: the statue's own, or the localized word for a level with a number.
 */
#include "ui/components/level/LevelTitle.h"

#include "game/library/LocaleLibrary.h"
#include "game/library/map/StatueLibrary.h"

namespace ui {

std::string LevelTitle(const game::library::LevelLibItem& level, int eventNumber) {
    // An event number rules the statue out. An unusual level without a statue gets its number too.
    if (eventNumber == 0 && !level.IsUsual())
        if (const auto statue = game::library::StatueLibrary::Instance()->GetByLevel(level.id)) return statue->title;
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    return locale->windows.levelFailed.level + " " + std::to_string(eventNumber > 0 ? eventNumber : level.pointId);
}

}  // namespace ui

/*
 * Names a level by its statue if it is an unusual one, or else by the word for level and its
 * number.
 */
#include "ui/components/LevelTitle.h"

#include "game/library/LocaleLibrary.h"
#include "game/library/map/StatueLibrary.h"

namespace ui {

std::string LevelTitle(const game::library::LevelLibItem& level) {
    if (!level.IsUsual())
        if (const auto statue = game::library::StatueLibrary::Instance()->GetByLevel(level.id)) return statue->title;
    // An unusual level without a statue comes here, too.
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    return locale->windows.levelFailed.level + " " + std::to_string(level.pointId);
}

}  // namespace ui

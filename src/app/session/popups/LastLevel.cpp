/*
 * Tells the player, once per run of the program, that the last level is won. It passes straight on
 * unless that level is the one last played, is complete and lies in the zone on view.
 */
#include <algorithm>

#include "app/session/MapPopups.h"
#include "app/session/popups/Steps.h"
#include "game/library/ControlLibrary.h"
#include "game/library/texts/LevelTexts.h"
#include "game/map/MapScene.h"
#include "game/meta/events/EventsController.h"
#include "game/player/Player.h"
#include "game/player/progress/LevelController.h"
#include "ui/windows/alerts/AlertWindow.h"

namespace app::popups {

// Once the player has won all levels that there are.
void ShowLastLevel(MapPopups& popups, core::Action onDone) {
    const auto& levels = game::library::LevelLibrary::Instance()->LevelsByOrder();
    const auto limit = static_cast<size_t>(game::library::ControlLibrary::Instance()->Client()->lastLevel);
    // The limit serves as an index: with 50 the row at index 50 is taken, and a table of just 50
    // rows gives null, which ends the step below.
    const auto last = limit < levels.size() ? levels[limit] : nullptr;
    const auto& progress = *game::player::Player::Instance()->Levels();
    const auto played = progress.CurrentPlayedLevel();
    const auto& here = game::map::MapScene::Instance()->CurrentZone().levels;
    // The null checks have to stay ahead of the comparisons that read last and played.
    if (popups.lastLevelAlertShowed || !last || !played || played->pointId != last->pointId ||
        !progress.IsComplete(last->id) || std::ranges::find(here, last->id) == here.end())
        return onDone();
    popups.lastLevelAlertShowed = true;
    const auto& texts = game::library::Texts<game::library::LevelTexts>()->lastLevelAlert;
    const bool goesOn = game::meta::EventsController::Instance()->AutoEvent().IsReadyToShow();
    ui::OpenAlertWindow(texts.title, goesOn ? texts.endlessDescription : texts.description, texts.btn,
                        std::move(onDone));
}

}  // namespace app::popups

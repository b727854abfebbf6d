#include "app/session/MapPopups.h"

#include "game/library/ControlLibrary.h"
#include "game/library/LocaleLibrary.h"
#include "game/map/MapScene.h"
#include "game/player/Player.h"
#include "game/player/progress/LevelController.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/screen/ComicsOverlay.h"

namespace app {

using game::library::ControlLibrary;
using game::library::LevelLibItem;
using game::library::LevelLibrary;
using game::library::Row;
using game::library::ZoneLibrary;
using game::player::Player;

const std::vector<MapPopups::Step> MapPopups::StartWindows = {
    nullptr,  // the player's name
    nullptr,  // the daily bonus
    nullptr,  // rewards of the tables
    nullptr,  // purchases that have been paid and not delivered
    &MapPopups::TryShowLocationOpen,
    nullptr,  // the tutorial of the last level
};

const std::vector<MapPopups::Step> MapPopups::Windows = {
    nullptr,  // the player's name
    nullptr,  // the question for a rating
    &MapPopups::TryShowLastLevelWindow,
    nullptr,  // the tutorial of the last level
    nullptr,  // an advert, if nothing else has come up
};

void MapPopups::ShowMapPopups() {
    Stop();
    _showing = std::make_shared<core::SerialProcess>();
    for (const Step step : std::exchange(_firstRunCompleted, true) ? Windows : StartWindows)
        if (step) _showing->AddAsyncAction([this, step](core::Action onDone) { (this->*step)(std::move(onDone)); });
    _showing->Execute();
}

void MapPopups::Stop() {
    if (auto showing = std::exchange(_showing, nullptr)) showing->KillIfIncomplete();
}

static Row<LevelLibItem> LevelAt(int order) {
    const auto& levels = LevelLibrary::Instance()->LevelsByOrder();
    return order > 0 && static_cast<size_t>(order) < levels.size() ? levels[static_cast<size_t>(order)] : nullptr;
}

// The tables have grown since the player was here: somebody who has waited for the next place sees its comic.
void MapPopups::TryShowLocationOpen(core::Action onDone) {
    Player& player = *Player::Instance();
    const int last = player.LastEnabledPlayerLevel(), limit = ControlLibrary::Instance()->Client()->lastLevel;
    if (last >= limit) return onDone();
    player.SetLastEnabledPlayerLevel(limit);
    const auto level = last > 0 ? LevelAt(player.Levels()->CurrentLevelOrder()) : nullptr;
    const auto zone = level ? ZoneLibrary::Instance()->GetZoneByLevel(level->id) : nullptr;
    if (!zone || ZoneLibrary::Instance()->GetMinLevelInZone(*zone) != level->id) return onDone();
    ui::ShowComicsOverlay(zone->id, ui::ComicsOverlay::EComicsType::NewZone, std::move(onDone));
}

void MapPopups::TryShowLastLevelWindow(core::Action onDone) {
    const auto last = LevelAt(ControlLibrary::Instance()->Client()->lastLevel);
    const auto played = Player::Instance()->Levels()->CurrentPlayedLevel();
    const auto& here = game::map::MapScene::Instance()->CurrentZone().levels;
    if (_lastLevelAlertShowed || !last || !played || played->pointId != last->pointId ||
        std::ranges::find(here, last->id) == here.end())
        return onDone();
    _lastLevelAlertShowed = true;
    const auto& texts = game::library::LocaleLibrary::Instance()->Locale()->windows.lastLevelAlert;
    ui::OpenAlertWindow(texts.title, texts.description, texts.btn, std::move(onDone));
}

}  // namespace app

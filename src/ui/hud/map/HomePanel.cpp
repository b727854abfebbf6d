#include "ui/hud/map/HomePanel.h"

#include "engine/device/OnlineStatus.h"
#include "engine/scene/Fields.h"
#include "game/library/texts/LevelTexts.h"
#include "game/map/IMapGame.h"
#include "game/meta/events/EventsController.h"
#include "game/shared/IApp.h"
#include "ui/components/rewards/GameHudDropController.h"
#include "ui/windows/alerts/InternetAlertWindow.h"

namespace ui {

COMPONENT(HomePanel, Panel, _playBtn, _button)

void HomePanel::Show() {
    const int number = game::meta::EventsController::Instance()->AutoEvent().CurrentLevelEventIndex();
    _playBtn->SetText(game::library::Texts<game::library::LevelTexts>()->levelFailed.level + " " +
                      std::to_string(number));
    GameHudDropController::Instance()->RegisterReceiver(game::player::DropItem::BOOST_DROP, _playBtn->object);
    Panel::Show();
}

static void PlayNext() {
    if (!engine::OnlineStatus::Instance()->IsOnline()) return (void)OpenInternetAlertWindow();
    const auto& event = game::meta::EventsController::Instance()->AutoEvent();
    const auto level = event.IsReadyToShow() ? event.GetAutoEventLevel() : nullptr;
    if (!level) return game::map::IMapGame::Instance()->OnHardcoreEventDone();  // the saga has grown meanwhile
    game::shared::IApp::Instance()->TryPlayCertainLevel({.levelId = level->id,
                                                         .from = game::shared::OpenFrom::FromGamePanel,
                                                         .eventNumber = event.CurrentLevelEventIndex()});
}

void HomePanel::AttachListeners() {
    listeners += _playBtn->OnClick.Add([](auto&) { PlayNext(); });
    listeners += _button->OnClick.Add([](auto&) { game::map::IMapGame::Instance()->OnHardcoreEventDone(); });
}

}  // namespace ui

#include "ui/hud/map/GamePanel.h"

#include "engine/scene/Fields.h"
#include "game/library/LocaleLibrary.h"
#include "game/map/IMapGame.h"
#include "game/map/MapScene.h"
#include "game/shared/App.h"
#include "ui/components/GameHudDropController.h"
#include "ui/windows/alerts/AlertWindow.h"

namespace ui {

using game::library::LevelLibrary;
using game::library::LocaleLibrary;
using game::map::IMapGame;
using game::map::MapScene;
using game::shared::App, game::shared::OpenFrom;

COMPONENT(GamePanel, Panel, _playBtn, _playHint, _navigatorHint, _navigatorBtn, _navigator)

void GamePanel::Load() {
    const auto& texts = LocaleLibrary::Instance()->Locale()->panels.gamePanel;
    _playHint->SetText(texts.playHint);
    _navigatorHint->SetText(texts.navigatorHint);
    _navigator->Prepare(*_navigatorBtn);
}

void GamePanel::ClearOnDestroy() {
    Panel::ClearOnDestroy();
    _navigator->Dispose();
}

void GamePanel::AttachListeners() {
    _navigator->AttachListeners();
    listeners += _playBtn->OnClick.Add([](auto&) { OnPlayClick(); });
}

void GamePanel::Show() {
    const std::string& level = LocaleLibrary::Instance()->Locale()->windows.levelFailed.level;
    _playBtn->SetText(level + " " + std::to_string(IMapGame::Instance()->CurrentLevelOrder()));
    GameHudDropController::Instance()->RegisterReceiver(game::player::DropItem::BOOST_DROP, _playBtn->object);
    Panel::Show();
}

void GamePanel::OnPlayClick() {
    IMapGame& game = *IMapGame::Instance();
    if (game.RawCurrentLevelOrder() <= game.CurrentLevelOrder()) {
        const auto& next = LevelLibrary::Instance()->LevelsByOrder().at(static_cast<size_t>(game.CurrentLevelOrder()));
        if (!MapScene::IsInReach(*next)) return game.OpenInternetAlert({});
        return App::Instance()->TryPlayCertainLevel({.levelId = next->id, .from = OpenFrom::FromGamePanel});
    }
    const auto& texts = LocaleLibrary::Instance()->Locale()->windows.lastLevelAlert;
    OpenAlertWindow(texts.title, texts.description, texts.btn);
}

}  // namespace ui

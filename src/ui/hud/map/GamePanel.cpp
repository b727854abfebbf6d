/*
 * Runs the bar below the map: it fills in texts, hands two buttons to the lists they open, and
 * turns a tap on the play button into the next step. The two lists are sub-panels, and the bar
 * prepares, attaches and disposes of them along with itself. Both the label of the play button and
 * its tap depend on whether the map or the endless event is being played, so these two choices
 * have to stay in step.
 */
#include "ui/hud/map/GamePanel.h"

#include "core/util/InternetChecker.h"
#include "engine/scene/Fields.h"
#include "game/library/texts/HudTexts.h"
#include "game/library/texts/LevelTexts.h"
#include "game/map/IMapGame.h"
#include "game/map/MapScene.h"
#include "game/meta/ads/GameAdsController.h"
#include "game/meta/events/EventsController.h"
#include "game/player/Player.h"
#include "game/player/progress/LevelController.h"
#include "game/shared/IApp.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/alerts/InternetAlertWindow.h"
#include "ui/windows/clans/ClansWindow.h"
#include "ui/windows/gifts/AutoEventTransitionWindow.h"

namespace ui {

using game::library::HudTexts;
using game::library::LevelLibrary;
using game::library::LevelTexts;
using game::library::Texts;
using game::map::IMapGame;
using game::map::MapScene;
using game::shared::IApp, game::shared::OpenFrom;

COMPONENT(GamePanel, Panel, _bankBtn, _clansBtn, _playBtn, _topBtn, _navigatorBtn, _bankHint, _clansHint, _playHint,
          _topHint, _navigatorHint, _navigator, _topPanel, _clansHighlightArea, _playHighlightArea, _bankReminder)

void GamePanel::Load() {
    const auto& texts = Texts<HudTexts>()->gamePanel;
    _bankHint->SetText(texts.bankHint);
    _clansHint->SetText(texts.clansHint);
    _playHint->SetText(texts.playHint);
    _topHint->SetText(texts.topHint);
    _navigatorHint->SetText(texts.navigatorHint);
    // Each list gets its toggle button here, before AttachListeners runs through the sub-panels.
    _navigator->Prepare(*_navigatorBtn);
    _topPanel->Prepare(*_topBtn);
}

void GamePanel::ClearOnDestroy() {
    Panel::ClearOnDestroy();
    for (SubPanel* panel : SubPanels()) panel->Dispose();
}

static game::meta::AutoEventController& EndlessLevels() {
    return game::meta::EventsController::Instance()->AutoEvent();
}

static std::string NextLevel() {
    const IMapGame& game = *IMapGame::Instance();
    // On the map with current order 12 the label ends in 12; in the event the number is the
    // event's own index, the same one that PlayEndless passes along as eventNumber.
    const int number = game.IsMapBeingPlayed() ? game.CurrentLevelOrder() : EndlessLevels().CurrentLevelEventIndex();
    return Texts<LevelTexts>()->levelFailed.level + " " + std::to_string(number);
}

void GamePanel::AttachListeners() {
    for (SubPanel* panel : SubPanels()) panel->AttachListeners();
    listeners += _clansBtn->OnClick.Add([](auto&) {
        if (core::InternetChecker::IsConnectionAvailable())
            OpenClansWindow({}, false);
        else
            OpenInternetAlertWindow();
    });
    listeners += game::meta::GameAdsController::Instance()->OnOffersChanged.Add([this] { UpdateAdsState(); });
    listeners += _playBtn->OnClick.Add([](auto&) { OnPlayClick(); });
    // The level may change while the bar is up. Show covers the changes that came before.
    listeners += game::player::Player::Instance()->Levels()->OnCurrentLevelChanged.Add(
        [this] { _playBtn->SetText(NextLevel()); });
}

void GamePanel::Show() {
    _playBtn->SetText(NextLevel());
    UpdateAdsState();
    Panel::Show();
}

void GamePanel::UpdateAdsState() {
    _bankReminder->SetActive(game::meta::GameAdsController::Instance()->CanShowAds(game::shared::EAdsPlace::Bank));
}

// Both ways into a level, from the map and from the event, pass through here, so that each logs
// the id of the level it asked for.
static void PlayLevel(const game::shared::LevelWish& wish) {
    IApp::Instance()->TryPlayCertainLevel(wish);
    services::GameAnalyticsController::LogEvent(
        services::NextLevelMetaData({.status = "open", .id = static_cast<uint32_t>(wish.levelId)}));
}

// Once the saga has grown, its new levels come first.
static void PlayEndless() {
    IMapGame& game = *IMapGame::Instance();
    // The controller is asked for a level once it is ready. Not being ready and having no level
    // both give null, and both lead back to the map.
    const auto next = EndlessLevels().IsReadyToShow() ? EndlessLevels().GetAutoEventLevel() : nullptr;
    if (!next) return game.OnHardcoreEventDone();
    if (!MapScene::IsOnline()) return game.OpenInternetAlert({});
    PlayLevel({.levelId = next->id,
               .from = OpenFrom::FromGamePanel,
               .eventNumber = EndlessLevels().CurrentLevelEventIndex()});
}

void GamePanel::OnPlayClick() {
    IMapGame& game = *IMapGame::Instance();
    if (!game.IsMapBeingPlayed()) return PlayEndless();
    // The raw order goes beyond the current one when no further level is there to play. With 50
    // and 50 level 50 is started; with 51 against 50 the code goes on to the event or the alert
    // below.
    if (game.RawCurrentLevelOrder() <= game.CurrentLevelOrder()) {
        // The order serves as the key just as it is, without a shift by one.
        const auto& next = LevelLibrary::Instance()->LevelsByOrder().at(static_cast<size_t>(game.CurrentLevelOrder()));
        if (!MapScene::IsInReach(*next)) return game.OpenInternetAlert({});
        return PlayLevel({.levelId = next->id, .from = OpenFrom::FromGamePanel});
    }
    // With no map level left, the endless event is offered if it is ready; otherwise an alert says
    // that this was the last level.
    if (EndlessLevels().IsReadyToShow())
        return OpenAutoEventTransitionWindow([] { IMapGame::Instance()->TryShowAutoEvent(); });
    const auto& texts = Texts<LevelTexts>()->lastLevelAlert;
    OpenAlertWindow(texts.title, texts.description, texts.btn);
}

}  // namespace ui

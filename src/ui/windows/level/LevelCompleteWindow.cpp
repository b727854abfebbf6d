#include "ui/windows/level/LevelCompleteWindow.h"

#include <fmt/core.h>

#include "core/audio/AudioController.h"
#include "engine/scene/Fields.h"
#include "game/library/ControlLibrary.h"
#include "game/library/map/ZoneLibrary.h"
#include "game/library/texts/LevelTexts.h"
#include "game/scenes/Music.h"
#include "game/shared/ITutorial.h"
#include "ui/components/level/LevelTitle.h"
#include "ui/windows/profile/SetUserNameWindow.h"

namespace ui {

using core::AudioController;
using game::library::ControlLibrary;
using game::library::LevelLibItem;
using game::library::ZoneLibrary;

COMPONENT(LevelCompleteWindow, Window, _levelCompleteLabel, _number, _stars, _allStarsParticleRays, _playBtn)

void LevelCompleteWindow::Load(const IWindowArgs& args) {
    const auto& won = dynamic_cast<const LevelCompleteWindowArgs&>(args);
    _currentLevelLibItem = won.CurrentLevelLibItem;
    _starsCount = std::min(won.StarsCount, static_cast<int>(_stars.size()));
    _openAnimShowed = won.OpenAnimShowed;
    _callback = won.InternalCloseCallback;
    _eventNumber = won.EventNumber;
    _levelCompleteLabel->SetText(Texts<game::library::LevelTexts>().levelDone.title);
    _number->SetText(LevelTitle(*_currentLevelLibItem, _eventNumber));
    _playBtn->SetText(won.DebugMode ? "Exit test" : Texts<game::library::LevelTexts>().levelDone.playBtn);
}

void LevelCompleteWindow::AttachListeners() {
    listeners += _playBtn->OnClick.Add([this](auto&) { OnPlayClick(); });
}

// The stars land once, in the twin that is seen first.
void LevelCompleteWindow::BeginShow() {
    Window::BeginShow();
    if (*_openAnimShowed) ShowStars([](int) { return std::string("starLvlEnd3IdleAnim"); });
}

void LevelCompleteWindow::PerformOpened() {
    if (std::exchange(*_openAnimShowed, true)) return;
    ShowStars([](int star) { return fmt::format("starLvlEnd3Anim{}", star); });
}

void LevelCompleteWindow::ShowStars(const std::function<std::string(int star)>& clip) {
    for (int i = 0; i < _starsCount; ++i) _stars[i]->Play(clip(i + 1));
    _allStarsParticleRays->SetActive(_starsCount >= 3);
}

static bool NeedShowComics(const LevelLibItem& level) {
    const ZoneLibrary& zones = *ZoneLibrary::Instance();
    const auto zone = zones.GetZoneByLevel(level.id);
    return zone && zones.GetMaxLevelInZone(*zone) == level.id && zones.GetItemByOrder(zone->order + 1);
}

void LevelCompleteWindow::OnPlayClick() {
    const int number = _currentLevelLibItem->pointId;
    const bool isSaga = _eventNumber == 0;  // an event goes on without end
    const bool goesToMap =
        isSaga && (number == ControlLibrary::Instance()->Client()->lastLevel ||
                   game::shared::ITutorial::Instance().IsNeedSwitchToMapScreenAfterLevelComplete(number) ||
                   SetUserNameWindow::IsWantsToOpen());  // who is asked for a name is asked there
    const auto callback = _callback;
    const bool needsShowComics = isSaga && NeedShowComics(*_currentLevelLibItem);
    Close();
    callback(goesToMap, needsShowComics);
}

LevelCompleteWindow& OpenLevelCompleteWindow(const game::library::Row<LevelLibItem>& libItem, int starsCount,
                                             LevelCompleteWindow::Answer onDone, bool useQueue, int eventNumber,
                                             bool debugMode) {
    LevelCompleteWindow::LevelCompleteWindowArgs args;
    args.EventNumber = eventNumber;
    args.DebugMode = debugMode;
    args.CurrentLevelLibItem = libItem;
    args.StarsCount = starsCount;
    args.InternalCloseCallback = [onDone = std::make_shared<LevelCompleteWindow::Answer>(std::move(onDone))](
                                     bool closedWindow, bool needsShowComics) {
        if (const auto answer = std::exchange(*onDone, {})) answer(closedWindow, needsShowComics);
    };
    args.CloseCallback = [answer = args.InternalCloseCallback] {
        AudioController::StopMusic(false);
        answer(true, false);
    };
    auto& window = GameWindowManager::OpenWindow<LevelCompleteWindow>("LevelCompleteWindow", args, useQueue);
    game::scenes::PlayMusic("win_theme_1_1");
    return window;
}

}  // namespace ui

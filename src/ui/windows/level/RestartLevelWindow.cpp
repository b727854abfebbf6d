/*
 * Shows that a level is lost and lets the player pick boosters for another try. Load fills the
 * window and keeps the callback; after that the play button answers true with the chosen boosters,
 * and the cross answers false with none. The opening function also starts the losing music, which
 * stops through the close callback.
 */
#include "ui/windows/level/RestartLevelWindow.h"

#include "core/audio/AudioController.h"
#include "engine/scene/Fields.h"
#include "game/library/texts/LevelTexts.h"
#include "game/scenes/Music.h"
#include "services/analytics/LevelRecords.h"
#include "ui/components/level/LevelTitle.h"

namespace ui {

using core::AudioController;

COMPONENT(RestartLevelWindow, Window, _title, _descriptionLabel, _playBtn, _lifeBlock, _chooseBoostPanel,
          _selectBoostersLabel)

void RestartLevelWindow::Load(const IWindowArgs& args) {
    const auto& lost = dynamic_cast<const RestartLevelWindowArgs&>(args);
    const auto& texts = Texts<game::library::LevelTexts>().levelFailed;
    _title->SetText(LevelTitle(*lost.Level, lost.EventNumber));
    _descriptionLabel->SetText(texts.title);
    // A replay is checked first, so it wins if both flags are set.
    _playBtn->SetText(lost.Trial.replay ? "Replay again" : lost.Trial.debugMode ? "Play again" : texts.replayButton);
    _lifeBlock->Load();
    _selectBoostersLabel->SetText(texts.selectBoosters);
    // What the player lacks is for sale here, also after a developer's test. A replay has boosters of its own.
    const TrialStart trial = lost.Trial.replay ? lost.Trial : TrialStart();
    // The last argument lifts the targeting of packs, so a missing booster can be sold to whoever
    // has lost.
    _chooseBoostPanel->Load(Root(), services::LevelTradePlace::Fail, trial, true);
    _callback = lost.InternalCloseCallback;
    // A tap beside the window must not count as giving up; that takes the cross.
    Root().SetClosedByHiderClick(false);
}

void RestartLevelWindow::AttachListeners() {
    // The window stays open here, so the callback can come again if the level couldn't be started.
    listeners += _playBtn->OnClick.Add([this](auto&) { _callback(true, _chooseBoostPanel->ChosenBoosts()); });
}

void RestartLevelWindow::OnCloseClick() {
    // The window is told to close first, so the callback can open something else without this one
    // still waiting for a tap.
    Close();
    _callback(false, {});
}

RestartLevelWindow& OpenRestartLevelWindow(const game::library::Row<game::library::LevelLibItem>& level,
                                           RestartLevelWindow::Answer callback, int eventNumber,
                                           const TrialStart& trial) {
    RestartLevelWindow::RestartLevelWindowArgs args;
    args.EventNumber = eventNumber;
    args.Trial = trial;
    args.Level = level;
    args.InternalCloseCallback = std::move(callback);
    // Tied to the closing itself, this covers both ways out: the cross, and a close by whoever
    // starts the level.
    args.CloseCallback = [] { AudioController::StopMusic(false); };
    auto& window = GameWindowManager::OpenWindow<RestartLevelWindow>("RestartLevelWindow", args, false);
    game::scenes::PlayMusic("lose_theme_1_1");
    return window;
}

}  // namespace ui

#include "ui/windows/level/StartLevelWindow.h"
#include "game/library/texts/AlertTexts.h"
#include "game/library/texts/LevelTexts.h"

#include "base/Log.h"
#include "engine/device/OnlineStatus.h"
#include "engine/scene/Fields.h"
#include "game/levels/LevelImporterController.h"
#include "game/shared/ITutorial.h"
#include "match3/core/Level.h"
#include "match3/core/LevelImporter.h"
#include "match3/mechs/goal/GoalLevelMech.h"
#include "ui/components/LevelTitle.h"
#include "ui/components/OutOfMovesGoalPanel.h"

namespace ui {

COMPONENT(StartLevelWindowGoallPanel, Component, _conditionTemplate, _content, _failure)
COMPONENT(StartLevelWindow, Window, _title, _starsTransform, _startLevelWindowGoalPanel, _playButton, _closeBtn,
          _chooseBoostPanel, _selectBoostersLabel)

void StartLevelWindowGoallPanel::Load(const game::library::Row<game::library::LevelLibItem>& level) {
    _fileName = level->file;
    _file = game::levels::LevelImporterController::Instance()->GetLevelImporter(level, [this](const auto& importer) {
        if (importer) ShowGoals(*importer);
    });
    _file->OnError([this](const std::string& error) { OnFailed(error); });
}

void StartLevelWindowGoallPanel::ShowGoals(const match3::JsonLevelImporter& importer) {
    match3::Level level;
    try {
        level.Import(importer);
    } catch (const std::exception& error) {
        return OnFailed(error.what());
    }
    for (const auto& goal : level.Goals()) _conditionTemplate->Instantiate(*_content).Get<GoalResultItem>()->Load(goal);
}

void StartLevelWindowGoallPanel::OnFailed(const std::string& error) {
    logs::Error("failed to import from file: {}, errorMsg: {}", _fileName, error);
    const auto texts = game::library::Texts<game::library::AlertTexts>();
    _failure->SetText(engine::OnlineStatus::Instance()->IsOnline() ? texts->alert.somethingDescription
                                                                   : texts->internetAlert.subtitle);
}

void StartLevelWindow::Load(const IWindowArgs& args) {
    const auto& start = dynamic_cast<const StartLevelWindowArgs&>(args);
    _level = start.Level;
    _isTrial = start.Trial.debugMode || start.Trial.replay;
    _title->SetText(LevelTitle(*start.Level, start.EventNumber));
    SetTexts(start.Trial);
    for (size_t i = 0; i < _starsTransform.size(); ++i)
        _starsTransform[i]->SetActive(static_cast<int>(i) < start.StarsCount);
    _startLevelWindowGoalPanel->Load(start.Level);
    _chooseBoostPanel->Load(Root(), start.Trial);
    _closeCallback = start.InternalCloseCallback;
}

void StartLevelWindow::SetTexts(const TrialStart& trial) {
    const auto& texts = Texts<game::library::LevelTexts>().startLevel;
    _playButton->SetText(trial.replay ? "Replay" : trial.debugMode ? "Test Play" : texts.playButton);
    _selectBoostersLabel->SetText(trial.replay ? "Replay mode" : trial.debugMode ? "Debug mode" : texts.buyRightNow);
}

void StartLevelWindow::AttachListeners() {
    listeners += _playButton->OnClick.Add([this](auto&) { _closeCallback(true, _chooseBoostPanel->ChosenBoosts()); });
    listeners += _closeBtn->OnClick.Add([this](auto& button) { OnCloseClick(button); });
}

void StartLevelWindow::PerformOpened() {
    using namespace game::shared;
    onScreen.BeReady();  // the step looks at it
    if (_level->IsUsual() && !_isTrial)
        ITutorial::Instance().ActivateTrigger(TutorialTrigger::Match3UsualLevelStartWindowOpen);
}

// By the player; whoever starts the level closes the root.
void StartLevelWindow::Close() {
    const auto callback = _closeCallback;
    Window::Close();
    callback(false, {});
}

StartLevelWindow& OpenStartLevelWindow(const game::library::Row<game::library::LevelLibItem>& level, int starsCount,
                                       StartLevelWindow::Answer callback, bool useQueue, engine::Object* opener,
                                       int eventNumber, const TrialStart& trial) {
    StartLevelWindow::StartLevelWindowArgs args;
    args.EventNumber = eventNumber;
    args.Trial = trial;
    args.Level = level;
    args.StarsCount = starsCount;
    args.InternalCloseCallback = std::move(callback);
    return OpenStartLevelWindow(args, useQueue, opener);
}

StartLevelWindow& OpenStartLevelWindow(const StartLevelWindow::StartLevelWindowArgs& args, bool useQueue,
                                       engine::Object* opener) {
    return GameWindowManager::OpenWindow<StartLevelWindow>("StartLevelWindow", args, useQueue, opener);
}

}  // namespace ui

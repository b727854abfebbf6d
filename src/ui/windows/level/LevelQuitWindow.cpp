#include "ui/windows/level/LevelQuitWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/LevelTexts.h"
#include "game/player/Player.h"
#include "game/player/resources/LiveController.h"

namespace ui {

COMPONENT(LevelQuitWindow, Window, _title, _description, _quitBtn, _closeBtn, _lifeBlock)

void LevelQuitWindow::Load(const IWindowArgs& args) {
    const auto& question = dynamic_cast<const LevelQuitWindowArgs&>(args);
    _title->SetText(Texts<game::library::LevelTexts>().exitLevel.title);
    _quitBtn->SetText(Texts<game::library::LevelTexts>().exitLevel.exitButton);
    _lifeBlock->object.SetActive(!question.DebugMode);
    question.DebugMode ? _description->SetText("Debug mode") : ShowCost();
    _onQuit = question.OnQuit;
}

void LevelQuitWindow::ShowCost() {
    const auto& texts = Texts<game::library::LevelTexts>().exitLevel;
    const bool isLifeAtStake = game::player::Player::Instance()->Lives()->IsLifeAtStake();
    _description->SetText(isLifeAtStake ? texts.description : texts.infinityLivesDescription);
    _lifeBlock->Load();
}

void LevelQuitWindow::AttachListeners() {
    listeners += _closeBtn->OnClick.Add([this](auto& button) { OnCloseClick(button); });
    listeners += _quitBtn->OnClick.Add([this](auto&) {
        Close();
        _onQuit();
    });
}

LevelQuitWindow& OpenLevelQuitWindow(const LevelQuitWindow::LevelQuitWindowArgs& args, bool useQueue) {
    return GameWindowManager::OpenWindow<LevelQuitWindow>("LevelQuitWindow", args, useQueue);
}

}  // namespace ui

#include "ui/windows/level/LevelQuitWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/LevelTexts.h"
#include "game/player/Player.h"
#include "game/player/resources/LiveController.h"

namespace ui {

COMPONENT(LevelQuitWindow, Window, _title, _description, _quitBtn, _lifeBlock)

void LevelQuitWindow::Load(const IWindowArgs& args) {
    const auto& question = dynamic_cast<const LevelQuitWindowArgs&>(args);
    const auto& texts = Texts<game::library::LevelTexts>().exitLevel;
    _title->SetText(texts.title);
    _quitBtn->SetText(texts.exitButton);
    const bool isLifeAtStake = game::player::Player::Instance()->Lives()->IsLifeAtStake();
    _description->SetText(question.DebugMode ? "Debug mode"
                          : isLifeAtStake    ? texts.description
                                             : texts.infinityLivesDescription);
    _lifeBlock->object.SetActive(!question.DebugMode);
    _lifeBlock->Load();
    _onQuit = question.OnQuit;
}

void LevelQuitWindow::AttachListeners() {
    listeners += _quitBtn->OnClick.Add([this](auto&) {
        Close();
        _onQuit();
    });
}

LevelQuitWindow& OpenLevelQuitWindow(const LevelQuitWindow::LevelQuitWindowArgs& args, bool useQueue) {
    return GameWindowManager::OpenWindow<LevelQuitWindow>("LevelQuitWindow", args, useQueue);
}

}  // namespace ui

/*
 * Asks whether to leave a level, and runs the given action if the player agrees. The opener packs
 * the action and the lives flag into the arguments, from which Load fills the window.
 */
#include "ui/windows/LevelQuitWindow.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(LevelQuitWindow, Window, _title, _description, _quitBtn, _closeBtn, _lifeBlock)

void LevelQuitWindow::Load(const IWindowArgs& args) {
    const auto& question = dynamic_cast<const LevelQuitWindowArgs&>(args);
    const auto& texts = Locale().exitLevel;
    _title->SetText(texts.title);
    _quitBtn->SetText(texts.exitButton);
    _description->SetText(question.InfiniteLives ? texts.infinityLivesDescription : texts.description);
    // Gets the same flag as the description, so that both tell the same about lives.
    _lifeBlock->Load(question.InfiniteLives);
    _onQuit = question.OnQuit;
}

void LevelQuitWindow::AttachListeners() {
    listeners += _closeBtn->OnClick.Add([this](auto& button) { OnCloseClick(button); });
    listeners += _quitBtn->OnClick.Add([this](auto&) {
        // Closing comes first, so the action finds the window on its way out. The action is called
        // unchecked, so an opener has to give one.
        Close();
        _onQuit();
    });
}

LevelQuitWindow& OpenLevelQuitWindow(core::Action onQuit, bool infiniteLives, bool useQueue) {
    LevelQuitWindow::LevelQuitWindowArgs args;
    args.OnQuit = std::move(onQuit);
    args.InfiniteLives = infiniteLives;
    return GameWindowManager::OpenWindow<LevelQuitWindow>("LevelQuitWindow", args, useQueue);
}

}  // namespace ui

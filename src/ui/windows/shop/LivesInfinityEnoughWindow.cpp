/*
 * Shows how long endless lives still last, with a button to leave. The time is set once in Load,
 * so the label is right from the start, and then again on each tick of the live controller.
 */
#include "ui/windows/shop/LivesInfinityEnoughWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/ShopTexts.h"
#include "game/player/Player.h"
#include "game/player/resources/LiveController.h"

namespace ui {

COMPONENT(LivesInfinityEnoughWindow, Window, _title, _description, _infinityTimer, _quitBtn)

void LivesInfinityEnoughWindow::Load(const IWindowArgs&) {
    const auto& texts = Texts<game::library::ShopTexts>().livesInfinityEnoughWindow;
    _title->SetText(texts.title);
    _description->SetText(texts.description);
    _quitBtn->SetText(texts.exitButton);
    SetTime();
}

void LivesInfinityEnoughWindow::AttachListeners() {
    listeners += _quitBtn->OnClick.Add([this](auto&) { Close(); });
    listeners += game::player::Player::Instance()->Lives()->OnTick.Add([this] { SetTime(); });
}

void LivesInfinityEnoughWindow::SetTime() {
    const auto& lives = *game::player::Player::Instance()->Lives();
    // The endless time can run out while the window is open. It then stays open and shows zero
    // until the player closes it.
    _infinityTimer->SetText(lives.IsInfinite() ? lives.GetInfinityTime() : "00:00");
}

LivesInfinityEnoughWindow& OpenLivesInfinityEnoughWindow(bool useQueue, engine::Object* opener) {
    return GameWindowManager::OpenWindow<LivesInfinityEnoughWindow>("LivesInfinityEnoughWindow", {}, useQueue, opener);
}

}  // namespace ui

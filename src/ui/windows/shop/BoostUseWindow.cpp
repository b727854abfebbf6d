/*
 * Shows a picture of one boost with a button that only closes the window. It takes no window
 * arguments: the open function creates the window, fills it through Offer and only then hands it
 * to the manager.
 */
#include "ui/windows/shop/BoostUseWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/AlertTexts.h"
#include "game/player/rewards/Drops.h"

namespace ui {

COMPONENT(BoostUseWindow, Window, _acceptBtn, _boostImage)

void BoostUseWindow::Offer(const game::library::BoostLibItem& boost, core::Action callback) {
    // An empty callback is not subscribed, so the handler can call it without a check.
    if (callback) listening += OnEnded.Add([callback = std::move(callback)](auto&) { callback(); });
    using game::player::DropItem;
    _boostImage->SetSprite(game::player::BoostDropItem(boost.id, 1).GetPreview(DropItem::PreviewSize::Normal));
    _acceptBtn->SetText(Texts<game::library::AlertTexts>().alert.btn);
}

void BoostUseWindow::AttachListeners() {
    listeners += _acceptBtn->OnClick.Add([this](auto&) { Close(); });
}

BoostUseWindow& OpenBoostUseWindow(const game::library::BoostLibItem& boost, bool useQueue, engine::Object* opener,
                                   core::Action callback) {
    auto& window = *GameWindowManager::InstantiateWindow("BoostUseWindow").Get<BoostUseWindow>();
    window.Offer(boost, std::move(callback));
    // Opening comes after Offer, so the picture and the button text are set before the window is
    // shown.
    GameWindowManager::Instance()->Open(window, useQueue, opener);
    return window;
}

}  // namespace ui

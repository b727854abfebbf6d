/*
 * Shows the pending purchase texts in a window whose button closes it. OpenInAppResultWindow takes
 * the steps one by one: it instantiates the window, loads it with empty arguments, and opens it
 * once the labels have their texts.
 */
#include "ui/windows/alerts/InAppResultWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/ShopTexts.h"

namespace ui {

COMPONENT(InAppResultWindow, Window, _title, _description, _acceptButton)

void InAppResultWindow::Load(const IWindowArgs&) {
    const auto& texts = Texts<game::library::ShopTexts>().pendingPurchases;
    _title->SetText(texts.title);
    _description->SetText(texts.description);
}

void InAppResultWindow::AttachListeners() {
    listeners += _acceptButton->OnClick.Add([this](auto&) { Close(); });
}

InAppResultWindow& OpenInAppResultWindow() {
    auto& window = *GameWindowManager::InstantiateWindow("InAppResultWindow").Get<InAppResultWindow>();
    window.Load({});
    GameWindowManager::Instance()->Open(window, true);
    return window;
}

}  // namespace ui

/*
 * Shows a window whose one button closes it. It is instantiated here and then opened, which lets
 * the opener return a reference to it.
 */
#include "ui/windows/social/ReferalWindow.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(ReferalWindow, Window, _inviteBtn)

void ReferalWindow::AttachListeners() {
    listeners += _inviteBtn->OnClick.Add([this](auto&) { Close(); });
}

ReferalWindow& OpenReferalWindow(bool useQueue, engine::Object* opener) {
    auto& window = *GameWindowManager::InstantiateWindow("ReferalWindow").Get<ReferalWindow>();
    GameWindowManager::Instance()->Open(window, useQueue, opener);
    return window;
}

}  // namespace ui

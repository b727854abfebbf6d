/*
 * Shows the button that opens the profile window, and offers an object of its own as the landing
 * place for booster drops.
 */
#include "ui/hud/map/ProfilePanel.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/HudTexts.h"
#include "ui/components/rewards/GameHudDropController.h"
#include "ui/windows/profile/ProfileWindow.h"

namespace ui {

COMPONENT(ProfilePanel, Panel, HUDReciever, _profileBtn, _hint)

void ProfilePanel::Load() { _hint->SetText(game::library::Texts<game::library::HudTexts>()->profile.hint); }

void ProfilePanel::Show() {
    // Registered with every Show, before the base shows the panel, so drops have their target by
    // then.
    GameHudDropController::Instance()->RegisterReceiver(game::player::DropItem::BOOST_DROP, *HUDReciever);
    Panel::Show();
}

void ProfilePanel::AttachListeners() {
    listeners += _profileBtn->OnClick.Add([this](auto&) { OpenProfileWindow(true, &_profileBtn->object); });
}

}  // namespace ui

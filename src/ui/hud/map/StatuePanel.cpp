/*
 * Shows a button while the statues controller has a statue for it, and opens that statue's
 * description on a tap.
 */
#include "ui/hud/map/StatuePanel.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/HudTexts.h"
#include "game/player/Player.h"
#include "game/player/progress/StatuesController.h"
#include "ui/windows/profile/StatueDescriptionWindow.h"

namespace ui {

COMPONENT(StatuePanel, SidePanel, _statueBtn, _hint)

static game::player::StatuesController& Statues() { return *game::player::Player::Instance()->Statues(); }

void StatuePanel::Load() {
    _hint->SetText(game::library::Texts<game::library::HudTexts>()->statues.hint);
    _state = Statues().OnStatuePanelStateChanged.Add([this](bool isThere) { SetWanted(isThere); });
    // The event brings later changes only, so the first state is asked for here.
    SetWanted(Statues().GetStatueLibItemForPanel() != nullptr);
}

void StatuePanel::AttachListeners() {
    listeners += _statueBtn->OnClick.Add([this](auto&) {
        // Asked again at the tap, as the statue may have changed or gone since; with none, nothing
        // opens.
        if (const auto statue = Statues().GetStatueLibItemForPanel())
            OpenStatueDescriptionWindow(statue, "map", true, &_statueBtn->object);
    });
}

}  // namespace ui

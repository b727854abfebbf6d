/*
 * A click on its one button tells the map game that the event is done.
 */
#include "ui/hud/map/HomePanel.h"

#include "engine/scene/Fields.h"
#include "game/map/IMapGame.h"

namespace ui {

COMPONENT(HomePanel, Panel, _button)

void HomePanel::PrepareContent() {
    _click = _button->OnClick.Add([](auto&) { game::map::IMapGame::Instance()->OnHardcoreEventDone(); });
}

}  // namespace ui

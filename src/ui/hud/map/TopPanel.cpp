#include "ui/hud/map/TopPanel.h"

#include "engine/scene/Fields.h"
#include "game/library/LocaleLibrary.h"

namespace ui {

COMPONENT(TopPanel, SubPanel, _title)

void TopPanel::Load() { _title->SetText(game::library::LocaleLibrary::Instance()->Locale()->panels.gamePanel.topHint); }

}  // namespace ui

#include "ui/hud/map/MapHud.h"

#include "game/library/ControlLibrary.h"
#include "ui/framework/UiCanvas.h"

namespace ui {

MapHud::MapHud() {
    engine::Object& layer = UiCanvas::Instance()->UiLowerLayer();
    for (const char* name : {"NavigatorOnMapPanel", "LivesPanel", "HardCurrencyPanel", "GamePanel"})
        _panels.Add(name, layer);
    if (game::library::ControlLibrary::Instance()->Client()->enableFullscreenButton)
        _panels.Add("FullscreenPanel", layer);
}

}  // namespace ui

#include "ui/hud/map/MapHud.h"

#include "ui/framework/UiCanvas.h"

namespace ui {

MapHud::MapHud() {
    engine::Object& layer = UiCanvas::Instance()->UiLowerLayer();
    for (const char* name : {"NavigatorOnMapPanel", "LivesPanel", "HardCurrencyPanel", "GamePanel"})
        _panels.Add(name, layer);
}

}  // namespace ui

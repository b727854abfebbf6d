/*
 * Places the panels around the endless event on the lower canvas layer and gathers them in one
 * set, which the columns share, so showing that set is enough.
 */
#include "ui/hud/map/EventHud.h"

#include "ui/framework/UiCanvas.h"

namespace ui {

EventHud::EventHud() {
    engine::Object& layer = UiCanvas::Instance()->UiLowerLayer();
    for (const char* name : {"LivesPanel", "HardCurrencyPanel"}) _panels.Add(name, layer);
    _columns.Fill(layer, _panels, {"ChestForStarsPanel", "AdvPanel"},
                  {"FullscreenPanel", "SlotPanel", "WithImageSpecialOfferPanel", "PiggySpecialOfferPanel",
                   "SingleSpecialOfferPanel", "FirstPaySpecialOfferPanel"});
    _panels.Add("HomePanel", layer);
}

}  // namespace ui

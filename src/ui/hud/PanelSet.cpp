#include "ui/hud/PanelSet.h"

#include "game/assets/GameAssetsController.h"
#include "ui/framework/ScreenWatcher.h"

namespace ui {

PanelSet::PanelSet() : _turns(ScreenWatcher::Instance()->OnOrientationChanged.Add([this](auto) { FitToScreen(); })) {}

PanelSet::~PanelSet() {
    for (const Twins& twins : _panels)
        for (const auto& panel : {twins.vertical, twins.horizontal})
            if (panel) panel->Dispose();
}

void PanelSet::Add(const std::string& name, engine::Object& layer) {
    auto make = [&](const char* shape) {
        auto* panel =
            game::assets::GameAssetsController::Instance()->MainUi()->InstantiateObject<Panel>(name + shape, &layer);
        panel->Load();
        panel->AttachListeners();
        return panel;
    };
    _panels.push_back({make("Vertical"), make("Horizontal")});
}

Panel& PanelSet::Fitting(const Twins& twins) {
    return ScreenWatcher::Instance()->IsVertical() ? *twins.vertical : *twins.horizontal;
}

void PanelSet::Show() {
    if (std::exchange(_isShown, true)) return;
    for (const Twins& twins : _panels) Fitting(twins).Show();
}

void PanelSet::Hide() {
    if (!std::exchange(_isShown, false)) return;
    for (const Twins& twins : _panels) Fitting(twins).Hide();
}

void PanelSet::FitToScreen() {
    for (const Twins& twins : _panels) {
        for (const auto& panel : {twins.vertical, twins.horizontal}) panel->HideImmediate();
        if (_isShown) Fitting(twins).Show();
    }
}

}  // namespace ui

#include "ui/hud/PanelSet.h"

namespace ui {

PanelSet::PanelSet(Loading loading) : _loading(loading) {
    ScreenWatcher& screen = *ScreenWatcher::Instance();
    _turns += screen.OnRectDimensionsChanged.Add([this] { HideUnfitting(); });
    _turns += screen.OnOrientationChanged.Add([this](auto) { FitToScreen(); });
}

PanelSet::~PanelSet() {
    for (const auto& twins : _panels)
        for (const auto& panel : twins.Both())
            if (panel) panel->Dispose();
}

void PanelSet::Take(const Twins<Panel>& twins) {
    _panels.push_back(twins);
    for (const auto& panel : twins.Both()) {
        if (_loading == Loading::WhenShown) {
            _clearing += panel->OnHided.Add([](BasePanel& gone) { static_cast<Panel&>(gone).Clear(); });
        } else {
            panel->Load();
            panel->AttachListeners();
        }
    }
}

void PanelSet::Begin(Panel& panel) const {
    if (_loading == Loading::WhenShown) {
        panel.HideImmediate();  // if it is still going
        panel.Load();
        panel.AttachListeners();
    }
    panel.Show();
}

void PanelSet::End(Panel& panel) const {
    if (_loading == Loading::WhenShown) panel.DetachListeners();
}

void PanelSet::Show() {
    if (std::exchange(_isShown, true)) return;
    for (const auto& twins : _panels) Begin(twins.Fitting());
}

void PanelSet::Hide() {
    if (!std::exchange(_isShown, false)) return;
    for (const auto& twins : _panels)
        for (const auto& panel : twins.Both()) {  // the other one, if the screen is just being turned
            End(*panel);
            panel->Hide();
        }
}

// At once, since on a screen of the other shape they would stand in the middle.
void PanelSet::HideUnfitting() {
    for (const auto& twins : _panels) {
        if (_isShown) End(twins.Other());
        twins.Other().HideImmediate();
    }
}

// After half a turn the same ones fit, and stay as they are.
void PanelSet::FitToScreen() {
    HideUnfitting();
    if (!_isShown) return;
    for (const auto& twins : _panels)
        if (!IsThere(twins.Fitting())) Begin(twins.Fitting());
}

}  // namespace ui

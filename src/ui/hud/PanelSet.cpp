#include "ui/hud/PanelSet.h"

namespace ui {

PanelSet::PanelSet(Loading loading)
    : _loading(loading), _turns(ScreenWatcher::Instance()->OnOrientationChanged.Add([this](auto) { FitToScreen(); })) {}

PanelSet::~PanelSet() {
    for (const auto& twins : _panels)
        for (const auto& panel : {twins.vertical, twins.horizontal})
            if (panel) panel->Dispose();
}

void PanelSet::Take(const Twins<Panel>& twins) {
    _panels.push_back(twins);
    if (_loading == Loading::WhenShown) return;
    for (const auto& panel : {twins.vertical, twins.horizontal}) {
        panel->Load();
        panel->AttachListeners();
    }
}

void PanelSet::Begin(Panel& panel) const {
    if (_loading == Loading::WhenShown) {
        panel.Load();
        panel.AttachListeners();
    }
    panel.Show();
}

void PanelSet::End(Panel& panel) const {
    if (_loading == Loading::Once) return;
    panel.DetachListeners();
    panel.Clear();
}

void PanelSet::Show() {
    if (std::exchange(_isShown, true)) return;
    for (const auto& twins : _panels) Begin(twins.Fitting());
}

void PanelSet::Hide() {
    if (!std::exchange(_isShown, false)) return;
    for (const auto& twins : _panels) {
        End(twins.Fitting());
        twins->Hide();
    }
}

void PanelSet::FitToScreen() {
    for (const auto& twins : _panels) {
        for (const auto& panel : {twins.vertical, twins.horizontal}) {
            if (_isShown) End(*panel);
            panel->HideImmediate();
        }
        if (_isShown) Begin(twins.Fitting());
    }
}

}  // namespace ui

#pragma once
#include <array>
#include <string>

#include "base/Event.h"
#include "game/assets/GameAssetsController.h"
#include "ui/framework/Panel.h"
#include "ui/framework/ScreenWatcher.h"

namespace ui {

// One panel in two forms, for a screen that is held upright and for one that lies.
template <class T>
struct Twins {
    engine::Ref<T> vertical, horizontal;
    T& Fitting() const { return ScreenWatcher::Instance()->IsVertical() ? *vertical : *horizontal; }
    T& Other() const { return ScreenWatcher::Instance()->IsVertical() ? *horizontal : *vertical; }
    T* operator->() const { return &Fitting(); }
    std::array<engine::Ref<T>, 2> Both() const { return {vertical, horizontal}; }
};

inline bool IsThere(const BasePanel& panel) {
    return panel.State() == PanelState::Showing || panel.State() == PanelState::Shown;
}

// Panels that come and go together; only those that fit the screen are there.
class PanelSet {
public:
    // Some panels hold what is there as long as the game runs, others what is new each time they come.
    enum class Loading { Once, WhenShown };
    explicit PanelSet(Loading loading = Loading::Once);
    ~PanelSet();

    // Makes a panel of the templates of that name with "Vertical" and "Horizontal" behind it.
    template <class T = Panel>
    Twins<T> Add(const std::string& name, engine::Object& layer) {
        return Add<T>(name, layer, layer);
    }
    template <class T = Panel>
    Twins<T> Add(const std::string& name, engine::Object& forVertical, engine::Object& forHorizontal) {
        auto& ui = *game::assets::GameAssetsController::Instance()->MainUi();
        const Twins<T> twins{ui.InstantiateObject<T>(name + "Vertical", &forVertical),
                             ui.InstantiateObject<T>(name + "Horizontal", &forHorizontal)};
        Take({twins.vertical, twins.horizontal});
        return twins;
    }
    void Show();
    void Hide();
    bool IsShown() const { return _isShown; }

private:
    void Take(const Twins<Panel>& twins);
    void HideUnfitting();
    void FitToScreen();
    void Begin(Panel& panel) const;
    void End(Panel& panel) const;

    Loading _loading;
    std::vector<Twins<Panel>> _panels;
    bool _isShown = false;
    Subscriptions _turns, _clearing;
};

}  // namespace ui

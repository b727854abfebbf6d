#pragma once
#include <string>

#include "base/Event.h"
#include "ui/framework/Panel.h"

namespace ui {

// Panels that come and go together. Of each there are two, for a screen that is held upright and for one that lies;
// only those that fit are there.
class PanelSet {
public:
    PanelSet();
    ~PanelSet();

    // From the templates called so, with "Vertical" and "Horizontal" behind it.
    void Add(const std::string& name, engine::Object& layer);
    void Show();
    void Hide();
    bool IsShown() const { return _isShown; }

private:
    struct Twins {
        engine::Ref<Panel> vertical, horizontal;
    };
    void FitToScreen();
    static Panel& Fitting(const Twins& twins);

    std::vector<Twins> _panels;
    bool _isShown = false;
    Subscription _turns;
};

}  // namespace ui

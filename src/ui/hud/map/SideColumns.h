#pragma once
#include <initializer_list>

#include "ui/hud/PanelSet.h"

namespace ui {

// The columns of buttons at both edges of the screen, from top to bottom. Each name is that of a SidePanel, which knows
// itself when it is wanted. They have to outlive the panels in them.
class SideColumns {
public:
    SideColumns() = default;
    ~SideColumns();
    SideColumns(const SideColumns&) = delete;

    void Fill(engine::Object& layer, PanelSet& panels, std::initializer_list<const char*> left,
              std::initializer_list<const char*> right);

private:
    void Add(PanelSet& panels, const char* side, const char* name);
    engine::Ref<engine::Object> _vertical, _horizontal;
};

}  // namespace ui

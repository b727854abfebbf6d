#pragma once
#include <initializer_list>

#include "ui/hud/PanelSet.h"

namespace ui {

// The columns of buttons at both edges of the screen. They have to outlive the panels in them.
class SideColumns {
public:
    SideColumns() = default;
    ~SideColumns();
    SideColumns(const SideColumns&) = delete;

    void Create(engine::Object& layer);  // makes both columns, empty
    // Adds buttons from top to bottom; at the lower right, where those stand that come and go, from the bar on. Each
    // name is that of a SidePanel, which knows itself when it is wanted.
    enum class Side { Left, Right, LowerRight };
    void Add(Side side, PanelSet& panels, std::initializer_list<const char*> names);

private:
    engine::Ref<engine::Object> _vertical, _horizontal;
};

}  // namespace ui

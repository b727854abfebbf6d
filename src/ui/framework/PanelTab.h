#pragma once
#include "engine/scene/Component.h"

namespace ui {

struct IWindowArgs;

// One page of a window with tabs. The window loads all of them with its own arguments.
class PanelTab : public engine::Component {
public:
    virtual void Load(const IWindowArgs& args) = 0;
    virtual void UpdateData() {}
    virtual void UpdateMain() {}
};

}  // namespace ui

#pragma once
#include <string>

#include "ui/framework/OrientableWindow.h"

namespace ui {

// The root of a window in which the player types his name. What is typed belongs to it: a twin loses it when the screen
// turns.
class TypedNameWindow : public OrientableWindow {
public:
    bool setNameInProgress = false;  // whether the name is being edited
    std::string progressName;
};

}  // namespace ui

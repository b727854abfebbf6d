#pragma once

namespace ui {

// The player's own profile.
void OpenProfileWindow();

}  // namespace ui

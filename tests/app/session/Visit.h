#pragma once
#include "ui/framework/WindowManager.h"

// For tests of anything else than the first visit of a day: what waits for the player there is put aside.
inline void PutGiftsAside() { ui::WindowManager::Instance()->CloseAllWindows(true); }

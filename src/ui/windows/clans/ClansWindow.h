#pragma once
#include "core/Action.h"

namespace engine {
class Object;
}

namespace ui {

// The player's clan, or the way into one. As long as there is no such window, an alert says what clans are.
void OpenClansWindow(core::Action onClosed = {}, bool useQueue = true, engine::Object* opener = nullptr);

}  // namespace ui

#pragma once
#include <string>

#include "core/Action.h"

namespace engine {
class Object;
}

namespace ui {

// The shop that sells keys. `bankPlaceTag` is where in it to begin, `from` whence the player came. As long as there is
// none, an alert says how else one comes by keys.
void OpenBankWindow(const std::string& bankPlaceTag = {}, const std::string& from = {}, bool useQueue = true,
                    engine::Object* opener = nullptr, core::Action openCallback = {}, core::Action closeCallback = {});

}  // namespace ui

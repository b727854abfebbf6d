#pragma once
#include <optional>

#include "engine/device/Http.h"

namespace game::server::StaticContentUtil {

// Gives a plain file of the static content, or nothing if it can't be had; never inside the call. Dropping what this
// returns ends it.
[[nodiscard]] std::unique_ptr<engine::HttpCall> LoadTextAsync(
    const std::string& subUrl, float timeout, std::function<void(const std::optional<std::string>& text)> onDone);

}  // namespace game::server::StaticContentUtil

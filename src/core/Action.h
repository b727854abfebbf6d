#pragma once
#include <functional>

namespace core {

using Action = std::function<void()>;

}  // namespace core

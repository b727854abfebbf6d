#pragma once

namespace game::shared {

enum class LevelType { Usual = 0, Event = 1 };  // a bonus level is an event level

}  // namespace game::shared

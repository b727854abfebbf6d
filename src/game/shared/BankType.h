#pragma once

namespace game::shared {

// What kind of offer a product of the store is.
enum class BankType {
    Simple = 1,
    Bundle = 2,
    Conversion = 3,
    Bound = 4,
    DailySpin = 5,
    InfinityLives = 6,
    TurnsAction = 7,
    WithImage = 8,
    Piggy = 9,
    Single = 10,
    Newbie = 11,
    Premium = 12,
    InvalidItem = 13,
};

}  // namespace game::shared

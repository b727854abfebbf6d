#pragma once

namespace game::match3scene {

// Looks at the middle of the board, once there is one. On an upright screen the board stands midway between the header and
// the boosters.
void PlaceBoardCamera();

}  // namespace game::match3scene

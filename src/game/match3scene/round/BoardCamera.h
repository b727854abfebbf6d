#pragma once

namespace game::match3scene {

// Has the middle of the board, once there is one, where the panels around it leave room.
void PlaceBoardCamera();

}  // namespace game::match3scene

#pragma once
#include <memory>

#include "match3/core/Grid.h"

namespace match3 {
class BaseInputAction;
}

namespace game::match3scene {

// Developers' changes of the board that is played, by touch, key or tool. They come as actions, so a recorded round has
// them too. A board that moves or plays a recorded round refuses them.
bool TryTriggerForDebug(std::shared_ptr<match3::BaseInputAction> action);

// Another kind of tile, in the old one's colour. A cell without a tile stays as it is.
bool TryReplaceTileForDebug(const match3::GridCell& pos, int mechId, match3::GridOrient orient = {});

}  // namespace game::match3scene

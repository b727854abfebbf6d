#pragma once

namespace engine {
class Object;
}
namespace game::server {
struct ClanGetCurrentResponse;
}

namespace ui {

// Somebody else's clan, which the player may join. `fromTop`: from the rankings.
void OpenClanInfoWindow(const game::server::ClanGetCurrentResponse& clan, bool fromTop, bool useQueue = true,
                        engine::Object* opener = nullptr);

}  // namespace ui

#pragma once

namespace engine {
class Object;
}
namespace game::server {
struct UserGetProfileResponse;
}

namespace ui {

// What another player shows of himself; `uid` is his number.
void OpenOtherPlayerProfileWindow(const game::server::UserGetProfileResponse& profile, int uid, bool useQueue = true,
                                  engine::Object* opener = nullptr);

// Asks the server for the profile first. Without an answer nothing opens.
void TryOpenOtherPlayerProfileWindow(int uid);

}  // namespace ui

#include "ui/windows/social/SignIn.h"

#include "core/Juggler.h"

namespace ui {

// There is no network to sign in to yet.
void SignIn(std::function<void(bool)> onDone) {
    core::Juggler::Invoke(0, [onDone = std::move(onDone)] { onDone(false); });
}
void SignOut() {}
bool IsSignedIn() { return false; }
void GetPicture(int, int, std::function<void(engine::SpritePtr)> onDone) {
    core::Juggler::Invoke(0, [onDone = std::move(onDone)] { onDone(nullptr); });
}

}  // namespace ui

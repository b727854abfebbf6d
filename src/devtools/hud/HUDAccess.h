#pragma once
#include <memory>
#include <string>

#include "base/Event.h"
#include "engine/scene/Ref.h"

namespace engine {
class Object;
}
namespace game::assets {
class AssetFactory;
}

namespace devtools {

// Lets developers at their tools, for as long as the program runs: in a development build everybody, else whom the game
// server's last answer calls an admin. Nobody remembers that from one run to the next. For all others nothing of the
// tools is even loaded.
class HUDAccess {
public:
    // `hasPlayer`: somebody sits in front of the screen; without one only an admin gets the tools.
    explicit HUDAccess(bool hasPlayer) : _hasPlayer(hasPlayer) {}
    ~HUDAccess() { Hide(); }
    HUDAccess(const HUDAccess&) = delete;

    void OnCanvas();  // called once there are a canvas and letters to write with
    void OnAuthorized(const std::string& userType);

private:
    bool IsForAll() const;
    void Show();
    void Hide();

    const bool _hasPlayer;
    std::shared_ptr<game::assets::AssetFactory> _bundle;
    Subscription _loading;
    engine::Ref<engine::Object> _hud;
};

}  // namespace devtools

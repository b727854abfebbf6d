#pragma once
#include <functional>
#include <memory>

#include "game/shared/BundleLibItem.h"

namespace engine {
class Bundle;
}

namespace game::assets {

// The bundles that don't come with the game: the content network, and the copies that the device keeps of them.
class IWebBundles {
public:
    struct Request {
        shared::BundleLibItem libItem;
        std::function<void(std::shared_ptr<engine::Bundle>)> onDone;
        std::function<void(const std::string& error)> onError;
        std::function<void(float)> onProgressChange;  // 0 to 1
    };
    virtual ~IWebBundles() = default;
    virtual void AddRequest(Request request) = 0;  // one at a time, in this order
    virtual void Start() = 0;                      // lifts a pause

    // Copies are known by the name that GetFileNameFromUrl gives, whatever their version.
    virtual bool HasCached(const std::string& name) const = 0;
    virtual bool DeleteCached(const std::string& name) = 0;
    virtual void DeleteUnused(int days) = 0;  // those that nobody has needed for so long
};

}  // namespace game::assets

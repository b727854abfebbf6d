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
        std::function<void(float)> onProgressChange;  // told which part has come, 0 to 1
    };
    virtual ~IWebBundles() = default;
    // Adds a bundle to load; one is loaded at a time, in the order of the requests.
    virtual void AddRequest(Request request) = 0;
    virtual void Start() = 0;  // goes on after a pause

    // Copies are known by the name that GetFileNameFromUrl gives, whatever their version.
    virtual bool HasCached(const std::string& name) const = 0;
    virtual bool DeleteCached(const std::string& name) = 0;
    virtual void DeleteUnused(int days) = 0;  // deletes copies that nobody has needed for so many days
};

}  // namespace game::assets

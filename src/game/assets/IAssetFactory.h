#pragma once
#include "base/Event.h"
#include "core/Action.h"
#include "core/util/TObject.h"
#include "engine/content/Assets.h"

namespace engine {
class Font;
class Template;
class Texture;
struct Material;
struct Sprite;
}  // namespace engine

namespace game::assets {

// One bundle of content. Its assets can be asked for once it is ready, by their names; one that is missing throws,
// unless that is allowed. Assets outlive the factory with whoever still shows them.
class IAssetFactory : public core::TObject, public engine::Assets {
public:
    virtual bool IsLoaded() const = 0;
    virtual bool IsError() const = 0;

    // These run once: when it happens, or inside the call if it already has.
    [[nodiscard]] virtual Subscription OnReady(core::Action handler) = 0;
    [[nodiscard]] virtual Subscription OnError(core::Action handler) = 0;
    [[nodiscard]] virtual Subscription OnPreloadAllAssets(core::Action handler) = 0;
    Event<float> OnProgressChange;  // of the loading, 0 to 1

    virtual void PreloadAllAssets() = 0;  // as soon as it is ready; nobody waits for an asset from then on

    virtual bool Contains(const std::string& name) const = 0;
    std::shared_ptr<const engine::Sprite> GetSprite(const std::string& name, bool nullResultAllowed = false);
    std::shared_ptr<const engine::Texture> GetTexture2D(const std::string& name, bool nullResultAllowed = false);
    std::shared_ptr<const engine::Material> GetMaterial(const std::string& name, bool nullResultAllowed = false);
    std::shared_ptr<engine::Font> GetFontAsset(const std::string& name, bool nullResultAllowed = false);
    std::shared_ptr<const engine::Template> GetTemplate(const std::string& name, bool nullResultAllowed = false);
    template <class T>
    std::shared_ptr<const T> GetDataAsset(const std::string& name, bool nullResultAllowed = false) {
        return std::static_pointer_cast<const T>(GetAsset(typeid(T), name, nullResultAllowed));
    }

    // A copy of a template, called like it; at the top of the scene if there is no parent.
    engine::Object* InstantiateObject(const std::string& name, engine::Object* parent, bool nullResultAllowed = false);
    template <class T>
    T* InstantiateObject(const std::string& name, engine::Object* parent, bool nullResultAllowed = false) {
        engine::Object* made = InstantiateObject(name, parent, nullResultAllowed);
        return made ? made->Get<T>() : nullptr;
    }

private:
    std::shared_ptr<void> FindAny(const std::type_info& kind, std::string_view name) override {
        return GetAsset(kind, std::string(name), true);
    }
    virtual std::shared_ptr<void> GetAsset(const std::type_info& kind, const std::string& name,
                                           bool nullResultAllowed) = 0;
};

using AssetFactoryPtr = std::shared_ptr<IAssetFactory>;

}  // namespace game::assets

#pragma once
#include "base/Event.h"
#include "core/Action.h"
#include "core/util/TObject.h"
#include "engine/content/Assets.h"

namespace engine {
class Atlas;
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
    // Whether the bundle is ready, and all that it needs, if those were asked for.
    virtual bool IsDependenciesLoaded() const = 0;
    virtual bool IsDependenciesError() const = 0;

    // These run once: when it happens, or inside the call if it already has.
    [[nodiscard]] virtual Subscription OnReady(core::Action handler) = 0;
    [[nodiscard]] virtual Subscription OnError(core::Action handler) = 0;
    [[nodiscard]] virtual Subscription OnDependenciesReady(core::Action handler) = 0;
    [[nodiscard]] virtual Subscription OnDependenciesError(core::Action handler) = 0;
    [[nodiscard]] virtual Subscription OnPreloadAllAssets(core::Action handler) = 0;
    [[nodiscard]] virtual Subscription OnPreloadAllAtlases(core::Action handler) = 0;
    Event<float> OnProgressChange;  // tells the part that has been loaded, 0 to 1

    // Reads all assets once the bundle is ready; from then on nobody waits for one.
    virtual void PreloadAllAssets() = 0;
    virtual void PreloadAllAtlases() = 0;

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

    // The same for who can wait: the handler is called in a later frame, once the bundle is ready and the asset has
    // been made beside the frames. Without a bundle or an asset it isn't, unless that is allowed. A factory is used
    // like this or has all its assets at hand, not both.
    template <class T>
    using Taker = std::function<void(std::shared_ptr<T> asset)>;
    void GetAtlasAsync(const std::string& name, Taker<const engine::Atlas> handler, bool nullResultAllowed = false);
    void GetSpriteAsync(const std::string& name, Taker<const engine::Sprite> handler, bool nullResultAllowed = false);
    void GetTexture2DAsync(const std::string& name, Taker<const engine::Texture> handler,
                           bool nullResultAllowed = false);
    void GetFontAssetAsync(const std::string& name, Taker<engine::Font> handler, bool nullResultAllowed = false);
    template <class T>
    void GetDataAsset(const std::string& name, Taker<const T> handler, bool nullResultAllowed = false) {
        GetAsync(name, std::move(handler), nullResultAllowed);
    }
    void InstantiateObjectAsync(const std::string& name, std::function<void(engine::Object*)> handler,
                                engine::Object* parent, bool nullResultAllowed = false);

private:
    template <class T>
    void GetAsync(const std::string& name, Taker<T> handler, bool nullResultAllowed) {
        GetAssetAsync(
            typeid(T), name,
            [handler = std::move(handler)](const auto& asset) { handler(std::static_pointer_cast<T>(asset)); },
            nullResultAllowed);
    }
    virtual void GetAssetAsync(const std::type_info& kind, const std::string& name, Taker<void> handler,
                               bool nullResultAllowed) = 0;
    std::shared_ptr<void> FindAny(const std::type_info& kind, std::string_view name) override {
        return GetAsset(kind, std::string(name), true);
    }
    virtual std::shared_ptr<void> GetAsset(const std::type_info& kind, const std::string& name,
                                           bool nullResultAllowed) = 0;
};

using AssetFactoryPtr = std::shared_ptr<IAssetFactory>;

}  // namespace game::assets

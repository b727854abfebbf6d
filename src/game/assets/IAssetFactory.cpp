/*
 * Puts typed getters in front of two private virtuals, GetAsset and GetAssetAsync, and makes scene
 * objects from templates. The wanted type travels along as a typeid, and the untyped pointer that
 * comes back is cast to it without a check, so an implementation must return exactly the kind it
 * was asked for. Both ways of making an object end in MakeFrom.
 */
#include "game/assets/IAssetFactory.h"

#include "engine/draw/Font.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"

namespace game::assets {

std::shared_ptr<const engine::Sprite> IAssetFactory::GetSprite(const std::string& name, bool nullResultAllowed) {
    return GetDataAsset<engine::Sprite>(name, nullResultAllowed);
}

std::shared_ptr<const engine::Texture> IAssetFactory::GetTexture2D(const std::string& name, bool nullResultAllowed) {
    return GetDataAsset<engine::Texture>(name, nullResultAllowed);
}

std::shared_ptr<const engine::Material> IAssetFactory::GetMaterial(const std::string& name, bool nullResultAllowed) {
    return GetDataAsset<engine::Material>(name, nullResultAllowed);
}

std::shared_ptr<engine::Font> IAssetFactory::GetFontAsset(const std::string& name, bool nullResultAllowed) {
    // Doesn't go through GetDataAsset, which would make the font const: fallbacks are added to it
    // later.
    return std::static_pointer_cast<engine::Font>(GetAsset(typeid(engine::Font), name, nullResultAllowed));
}

std::shared_ptr<const engine::Template> IAssetFactory::GetTemplate(const std::string& name, bool nullResultAllowed) {
    return GetDataAsset<engine::Template>(name, nullResultAllowed);
}

void IAssetFactory::GetAtlasAsync(const std::string& name, Taker<const engine::Atlas> handler, bool nullResultAllowed) {
    // The handler's type is const here, but typeid ignores that, so the kind asked for is the same
    // as in the getters that answer at once.
    GetAsync(name, std::move(handler), nullResultAllowed);
}

void IAssetFactory::GetSpriteAsync(const std::string& name, Taker<const engine::Sprite> handler,
                                   bool nullResultAllowed) {
    GetAsync(name, std::move(handler), nullResultAllowed);
}

void IAssetFactory::GetTexture2DAsync(const std::string& name, Taker<const engine::Texture> handler,
                                      bool nullResultAllowed) {
    GetAsync(name, std::move(handler), nullResultAllowed);
}

void IAssetFactory::GetFontAssetAsync(const std::string& name, Taker<engine::Font> handler, bool nullResultAllowed) {
    GetAsync(name, std::move(handler), nullResultAllowed);
}

// ---- Objects

static engine::Object* MakeFrom(const engine::Template* found, const std::string& name, engine::Object* parent) {
    if (!found) return nullptr;
    engine::Object& made = found->Instantiate(parent ? *parent : engine::World::Root());
    // From "ui/Shop.prefab" this leaves "Shop.prefab", and the next line "Shop". Without a slash
    // npos + 1 is 0 and the whole name stays; without a dot substr keeps everything.
    const std::string file = name.substr(name.rfind('/') + 1);
    made.name = file.substr(0, file.rfind('.'));
    return &made;
}

engine::Object* IAssetFactory::InstantiateObject(const std::string& name, engine::Object* parent,
                                                 bool nullResultAllowed) {
    // The temporary shared pointer lives to the end of this statement, so the template stays valid
    // while it is copied.
    return MakeFrom(GetTemplate(name, nullResultAllowed).get(), name, parent);
}

// Where it should go may have gone meanwhile.
void IAssetFactory::InstantiateObjectAsync(const std::string& name, std::function<void(engine::Object*)> handler,
                                           engine::Object* parent, bool nullResultAllowed) {
    const engine::Ref<engine::Object> place = parent ? parent : &engine::World::Root();
    GetDataAsset<engine::Template>(
        name,
        [=, handler = std::move(handler)](const auto& found) {
            // The test matters for more than the handler: MakeFrom takes a null parent for the top
            // of the scene, so an object whose place has gone would turn up there.
            if (place) handler(MakeFrom(found.get(), name, place.Get()));
        },
        nullResultAllowed);
}

}  // namespace game::assets

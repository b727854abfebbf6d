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
    return std::static_pointer_cast<engine::Font>(GetAsset(typeid(engine::Font), name, nullResultAllowed));
}

std::shared_ptr<const engine::Template> IAssetFactory::GetTemplate(const std::string& name, bool nullResultAllowed) {
    return GetDataAsset<engine::Template>(name, nullResultAllowed);
}

engine::Object* IAssetFactory::InstantiateObject(const std::string& name, engine::Object* parent,
                                                 bool nullResultAllowed) {
    auto found = GetTemplate(name, nullResultAllowed);
    if (!found) return nullptr;
    engine::Object& made = found->Instantiate(parent ? *parent : engine::World::Root());
    const std::string file = name.substr(name.rfind('/') + 1);
    made.name = file.substr(0, file.rfind('.'));
    return &made;
}

}  // namespace game::assets

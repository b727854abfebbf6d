/*
 * Turns a JSON list and the picture beside it into sprites that share one texture. The constructor
 * parses the list, checks each entry against the picture's size, turns its y around and files the
 * sprite under its name. Find hands out shared pointers, so a sprite and its texture can outlive
 * the atlas. Names parses the list alone and needs neither picture nor texture.
 */
#include "engine/draw/Sprite.h"

#include <fmt/core.h>

#include <stdexcept>

#include "base/Json.h"

namespace engine {
namespace {

struct AtlasItem {
    std::string name;
    float x = 0, y = 0, w = 0, h = 0;
    std::vector<float> pivot{0.5f, 0.5f}, border{0, 0, 0, 0};
    // 0 stands for an entry without its own value; the constructor then takes the list's.
    float pixelsPerUnit = 0;
    FIELDS(name, x, y, w, h, pivot, border, pixelsPerUnit)
};
struct AtlasList {
    float pixelsPerUnit = 100;
    std::vector<AtlasItem> sprites;
    FIELDS(pixelsPerUnit, sprites)
};

}  // namespace

SpritePtr MakeSprite(std::shared_ptr<const Texture> texture, std::string name) {
    Rect all{0, 0, texture->Size().x, texture->Size().y};
    return std::make_shared<Sprite>(Sprite{std::move(name), std::move(texture), all});
}

Atlas::Atlas(const Image& picture, std::string_view list) {
    auto texture = std::make_shared<Texture>(picture);
    auto atlas = FromJson<AtlasList>(list);
    Vec2 size = texture->Size();
    _sprites.reserve(atlas.sprites.size());
    for (auto& item : atlas.sprites) {
        bool inside = item.x >= 0 && item.y >= 0 && item.w > 0 && item.h > 0 && item.x + item.w <= size.x &&
                      item.y + item.h <= size.y;
        if (!inside || item.pivot.size() != 2 || item.border.size() != 4)
            throw std::runtime_error(fmt::format("sprite \"{}\" lies outside its picture or is incomplete", item.name));
        Sprite sprite;
        sprite.name = item.name;
        sprite.texture = texture;
        // The list counts y from the top, the part from the bottom: in a picture 256 high, y 4 and
        // h 112 give 256 - 4 - 112 = 140.
        sprite.part = {item.x, size.y - item.y - item.h, item.w, item.h};
        sprite.pivot = {item.pivot[0], item.pivot[1]};
        sprite.border = {item.border[0], item.border[1], item.border[2], item.border[3]};
        sprite.pixelsPerUnit = item.pixelsPerUnit > 0 ? item.pixelsPerUnit : atlas.pixelsPerUnit;
        _sprites[item.name] = std::make_shared<Sprite>(std::move(sprite));
    }
}

std::vector<std::string> Atlas::Names(std::string_view list) {
    std::vector<std::string> names;
    for (auto& item : FromJson<AtlasList>(list).sprites) names.push_back(std::move(item.name));
    return names;
}

SpritePtr Atlas::Find(std::string_view name) const {
    const SpritePtr* sprite = _sprites.Get(name);
    return sprite ? *sprite : nullptr;
}

}  // namespace engine

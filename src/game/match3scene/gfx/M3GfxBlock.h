#pragma once
#include <array>
#include <string>
#include <vector>

#include "game/match3scene/gfx/M3GfxObject.h"

namespace engine {
struct Sprite;
class Texture;
}  // namespace engine

namespace game::match3scene {

using SpritePtr = std::shared_ptr<const engine::Sprite>;
using TexturePtr = std::shared_ptr<const engine::Texture>;

// One thing for each colour of the tiles.
template <class T>
class M3ColorItemSet {
public:
    M3ColorItemSet() = default;
    template <class Make>
    explicit M3ColorItemSet(Make make);  // `make` gets the colour's id and name
    const T& operator[](int colorId) const { return _items[IndexOf(colorId)]; }
    T& operator[](int colorId) { return _items[IndexOf(colorId)]; }
    auto begin() const { return _items.begin(); }
    auto end() const { return _items.end(); }

private:
    static size_t IndexOf(int colorId);  // the colour's place in the set; throws for an id that is no tile's colour
    std::array<T, 9> _items{};
};

size_t IndexOfColor(int colorId);
void ForEachColor(const std::function<void(int colorId, const char* name)>& visit);

template <class T>
size_t M3ColorItemSet<T>::IndexOf(int colorId) {
    return IndexOfColor(colorId);
}

template <class T>
template <class Make>
M3ColorItemSet<T>::M3ColorItemSet(Make make) {
    ForEachColor([&](int colorId, const char* name) { (*this)[colorId] = make(colorId, name); });
}

using M3ColorGameObjects = M3ColorItemSet<TemplatePtr>;
using M3ColorSprites = M3ColorItemSet<SpritePtr>;

// The base of the graphics of one mechanic: its constructor finds all it needs in the board's bundle by name, and makes
// the pools. A name that is missing throws there, and not in the middle of a level.
class M3GfxBlock {
protected:
    M3GfxBlock() = default;
    static TemplatePtr GetPrefab(const std::string& name);
    static SpritePtr GetSprite(const std::string& name);
    static TexturePtr GetTexture2D(const std::string& name);
    static M3ColorGameObjects GetColorPrefabs(const std::string& baseName);  // "SimpleTile_Match-" + "purple"
    static M3ColorSprites GetColorSprites(const std::string& baseName);
    // "frame" with the numbers from `firstSuffix` to `lastSuffix`. A missing one throws, or is null if that is allowed.
    static std::vector<SpritePtr> GetSprites(const std::string& baseName, int firstSuffix, int lastSuffix,
                                             bool nullsAllowed = false);
};

}  // namespace game::match3scene

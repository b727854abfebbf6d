/*
 * Fetches named assets from the main board bundle, singly, by colour or as numbered frames. The
 * sets by colour are filled through ForEachColor, which supplies id and name, and IndexOfColor,
 * which turns the id into a place.
 */
#include "game/match3scene/gfx/M3GfxBlock.h"

#include "game/assets/GameAssetsController.h"
#include "match3/core/M3.h"

namespace game::match3scene {
namespace {

assets::IAssetFactory& Bundle() { return *assets::GameAssetsController::Instance()->MainM3(); }

}  // namespace

// Ids 1 to 8 take places 0 to 7 and id 10 takes place 8, so the nine items have no gap; 0 and 9
// throw. A further colour needs a larger array in M3ColorItemSet too.
size_t IndexOfColor(int colorId) {
    if (colorId >= 1 && colorId <= 8) return static_cast<size_t>(colorId - 1);
    if (colorId == 10) return 8;
    throw std::logic_error("cant get item for color id = " + std::to_string(colorId));
}

void ForEachColor(const std::function<void(int colorId, const char* name)>& visit) {
    for (int id : match3::M3::ColorIds()) visit(id, match3::M3::FindColorById(id)->Name);
}

TemplatePtr M3GfxBlock::GetPrefab(const std::string& name) { return Bundle().GetTemplate(name); }
SpritePtr M3GfxBlock::GetSprite(const std::string& name) { return Bundle().GetSprite(name); }
TexturePtr M3GfxBlock::GetTexture2D(const std::string& name) { return Bundle().GetTexture2D(name); }

M3ColorGameObjects M3GfxBlock::GetColorPrefabs(const std::string& baseName) {
    return M3ColorGameObjects([&](int, const char* color) { return GetPrefab(baseName + color); });
}

M3ColorSprites M3GfxBlock::GetColorSprites(const std::string& baseName) {
    return M3ColorSprites([&](int, const char* color) { return GetSprite(baseName + color); });
}

std::vector<SpritePtr> M3GfxBlock::GetSprites(const std::string& baseName, int firstSuffix, int lastSuffix,
                                              bool nullsAllowed) {
    std::vector<SpritePtr> sprites;
    // Both ends count: 1 to 3 gives three sprites. An allowed null keeps its place, so index 2
    // still belongs to suffix 3.
    for (int suffix = firstSuffix; suffix <= lastSuffix; ++suffix)
        sprites.push_back(Bundle().GetSprite(baseName + std::to_string(suffix), nullsAllowed));
    return sprites;
}

}  // namespace game::match3scene

/*
 * Looks up a clan's emblem by id, tints shield and icon and sets the sprite.
 */
#include "ui/components/people/ClanEmblem.h"

#include "engine/scene/Fields.h"
#include "game/assets/GameAssetsController.h"
#include "game/library/social/ClanIconLibrary.h"

namespace ui {

COMPONENT(ClanEmblem, Component, _background, _icon)

static void Tint(engine::Picture& picture, const std::string& color) {
    // The table holds colours without the "#". One that can't be read leaves the picture's colour
    // as it was.
    if (auto tint = engine::ReadColor("#" + color)) picture.SetColor(*tint);
}

void ClanEmblem::Show(int iconId) {
    constexpr int First = 1;
    const auto& icons = *game::library::ClanIconLibrary::Instance();
    auto item = icons.GetItem(iconId);
    // If even the first row is missing, the whole emblem is hidden.
    if (!item) item = icons.GetItem(First);
    object.SetActive(item != nullptr);
    if (!item) return;
    if (!item->colors.empty()) {
        Tint(*_background, item->colors.front().bg);
        Tint(*_icon, item->colors.front().icon);
    }
    _icon->SetSprite(
        game::assets::GameAssetsController::Instance()->GetSpriteFromAtlasByName("GeraldAtlas", item->fileName));
}

}  // namespace ui

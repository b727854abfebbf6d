/*
 * Fills a booster's entry with its picture and its count, written like "x3".
 */
#include "ui/components/level/BoostItem.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(BoostItem, Component, _count, _image)

void BoostItem::Load(int count, const engine::SpritePtr& sprite) {
    _count->SetText("x" + std::to_string(count));
    _image->SetSprite(sprite);
}

}  // namespace ui

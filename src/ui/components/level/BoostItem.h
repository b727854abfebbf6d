#pragma once
#include "engine/canvas/Label.h"
#include "engine/canvas/Picture.h"

namespace ui {

// A booster with how many there are.
class BoostItem final : public engine::Component {
public:
    void Load(int count, const engine::SpritePtr& sprite);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _count;
    engine::Ref<engine::Picture> _image;
};

}  // namespace ui

#pragma once
#include "engine/canvas/Label.h"

namespace ui {

// What leaving or losing a level costs: a life, or nothing while lives are endless.
class LifePanel final : public engine::Component {
public:
    void Load(bool isInfinite);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Object> _brokenHeart, _infinityHeart;
};

}  // namespace ui

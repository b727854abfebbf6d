#pragma once
#include "engine/canvas/Label.h"
#include "ui/framework/Panel.h"

namespace ui {

// The level's number, or the statue that a bonus level frees.
class LevelInfoPanel final : public Panel {
public:
    void Load() override;
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _number;
};

}  // namespace ui

#pragma once
#include "engine/canvas/Label.h"
#include "ui/components/SubPanel.h"

namespace ui {

// The rankings, above the bar of the map.
class TopPanel final : public SubPanel {
public:
    void Load() override;
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _title;
};

}  // namespace ui
